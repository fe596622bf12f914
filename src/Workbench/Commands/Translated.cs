using Skelmoor.Bake;

namespace Skelmoor.Workbench;

/// <summary>Confirms that translations still hold although the English text has changed.</summary>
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
        Console.WriteLine($"{translations.MarkUpToDate(keys)} translations hold.");
        translations.SaveOriginals(Check.ContentFolder);
        return 0;
    }
}
