namespace Skelmoor;

/// <summary>
/// Checks ICU, the library for the rules of languages, which the release for Linux brings along. If it is damaged, .NET ends the program at
/// the first number that is read, before the game can tell the player that the archive wasn't unpacked completely.
/// </summary>
static class CarriedIcu
{
    /// <summary>Switches ICU off if it is damaged. Must be called before anything reads or writes a number.</summary>
    public static void DoWithoutIfDamaged()
    {
        if (AppContext.GetData("System.Globalization.AppLocalIcu") != null && !AreLibrariesWhole())
            AppContext.SetSwitch("System.Globalization.Invariant", true);
    }

    static bool AreLibrariesWhole()
    {
        string list = Path.Combine(AppContext.BaseDirectory, NativeLibraries.ListName);
        return File.Exists(list) && File.ReadLines(list).All(HasSize);
    }

    /// <summary>Whether the file that this line names is as long as it says. Compares texts, since numbers can't be read yet.</summary>
    static bool HasSize(string line) =>
        line.Split(' ') is [var size, _, var name]
        && new FileInfo(Path.Combine(AppContext.BaseDirectory, name)) is { Exists: true } file && $"{file.Length}" == size;
}
