using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;

namespace Skelmoor.Bake;

/// <summary>
/// Bakes the fonts of all scripts. European letters come from the typeface that lies beside the baker, whose licence is shipped too;
/// others from what this machine has, and only those that texts use.
/// </summary>
sealed class FontFolder
{
    const string Name = "fonts";
    const string Licence = "LICENSE-OFL.txt";

    /// <summary>The file that names the typefaces of these fonts.</summary>
    const string Typefaces = "typefaces.txt";

    const string European =
        "Roboto Flex: SIL Open Font License 1.1, (c) 2017 The Roboto Flex Project Authors: content/fonts/LICENSE-OFL.txt";

    static readonly string typefaces = Path.Combine(AppContext.BaseDirectory, "typefaces");

    /// <summary>Roboto Flex, which may only be passed on under another name once its file has changed.</summary>
    static readonly byte[] european = File.ReadAllBytes(Path.Combine(typefaces, "SkelmoorSans.ttf"));

    readonly BakedFolder target;
    readonly BakeCache cache;
    readonly TextTable texts;
    readonly ConcurrentDictionary<SharedTypeface, bool> baked = [];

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
        target.Write($"{Name}/{Licence}", File.ReadAllBytes(Path.Combine(typefaces, Licence)));
        var scripts = TextLanguage.All.Select(language => language.Script).Distinct();
        var missing = scripts.AsParallel().Where(script => !folder.Bake(script)).ToArray();
        var names = folder.baked.Keys.Select(static it => $"{it}").Order(StringComparer.Ordinal).Prepend(European);
        target.Write($"{Name}/{Typefaces}", Encoding.UTF8.GetBytes(string.Join('\n', names) + "\n"));
        return [.. TextLanguage.All.Where(language => missing.Contains(language.Script))];
    }

    /// <summary>Returns the letters of a script's texts that no typeface of this machine has.</summary>
    public static char[] Lacking(TextTable texts, FontScript script)
    {
        var order = FontOrder.All[0];
        using var fitted = new FittedTypeface(european, order);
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
        char[] used = [.. texts.CharactersOf(script)];
        string own = string.Concat(used.Except(FontScript.EuropeanLetters).Order());
        if (script == FontScript.European)
        {
            Bake(script, FontScript.EuropeanLetters + own, []);
            return true;
        }
        // a script without texts of its own is written in European fonts
        if (own == "")
            return true;
        var places = SystemTypefaces.Find(own);
        foreach (var place in places)
            baked[place.Typeface] = true;
        if (places.Length > 0)
            Bake(script, string.Concat(FontScript.Basics.Union(used)), places);
        return places.Length > 0;
    }

    void Bake(FontScript script, string letters, SystemTypefaces.Place[] places)
    {
        byte[] key = SHA256.HashData([.. european, .. Encoding.UTF8.GetBytes($"{letters} {string.Join(' ', places)}")]);
        Parallel.ForEach(FontOrder.All, order =>
        {
            string path = $"{Name}/{script.Name}/{order.Family}";
            string note = $"{Name}-{script.Name}-{order.Family}";
            if (cache.Find(note, key) != null && target.Keeps(path + ".fnt", path + ".page"))
                return;
            using var fitted = new FittedTypeface(european, order);
            SystemTypeface[] found = [.. places.Select(place => new SystemTypeface(place, order))];
            // Another machine may have another eastern typeface, so a letter that it lacks spoils nothing but itself.
            var lacking = places.Length > 0 ? [] : texts.CharactersOf(script).Where(letter => !fitted.Has(letter)).ToArray();
            foreach (char letter in lacking)
                texts.NoteMissing(script, letter);
            if (lacking.Length > 0)
                return;
            var kerning = Kerning.Pairs(european, order, [.. letters.Where(fitted.Has)]);
            bool isLoose = order.Family == "Arial10";
            var font = new FontBaker(order).Bake([fitted, .. found], letters, isLoose ? script.Slack : 0, kerning);
            target.Write(path + ".fnt", Encoding.UTF8.GetBytes(font.Descriptor.ToString()));
            target.Deflate(path + ".page", font.Page);
            target.WhenWritten(() => cache.Store(note, key, []));
            foreach (var typeface in found)
                typeface.Dispose();
        });
    }
}
