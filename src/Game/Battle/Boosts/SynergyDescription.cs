using System.Globalization;
using System.Text.RegularExpressions;

namespace Skelmoor;

/// <summary>
/// The text of a synergy. Its placeholders are filled in from the row, so that both always agree: "{SynergyEffectDamageMultiplier
/// DamageMultiplier %-1}" is "15%" where the row says 1.15.
/// </summary>
static partial class SynergyDescription
{
    public static string Get(SynergyConfig config)
    {
        string text = Texts.Get($"synergy.{config.Index}.description");
        return PlaceholderRegex().Replace(text, match => FillPlaceholder(config, match.Groups[1].Value));
    }

    static string FillPlaceholder(SynergyConfig config, string placeholder)
    {
        string fault = $"Failed to create synergy description. ConfigIndex: {config.Index}; match: {{{placeholder}}}";
        string[] parts = placeholder.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length < 2)
            throw new FormatException(fault);
        if (parts.Length > 3)
            throw new FormatException($"{fault}; too much tokens: {parts.Length}");

        var part = config.GetParameters(parts[0]);
        string key = parts[1];
        return parts.ElementAtOrDefault(2) switch
        {
            null => part.GetString(key),
            "%" => FormatPercent(part.GetFloat(key)),
            "%-1" => FormatPercent(part.GetFloat(key) - 1),
            "(1-FloatMult)%" => FormatPercent(1 - part.GetFloat(key)),
            "-int" => (-part.GetInt(key)).ToString(CultureInfo.InvariantCulture),
            var operation => throw new FormatException($"{fault}; unknown operation: {operation}"),
        };
    }

    static string FormatPercent(float share) => LocalizationManager.Instance.Percent(share);

    [GeneratedRegex(@"\{([^}]+)\}")]
    private static partial Regex PlaceholderRegex();
}
