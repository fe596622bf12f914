using Skelmoor.Bake;

namespace Skelmoor.Workbench;

/// <summary>Marks translations as up to date although the English text has changed.</summary>
static class Translated
{
    /// <returns>the exit code; null if the arguments are invalid</returns>
    public static int? Run(string[] keys)
    {
        var translations = new Translations(new Sources(Check.ContentFolder, new Faults()));
        if (keys.FirstOrDefault(key => !translations.EnglishKeys.Contains(key)) is { } unknown)
        {
            Console.WriteLine($"Unknown text key: {unknown}");
            return 1;
        }

        Console.WriteLine($"{translations.MarkUpToDate(keys)} translations marked as up to date.");
        translations.SaveOriginals(Check.ContentFolder);
        return 0;
    }
}
