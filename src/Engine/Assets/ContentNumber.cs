using System.Globalization;
using System.Text.RegularExpressions;

namespace Skelmoor.Engine;

/// <summary>
/// Reads numbers in the one way in which content writes them: "12", "-3", "0.5". The library's readers also take "1,15" for 115, "1e9" and
/// blanks.
/// </summary>
public static partial class ContentNumber
{
    /// <exception cref="FormatException">the text is something else</exception>
    public static int Whole(string text) =>
        TryWhole(text, out int number) ? number : throw new FormatException($"\"{text}\" is no whole number");

    /// <inheritdoc cref="Whole"/>
    public static double Exact(string text) =>
        TryNumber(text, out double number) ? number : throw new FormatException($"\"{text}\" is no number");

    /// <inheritdoc cref="Whole"/>
    public static float Number(string text) => (float)Exact(text);

    public static bool TryWhole(string? text, out int number)
    {
        number = 0;
        return text != null && NumberPattern().IsMatch(text)
            && int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out number);
    }

    public static bool TryNumber(string? text, out double number)
    {
        const NumberStyles style = NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint;
        number = 0;
        if (text == null || !NumberPattern().IsMatch(text))
            return false;
        // Most readers want a float, for which the number may be too large.
        return double.TryParse(text, style, CultureInfo.InvariantCulture, out number) && float.IsFinite((float)number);
    }

    [GeneratedRegex(@"^-?(0|[1-9][0-9]*)(\.[0-9]+)?\z", RegexOptions.CultureInvariant)]
    private static partial Regex NumberPattern();
}
