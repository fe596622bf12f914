using SkiaSharp;

namespace Skelmoor.Bake;

/// <summary>Looks for typefaces on this machine.</summary>
static class SystemTypefaces
{
    /// <param name="Index">one file may hold several</param>
    public readonly record struct Place(string File, int Index);

    static IEnumerable<string> Folders
    {
        get
        {
            yield return Environment.GetFolderPath(Environment.SpecialFolder.Fonts);
            if (OperatingSystem.IsMacOS())
                yield return "/System/Library/Fonts";
            if (OperatingSystem.IsWindows())
                yield break;
            string? shared = Environment.GetEnvironmentVariable("XDG_DATA_DIRS");
            foreach (string folder in (string.IsNullOrEmpty(shared) ? "/usr/local/share:/usr/share" : shared).Split(':'))
                yield return Path.Combine(folder, "fonts");
        }
    }

    static IEnumerable<string> Files => Folders.Where(Directory.Exists)
        .SelectMany(folder => Directory.EnumerateFiles(folder, "*.tt?", SearchOption.AllDirectories)
            .Concat(Directory.EnumerateFiles(folder, "*.ot?", SearchOption.AllDirectories)).Order(StringComparer.Ordinal));

    /// <summary>The first one that has all these letters, or none.</summary>
    public static Place? Find(string letters)
    {
        foreach (string file in Files)
        {
            for (int index = 0; ; index++)
            {
                using var typeface = SKTypeface.FromFile(file, index);
                if (typeface == null)
                    break;
                using var font = new SKFont(typeface);
                if (font.ContainsGlyphs(letters))
                    return new Place(file, index);
            }
        }
        return null;
    }
}
