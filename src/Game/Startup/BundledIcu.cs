namespace Skelmoor;

/// <summary>
/// Checks ICU, the library for language rules that is bundled with the Linux release. If it is damaged, .NET ends the program when it
/// parses the first number, before the game can tell the player that the archive wasn't unpacked completely.
/// </summary>
static class BundledIcu
{
    /// <summary>Disables ICU if it is damaged. Must be called before anything parses or formats a number.</summary>
    public static void DisableIfDamaged()
    {
        if (AppContext.GetData("System.Globalization.AppLocalIcu") != null && !AreLibrariesIntact())
            AppContext.SetSwitch("System.Globalization.Invariant", true);
    }

    static bool AreLibrariesIntact()
    {
        string list = Path.Combine(AppContext.BaseDirectory, NativeLibraries.ListName);
        return File.Exists(list) && File.ReadLines(list).All(HasListedSize);
    }

    /// <summary>Whether a file has the listed size. Compares texts, since numbers can't be parsed yet.</summary>
    /// <param name="line">the file's size, checksum and name</param>
    static bool HasListedSize(string line)
    {
        if (line.Split(' ') is not [var size, _, var name])
            return false;

        var file = new FileInfo(Path.Combine(AppContext.BaseDirectory, name));
        return file.Exists && $"{file.Length}" == size;
    }
}
