using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;

namespace Skelmoor.Bake;

/// <summary>
/// Bakes the fonts of all writing systems. European letters come from the typeface beside the baker. Others come from typefaces on this
/// machine, and only letters that texts use are baked.
/// </summary>
sealed class FontFolder
{
    const string Name = "fonts";
    const string LicenseFile = "LICENSE-OFL.txt";
    const string CreditsFile = "typefaces.txt";

    const string EuropeanCredit =
        "Roboto Flex: SIL Open Font License 1.1, (c) 2017 The Roboto Flex Project Authors: content/fonts/LICENSE-OFL.txt";

    static readonly string typefaceFolder = Path.Combine(AppContext.BaseDirectory, "typefaces");

    /// <summary>A modified Roboto Flex, renamed as its licence requires.</summary>
    static readonly byte[] europeanTypeface = File.ReadAllBytes(Path.Combine(typefaceFolder, "SkelmoorSans.ttf"));

    readonly BakedFolder target;
    readonly BakeCache cache;
    readonly TextTable texts;
    readonly ConcurrentDictionary<ShippableTypeface, bool> usedTypefaces = [];

    FontFolder(BakedFolder target, BakeCache cache, TextTable texts)
    {
        this.target = target;
        this.cache = cache;
        this.texts = texts;
    }

    /// <returns>the languages whose letters no typeface has</returns>
    public static TextLanguage[] Bake(BakedFolder target, BakeCache cache, TextTable texts)
    {
        var folder = new FontFolder(target, cache, texts);
        target.Write($"{Name}/{LicenseFile}", File.ReadAllBytes(Path.Combine(typefaceFolder, LicenseFile)));

        var writingSystems = TextLanguage.All.Select(language => language.WritingSystem).Distinct();
        var results = writingSystems.AsParallel().Select(it => (WritingSystem: it, IsBaked: folder.TryBake(it))).ToArray();
        var missing = results.Where(it => !it.IsBaked).Select(it => it.WritingSystem).ToArray();

        var credits = folder.usedTypefaces.Keys.Select(it => $"{it}").Order(StringComparer.Ordinal).Prepend(EuropeanCredit);
        target.WriteText($"{Name}/{CreditsFile}", string.Join('\n', credits) + "\n");

        return [.. TextLanguage.All.Where(language => missing.Contains(language.WritingSystem))];
    }

    /// <summary>Returns the letters of a writing system's texts that no typeface on this machine has.</summary>
    public static char[] FindMissingLetters(TextTable texts, WritingSystem writingSystem)
    {
        // all fonts have the same letters
        var spec = FontSpec.All[0];
        using var fittedTypeface = new FittedTypeface(europeanTypeface, spec);
        char[] unsupportedLetters = [.. texts.GetCharacters(writingSystem).Where(letter => !fittedTypeface.Has(letter))];
        if (writingSystem == WritingSystem.European || unsupportedLetters.Length == 0)
            return unsupportedLetters;

        var typefaces = SystemTypefaces.Find(string.Concat(unsupportedLetters)).Select(file => new SystemTypeface(file, spec)).ToArray();
        char[] missing = [.. unsupportedLetters.Where(letter => !typefaces.Any(source => source.Has(letter)))];
        foreach (var typeface in typefaces)
            typeface.Dispose();

        return missing;
    }

    /// <summary>Bakes the fonts of a writing system; returns false if no typeface has its letters.</summary>
    bool TryBake(WritingSystem writingSystem)
    {
        char[] letters = [.. texts.GetCharacters(writingSystem)];
        string additionalLetters = string.Concat(letters.Except(WritingSystem.EuropeanCharacters).Order());
        if (writingSystem == WritingSystem.European)
        {
            // if the typeface lacks one of the additional letters, that is reported
            BakeFonts(writingSystem, WritingSystem.EuropeanCharacters + additionalLetters, files: []);
            return true;
        }

        // a writing system without texts of its own uses the European fonts
        if (additionalLetters == "")
            return true;

        var files = SystemTypefaces.Find(additionalLetters);
        if (files.Length == 0)
            return false;

        foreach (var file in files)
            usedTypefaces[file.Typeface] = true;

        BakeFonts(writingSystem, string.Concat(WritingSystem.CommonCharacters.Union(letters)), files);
        return true;
    }

    void BakeFonts(WritingSystem writingSystem, string letters, SystemTypefaces.TypefaceFile[] files)
    {
        string lettersAndNames = string.Concat(letters.Union(writingSystem.NameCharacters));
        string request = $"{lettersAndNames} {string.Join(' ', files)}";
        byte[] key = SHA256.HashData([.. europeanTypeface, .. Encoding.UTF8.GetBytes(request)]);
        Parallel.ForEach(FontSpec.All, spec =>
        {
            string path = $"{Name}/{writingSystem.Name}/{spec.Family}";
            string cacheEntry = $"{Name}-{writingSystem.Name}-{spec.Family}";
            if (cache.Find(cacheEntry, key) != null && target.TryKeep(path + ".fnt", path + ".page"))
                return;

            using var fittedTypeface = new FittedTypeface(europeanTypeface, spec);
            // only European letters must be complete: the others depend on the machine, and "check" reports those that players would miss
            bool isEuropean = files.Length == 0;
            if (isEuropean && ReportMissingLetters(writingSystem, fittedTypeface))
                return;

            SystemTypeface[] typefaces = [.. files.Select(file => new SystemTypeface(file, spec))];
            var kerning = Kerning.FindPairs(europeanTypeface, spec, [.. letters.Where(fittedTypeface.Has)]);
            // this is the only font whose line spacing the game corrects
            bool isSmallFont = spec.Family == "Arial10";
            int lineGap = isSmallFont ? writingSystem.LineGap : 0;
            // the player's own name is only shown in this font
            string characters = spec.Family == "Impact15" ? lettersAndNames : letters;
            var font = new FontBaker(spec).Bake([fittedTypeface, .. typefaces], characters, lineGap, kerning);
            target.WriteText(path + ".fnt", font.Descriptor.ToString());
            target.WriteCompressed(path + ".page", font.Page);

            // without data, because only the key matters: the files are in the target
            target.RunAfterWrite(() => cache.Store(cacheEntry, key, []));
            foreach (var typeface in typefaces)
                typeface.Dispose();
        });
    }

    /// <summary>Reports letters that the typeface lacks. Returns whether there are any.</summary>
    bool ReportMissingLetters(WritingSystem writingSystem, FittedTypeface typeface)
    {
        char[] missing = [.. texts.GetCharacters(writingSystem).Where(letter => !typeface.Has(letter))];
        foreach (char letter in missing)
            texts.ReportMissing(writingSystem, letter);

        return missing.Length > 0;
    }
}
