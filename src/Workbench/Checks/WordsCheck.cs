/*
 * Run reads the configuration, derives the key of the needed text from a row according to the
 * prefix of its key, and looks that up among the English texts. Texts of the kind Words hold such
 * a key themselves and are looked up in the same way. FindFault judges a key, and Need turns its
 * answer into a fault at the file and line of the row.
 */
using System.Globalization;
using Skelmoor.Bake;

namespace Skelmoor.Workbench;

/// <summary>Checks that each row whose name is shown on a screen has an English name.</summary>
static class WordsCheck
{
    /// <summary>Prefixes of row keys, and the text that such a row needs.</summary>
    static readonly Dictionary<string, Func<ConfigValues, string>> neededTexts = new()
    {
        ["tip_"] = static row => "tip." + NameOf(row),
        ["mission_"] = static row => "mission.id" + NameOf(row),
        ["unit_h_"] = static row => "unit." + NameOf(row),
        ["unit_z_"] = static row => "zombiepedia.unit.name." + NameOf(row),
        ["carpart_"] = static row => "carpart." + NameOf(row),
        ["UnitSet_"] = static row => "unitset." + row.Text("Name"),
        ["item_"] = static row => "item." + row.Key,
        ["product_"] = static row => TitleOf(row.Text("category"), $"{Value(row, "id")}"),
    };

    public static void Run(Sources sources, Translations texts)
    {
        var names = new HashSet<string>();
        var config = new ConfigFolder(sources);
        var table = ConfigCheck.Apply(config);
        foreach (var (key, value) in table)
        {
            // No prefix is the start of another, so their order doesn't matter. Without a match,
            // FirstOrDefault returns a default pair, whose Value is null.
            var textOf = neededTexts.FirstOrDefault(it => key.StartsWith(it.Key, StringComparison.Ordinal)).Value;
            if (value is not ConfigValues row || textOf == null || IsHidden(row))
                continue;
            string name = textOf(row);
            Need(name, key, "");
            names.Add(name);
        }
        // This needs the finished set of names, so it comes after the loop.
        texts.CheckNames(names);
        foreach (var text in table.Report.Texts.Where(static it => it.Kind == TextKinds.Words))
            Need(text.Text, text.Row.Key, text.Name);

        void Need(string text, string key, string field)
        {
            if (FindFault(texts, text) is not { } fault)
                return;
            var place = config.PlaceOf(key, field);
            sources.Faults.Add(place.File, $"line {place.Line}: {key}: {fault}");
        }
    }

    static string? FindFault(Translations texts, string key)
    {
        if (texts.FindEnglish(key) is not { } text)
            return $"there is no text {key}";
        try
        {
            // Formats with a single value: "{0}" works, while "{1}" throws. Only the exception
            // matters, not the result.
            _ = string.Format(CultureInfo.InvariantCulture, text, "");
            return null;
        }
        catch (FormatException)
        {
            return $"the text {key} wants more than one value";
        }
    }

    /// <summary>Whether this row only exists for old purchases.</summary>
    static bool IsHidden(ConfigValues row) => Value(row, "category") is nameof(ProductId.ProductCategory.CoinBundle);

    /// <summary>
    /// "unit_h_cop" gives "h_cop", because only the first underscore counts. Without one, IndexOf
    /// returns -1 and the whole key remains.
    /// </summary>
    static string NameOf(ConfigValues row) => row.Key[(row.Key.IndexOf('_') + 1)..];

    /// <summary>
    /// Returns null for a missing column instead of failing, so a row without a category isn't
    /// hidden.
    /// </summary>
    static object? Value(ConfigValues row, string name) => row.TryFind(name, out object? value) ? value : null;

    static string TitleOf(string category, string id) => category == nameof(ProductId.ProductCategory.UnitBundle)
        ? "gui.menu.shop.content.title." + id
        : $"gui.menu.shop.productTitle.{category}+{id}";
}
