using System.Globalization;
using System.Text.RegularExpressions;

namespace Skelmoor.Engine;

/// <summary>
/// Parses numbers in the only format that content uses: "12", "-3", "0.5". The framework's parsers also accept "1e9" and whitespace, and
/// read "1,15" as 115.
/// </summary>
public static partial class ContentNumber
{
    /// <exception cref="FormatException">the text isn't such a number</exception>
    public static int ParseInt(string text) =>
        TryParseInt(text, out int number) ? number : throw new FormatException($"\"{text}\" is not a valid whole number");

    /// <inheritdoc cref="ParseInt"/>
    public static double ParseDouble(string text) =>
        TryParseDouble(text, out double number) ? number : throw new FormatException($"\"{text}\" is not a valid number");

    /// <inheritdoc cref="ParseInt"/>
    public static float ParseFloat(string text) => (float)ParseDouble(text);

    public static bool TryParseInt(string? text, out int number)
    {
        number = 0;
        return text != null && NumberPattern().IsMatch(text)
            && int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out number);
    }

    public static bool TryParseDouble(string? text, out double number)
    {
        const NumberStyles style = NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint;
        number = 0;

        if (text == null || !NumberPattern().IsMatch(text))
            return false;

        // The result is usually cast to float, which mustn't overflow.
        return double.TryParse(text, style, CultureInfo.InvariantCulture, out number) && float.IsFinite((float)number);
    }

    [GeneratedRegex(@"^-?(0|[1-9][0-9]*)(\.[0-9]+)?\z", RegexOptions.CultureInvariant)]
    private static partial Regex NumberPattern();
}
