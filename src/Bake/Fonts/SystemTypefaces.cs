using SkiaSharp;

namespace Skelmoor.Bake;

/// <summary>Looks on this machine for typefaces that may be shipped with the game.</summary>
static class SystemTypefaces
{
    /// <summary>A typeface that has a smaller share of a script's letters isn't made for it.</summary>
    const float LeastShare = 0.95f;

    /// <param name="Index">one file may hold several</param>
    public readonly record struct Place(string File, int Index, SharedTypeface Typeface);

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

    /// <summary>
    /// Returns the first typeface that has all these letters. If there is none, the one that has most of them and others for the rest;
    /// nothing if even that one lacks more than a few.
    /// </summary>
    public static Place[] Find(string letters)
    {
        var found = new List<(Place Place, char[] Letters)>();
        foreach (var (place, font) in Fonts())
        {
            char[] known = [.. letters.Where(letter => font.ContainsGlyph(letter))];
            if (known.Length == letters.Length)
                return [place];
            if (known.Length > 0)
                found.Add((place, known));
        }
        char[] rest = [.. letters];
        var chosen = new List<Place>();
        while (found.Count > 0)
        {
            var best = found.MaxBy(it => it.Letters.Intersect(rest).Count());
            if (!best.Letters.Intersect(rest).Any())
                break;
            if (chosen.Count == 0 && best.Letters.Length < letters.Length * LeastShare)
                return [];
            chosen.Add(best.Place);
            rest = [.. rest.Except(best.Letters)];
        }
        return [.. chosen];
    }

    static IEnumerable<(Place Place, SKFont Font)> Fonts()
    {
        foreach (string file in Files)
        {
            for (int index = 0; ; index++)
            {
                using var typeface = SKTypeface.FromFile(file, index);
                if (typeface == null)
                    break;
                if (SharedTypeface.Find(typeface.FamilyName) is not { } shared)
                    continue;
                using var font = new SKFont(typeface);
                yield return (new Place(file, index, shared), font);
            }
        }
    }
}
