using System.Globalization;

namespace Skelmoor;

/// <summary>A field of the configuration, as declared by its reader.</summary>
/// <param name="Family">the prefix of its rows' keys, or of its own key if it is a single value</param>
/// <param name="Default">null if the field is required</param>
public sealed record ConfigField(string Family, string Name, string Kind, object? Default, double Min, double Max)
{
    public override string ToString()
    {
        string range = GetRangeText(Min, Max);
        string defaultText = Default switch
        {
            null => "required",
            string text => $"else \"{text}\"",
            bool isOn => isOn ? "else true" : "else false",
            _ => string.Create(CultureInfo.InvariantCulture, $"else {Default}"),
        };
        return range == "" ? $"{Kind}, {defaultText}" : $"{Kind} {range}, {defaultText}";
    }

    /// <summary>Returns the range as text; empty if every number is allowed.</summary>
    internal static string GetRangeText(double min, double max)
    {
        bool hasMin = min is not (int.MinValue or float.MinValue), hasMax = max is not (int.MaxValue or float.MaxValue);
        // Limits are written as float, because one such as 0.1f has many more digits as a double.
        return (hasMin, hasMax) switch
        {
            (true, true) => string.Create(CultureInfo.InvariantCulture, $"{(float)min} to {(float)max}"),
            (true, false) => string.Create(CultureInfo.InvariantCulture, $"{(float)min} or more"),
            (false, true) => string.Create(CultureInfo.InvariantCulture, $"{(float)max} or less"),
            _ => "",
        };
    }
}
