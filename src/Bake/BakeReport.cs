namespace Skelmoor.Bake;

/// <summary>The baker's console output.</summary>
static class BakeReport
{
    /// <summary>Prints the faults in a format that a build reports as errors in their files.</summary>
    public static void PrintFaults(string content, Faults faults)
    {
        foreach (var (file, reason) in faults.Sorted)
            Console.WriteLine($"{Path.GetFullPath(file, Path.GetFullPath(content))}: error : {reason}");
    }

    public static void PrintUnsupported(IReadOnlyCollection<TextLanguage> languages)
    {
        string names = string.Join(", ", languages.Select(it => it.Name));
        if (names != "")
            Console.WriteLine($"No installed typeface has the letters of {names}, so the game shows English texts instead.");
    }
}
