using SkiaSharp;

namespace Skelmoor.Bake;

/// <summary>Finds typefaces on this machine that may be shipped with the game.</summary>
static class SystemTypefaces
{
    /// <summary>The share of a writing system's letters that its main typeface must have.</summary>
    const float MinCoverage = 0.95f;

    /// <param name="Index">position in the file, which may contain several typefaces</param>
    public readonly record struct TypefaceFile(string Path, int Index, ShippableTypeface Typeface);

    static IEnumerable<string> Folders
    {
        get
        {
            yield return Environment.GetFolderPath(Environment.SpecialFolder.Fonts);
            if (OperatingSystem.IsMacOS())
                yield return "/System/Library/Fonts";

            if (OperatingSystem.IsWindows())
                yield break;

            string? dataFolders = Environment.GetEnvironmentVariable("XDG_DATA_DIRS");
            if (string.IsNullOrEmpty(dataFolders))
                dataFolders = "/usr/local/share:/usr/share";

            foreach (string folder in dataFolders.Split(':'))
                yield return Path.Combine(folder, "fonts");
        }
    }

    static IEnumerable<string> GetFiles(string folder)
    {
        var trueType = Directory.EnumerateFiles(folder, "*.tt?", SearchOption.AllDirectories);
        var openType = Directory.EnumerateFiles(folder, "*.ot?", SearchOption.AllDirectories);
        return trueType.Concat(openType).Order(StringComparer.Ordinal);
    }

    /// <summary>
    /// Returns the first typeface with all these letters. If there is none, returns the best one and others for the missing letters;
    /// nothing if even the best one lacks more than a few.
    /// </summary>
    public static TypefaceFile[] Find(string letters)
    {
        var candidates = new List<(TypefaceFile File, char[] Letters)>();
        foreach (var (file, font) in LoadFonts())
        {
            char[] known = [.. letters.Where(letter => font.ContainsGlyph(letter))];
            if (known.Length == letters.Length)
                return [file];

            if (known.Length > 0)
                candidates.Add((file, known));
        }

        return Combine(candidates, letters);
    }

    static TypefaceFile[] Combine(List<(TypefaceFile File, char[] Letters)> candidates, string letters)
    {
        if (candidates.Count == 0)
            return [];

        char[] missing = [.. letters];
        var chosenFiles = new List<TypefaceFile>();
        while (true)
        {
            var best = candidates.MaxBy(it => it.Letters.Intersect(missing).Count());
            if (!best.Letters.Intersect(missing).Any())
                return [.. chosenFiles];
            if (chosenFiles.Count == 0 && best.Letters.Length < letters.Length * MinCoverage)
                return [];

            chosenFiles.Add(best.File);
            missing = [.. missing.Except(best.Letters)];
        }
    }

    /// <summary>Loads the installed typefaces one by one. Each font is disposed before the next is loaded.</summary>
    static IEnumerable<(TypefaceFile File, SKFont Font)> LoadFonts()
    {
        foreach (string file in Folders.Where(Directory.Exists).SelectMany(GetFiles))
        {
            for (int index = 0; ; index++)
            {
                using var typeface = SKTypeface.FromFile(file, index);
                if (typeface == null)
                    break;
                if (ShippableTypeface.Find(typeface.FamilyName) is not { } shippableTypeface)
                    continue;

                using var font = new SKFont(typeface);
                yield return (new TypefaceFile(file, index, shippableTypeface), font);
            }
        }
    }
}
