namespace Skelmoor;

/// <summary>
/// The release for Linux brings along the library that knows how languages write. If that is damaged, .NET ends the program at the first
/// number that is read: before anybody could say that the archive was unpacked only in part.
/// </summary>
static class CarriedIcu
{
    /// <summary>Comes before everything that reads or writes a number.</summary>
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

    /// <summary>Compares the size as a text, for numbers can't be read yet.</summary>
    static bool HasSize(string line) =>
        line.Split(' ') is [var size, _, var name]
        && new FileInfo(Path.Combine(AppContext.BaseDirectory, name)) is { Exists: true } file && $"{file.Length}" == size;
}
