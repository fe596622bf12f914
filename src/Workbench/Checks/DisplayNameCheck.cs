using System.Globalization;
using Skelmoor.Bake;

namespace Skelmoor.Workbench;

/// <summary>Checks that each row whose name is shown on a screen has an English name.</summary>
static class DisplayNameCheck
{
    /// <summary>Prefixes of row keys, and the text that such a row needs.</summary>
    static readonly Dictionary<string, Func<ConfigValues, string>> requiredTexts = new()
    {
        ["tip_"] = row => "tip." + GetId(row),
        ["mission_"] = row => "mission.id" + GetId(row),
        ["unit_h_"] = row => "unit." + GetId(row),
        ["unit_z_"] = row => "zombiepedia.unit.name." + GetId(row),
        ["carpart_"] = row => "carpart." + GetId(row),
        ["UnitSet_"] = row => "unitset." + row.GetString("Name"),
        ["item_"] = row => "item." + row.Key,
        ["product_"] = row => GetTitleKey(row.GetString("category"), $"{GetValueOrNull(row, "id")}"),
    };

    public static void Run(Sources sources, Translations texts)
    {
        var names = new HashSet<string>();
        var config = new ConfigFolder(sources);
        var table = ConfigCheck.LoadIntoGame(config);
        foreach (var (key, value) in table)
        {
            var getTextKey = requiredTexts.FirstOrDefault(it => key.StartsWith(it.Key, StringComparison.Ordinal)).Value;
            if (value is not ConfigValues row || getTextKey == null || IsHidden(row))
                continue;

            string name = getTextKey(row);
            CheckText(name, key, "");
            names.Add(name);

            // The skin's own name, which its offer and its card show.
            if (GetValueOrNull(row, "category") is nameof(ProductId.ProductCategory.UnitSkinBundle))
                CheckText($"unit.{GetValueOrNull(row, "id")}", key, "id");
        }

        texts.CheckDuplicates(names);
        foreach (var text in table.Report.Texts.Where(it => it.Kind == TextKinds.TextKey))
            CheckText(text.Text, text.Row.Key, text.Name);

        void CheckText(string text, string key, string field)
        {
            if (FindFault(texts, text) is not { } fault)
                return;

            var location = config.GetLocation(key, field);
            sources.Faults.Add(location.File, $"line {location.Line}: {key}: {fault}");
        }
    }

    static string? FindFault(Translations texts, string key)
    {
        if (texts.FindEnglish(key) is not { } text)
            return $"there is no text {key}";

        try
        {
            // fails if the text has a second placeholder
            _ = string.Format(CultureInfo.InvariantCulture, text, "");
            return null;
        }
        catch (FormatException)
        {
            return $"the text {key} has more than one placeholder";
        }
    }

    /// <summary>Whether this is a product that no screen shows. It only keeps paints out of random rewards.</summary>
    static bool IsHidden(ConfigValues row) => GetValueOrNull(row, "category") is nameof(ProductId.ProductCategory.CoinBundle);

    static string GetId(ConfigValues row) => row.Key[(row.Key.IndexOf('_') + 1)..];

    static object? GetValueOrNull(ConfigValues row, string name) => row.TryGetValue(name, out object? value) ? value : null;

    static string GetTitleKey(string category, string id) => category == nameof(ProductId.ProductCategory.UnitBundle)
        ? "gui.menu.shop.content.title." + id
        : $"gui.menu.shop.productTitle.{category}+{id}";
}
