using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;

namespace Skelmoor.Bake;

/// <summary>
/// Bakes the fonts of all scripts. European letters come from the typeface beside the baker. Others come from typefaces on this machine,
/// and only letters that texts use are baked.
/// </summary>
sealed class FontFolder
{
    const string Name = "fonts";
    const string Licence = "LICENSE-OFL.txt";
    const string Credits = "typefaces.txt";

    const string EuropeanCredit =
        "Roboto Flex: SIL Open Font License 1.1, (c) 2017 The Roboto Flex Project Authors: content/fonts/LICENSE-OFL.txt";

    static readonly string typefaceFolder = Path.Combine(AppContext.BaseDirectory, "typefaces");

    /// <summary>A modified Roboto Flex, renamed as its licence requires.</summary>
    static readonly byte[] europeanTypeface = File.ReadAllBytes(Path.Combine(typefaceFolder, "SkelmoorSans.ttf"));

    readonly BakedFolder target;
    readonly BakeCache cache;
    readonly TextTable texts;
    readonly ConcurrentDictionary<SharedTypeface, bool> usedTypefaces = [];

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
        target.Write($"{Name}/{Licence}", File.ReadAllBytes(Path.Combine(typefaceFolder, Licence)));
        var scripts = TextLanguage.All.Select(language => language.Script).Distinct();
        var missing = scripts.AsParallel().Where(script => !folder.Bake(script)).ToArray();
        var credits = folder.usedTypefaces.Keys.Select(static it => $"{it}").Order(StringComparer.Ordinal).Prepend(EuropeanCredit);
        target.Write($"{Name}/{Credits}", Encoding.UTF8.GetBytes(string.Join('\n', credits) + "\n"));
        return [.. TextLanguage.All.Where(language => missing.Contains(language.Script))];
    }

    /// <summary>Returns the letters of a script's texts that no typeface on this machine has.</summary>
    public static char[] Lacking(TextTable texts, FontScript script)
    {
        var order = FontOrder.All[0];
        using var fitted = new FittedTypeface(europeanTypeface, order);
        char[] others = [.. texts.CharactersOf(script).Where(letter => !fitted.Has(letter))];
        if (script == FontScript.European || others.Length == 0)
            return others;
        var found = SystemTypefaces.Find(string.Concat(others)).Select(place => new SystemTypeface(place, order)).ToArray();
        char[] lacking = [.. others.Where(letter => !found.Any(source => source.Has(letter)))];
        foreach (var typeface in found)
            typeface.Dispose();
        return lacking;
    }

    /// <summary>Bakes the fonts of a script; returns false if no typeface has its letters.</summary>
    bool Bake(FontScript script)
    {
        char[] letters = [.. texts.CharactersOf(script)];
        string others = string.Concat(letters.Except(FontScript.EuropeanLetters).Order());
        if (script == FontScript.European)
        {
            Bake(script, FontScript.EuropeanLetters + others, []);
            return true;
        }
        // a script without texts of its own uses the European fonts
        if (others == "")
            return true;
        var places = SystemTypefaces.Find(others);
        if (places.Length == 0)
            return false;
        foreach (var place in places)
            usedTypefaces[place.Typeface] = true;
        Bake(script, string.Concat(FontScript.Basics.Union(letters)), places);
        return true;
    }

    void Bake(FontScript script, string letters, SystemTypefaces.Place[] places)
    {
        byte[] key = SHA256.HashData([.. europeanTypeface, .. Encoding.UTF8.GetBytes($"{letters} {string.Join(' ', places)}")]);
        Parallel.ForEach(FontOrder.All, order =>
        {
            string path = $"{Name}/{script.Name}/{order.Family}";
            string note = $"{Name}-{script.Name}-{order.Family}";
            if (cache.Find(note, key) != null && target.Keeps(path + ".fnt", path + ".page"))
                return;
            using var fitted = new FittedTypeface(europeanTypeface, order);
            SystemTypeface[] found = [.. places.Select(place => new SystemTypeface(place, order))];
            // only European letters must be complete: the others depend on the machine
            if (places.Length == 0 && NoteLacking(script, fitted))
                return;
            var kerning = Kerning.Pairs(europeanTypeface, order, [.. letters.Where(fitted.Has)]);
            bool isSmallFont = order.Family == "Arial10";
            var font = new FontBaker(order).Bake([fitted, .. found], letters, isSmallFont ? script.Slack : 0, kerning);
            target.Write(path + ".fnt", Encoding.UTF8.GetBytes(font.Descriptor.ToString()));
            target.Deflate(path + ".page", font.Page);
            target.WhenWritten(() => cache.Store(note, key, []));
            foreach (var typeface in found)
                typeface.Dispose();
        });
    }

    /// <summary>Reports letters that the typeface lacks. Returns whether there are any.</summary>
    bool NoteLacking(FontScript script, FittedTypeface typeface)
    {
        char[] lacking = [.. texts.CharactersOf(script).Where(letter => !typeface.Has(letter))];
        foreach (char letter in lacking)
            texts.NoteMissing(script, letter);
        return lacking.Length > 0;
    }
}
