using System.Security.Cryptography;
using System.Text;

namespace Skelmoor.Bake;

/// <summary>
/// Bakes the fonts of all scripts. European letters come from the typeface that lies beside the baker, whose licence goes along;
/// others from what this machine has, and only those that texts use.
/// </summary>
sealed class FontFolder
{
    const string Name = "fonts";
    const string Licence = "LICENSE-OFL.txt";

    static readonly string typefaces = Path.Combine(AppContext.BaseDirectory, "typefaces");

    readonly BakedFolder target;
    readonly BakeCache cache;
    readonly TextTable texts;
    readonly byte[] packed = File.ReadAllBytes(Path.Combine(typefaces, "RobotoFlex.woff2"));
    readonly Lazy<byte[]> european;

    FontFolder(BakedFolder target, BakeCache cache, TextTable texts)
    {
        (this.target, this.cache, this.texts) = (target, cache, texts);
        european = new Lazy<byte[]>(() => Woff2.Unpack(packed));
    }

    /// <returns>the languages whose letters no typeface has</returns>
    public static TextLanguage[] Bake(BakedFolder target, BakeCache cache, TextTable texts)
    {
        var folder = new FontFolder(target, cache, texts);
        target.Write($"{Name}/{Licence}", File.ReadAllBytes(Path.Combine(typefaces, Licence)));
        var scripts = TextLanguage.All.Select(language => language.Script).Distinct();
        var missing = scripts.AsParallel().Where(script => !folder.Bake(script)).ToArray();
        return [.. TextLanguage.All.Where(language => missing.Contains(language.Script))];
    }

    /// <summary>False if no typeface has the letters.</summary>
    bool Bake(FontScript script)
    {
        char[] used = [.. texts.CharactersOf(script)];
        string own = string.Concat(used.Except(FontScript.EuropeanLetters).Order());
        if (script == FontScript.European)
        {
            Bake(script, FontScript.EuropeanLetters + own, null);
            return true;
        }
        // a script without texts of its own is written in European fonts
        if (own == "")
            return true;
        if (SystemTypefaces.Find(own) is not { } place)
            return false;
        Bake(script, string.Concat(FontScript.Basics.Union(used)), place);
        return true;
    }

    void Bake(FontScript script, string letters, SystemTypefaces.Place? place)
    {
        byte[] key = SHA256.HashData([.. packed, .. Encoding.UTF8.GetBytes($"{letters} {place}")]);
        Parallel.ForEach(FontOrder.All, order =>
        {
            string path = $"{Name}/{script.Name}/{order.Family}";
            string note = $"{Name}-{script.Name}-{order.Family}";
            if (cache.Find(note, key) != null && target.Keeps(path + ".fnt", path + ".page"))
                return;
            using var fitted = new FittedTypeface(european.Value, order);
            using var found = place is { } it ? new SystemTypeface(it, order) : null;
            ILetterSource[] sources = found == null ? [fitted] : [fitted, found];
            var lacking = texts.CharactersOf(script).Where(letter => !sources.Any(source => source.Has(letter))).ToArray();
            foreach (char letter in lacking)
                texts.NoteMissing(script, letter);
            if (lacking.Length > 0)
                return;
            var kerning = Kerning.Pairs(european.Value, order, [.. letters.Where(fitted.Has)]);
            bool isLoose = order.Family == "Arial10";
            var font = new FontBaker(order).Bake(sources, letters, isLoose ? script.Slack : 0, kerning);
            target.Write(path + ".fnt", Encoding.UTF8.GetBytes(font.Descriptor.ToString()));
            target.Deflate(path + ".page", font.Page);
            cache.Store(note, key, []);
        });
    }
}
