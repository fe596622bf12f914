using System.Globalization;

namespace Skelmoor.Engine;

/// <summary>
/// Names every baked file with its size, so that the game notices before it starts if its archive was unpacked only in part.
/// </summary>
public static class ContentList
{
    public const string File = "files.txt";

    public static string Describe(string name, long size) => string.Create(CultureInfo.InvariantCulture, $"{size} {name}");

    /// <returns>the first file that is missing, or of another size; none if all is whole</returns>
    public static string? FindFault(string folder)
    {
        try
        {
            string[] lines = System.IO.File.ReadAllLines(Path.Combine(folder, File));
            return lines.Length == 0 ? File : Array.Find(lines, line => !IsWhole(folder, line));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return File;
        }
    }

    static bool IsWhole(string folder, string line)
    {
        string name = line[(line.IndexOf(' ') + 1)..];
        var file = new FileInfo(Path.Combine(folder, name));
        return file.Exists && Describe(name, file.Length) == line;
    }
}
