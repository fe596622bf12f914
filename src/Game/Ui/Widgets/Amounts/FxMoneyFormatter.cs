/*
 * Formats whole amounts with its own number format, so the result doesn't depend on the current
 * culture.
 */
using System.Globalization;

namespace Skelmoor;

/// <summary>Formats amounts consistently: 1 234 567.</summary>
public static class FxMoneyFormatter
{
    static readonly NumberFormatInfo nfi = new() { NumberDecimalDigits = 0, NumberGroupSeparator = " " };

    public static string FormatMoney(int val, bool showPlusSign)
    {
        // Zero gets no plus, and negative numbers bring their own minus.
        string sign = showPlusSign && val > 0 ? "+" : "";
        return sign + val.ToString("N", nfi);
    }
}
