using Skelmoor.Bake;

namespace Skelmoor.Workbench;

/// <summary>Confirms translations whose English text only says better what it said before.</summary>
static class Translated
{
    public static int? Run(string[] keys)
    {
        var translations = new Translations(new Sources(Check.ContentFolder, new Faults()));
        if (keys.FirstOrDefault(key => !translations.EnglishKeys.Contains(key)) is { } unknown)
        {
            Console.WriteLine($"{unknown} is no key of the English texts.");
            return 1;
        }
        Console.WriteLine($"{translations.Confirm(keys)} translations hold.");
        translations.RememberOriginals(Check.ContentFolder);
        return 0;
    }
}
