using System.Globalization;

namespace Skelmoor;

/// <summary>
/// Reads fields. Each is declared where it is read, with its name, type, default and range. A field without a default is required. Nothing
/// here throws: invalid values are reported, and the next fields are still read.
/// </summary>
public sealed partial class ConfigValues
{
    /// <summary>The default upper limit. A larger number is probably a typo, unless the field allows it.</summary>
    const int DefaultMaxInt = 1_000;
    const float DefaultMaxFloat = 1_000;

    /// <summary>The shortest and longest duration that a field in seconds should have.</summary>
    const float MinSeconds = 0.1f, MaxSeconds = 600;

    /// <summary>Reads a whole number. Fractions are rounded, and halves go to the even neighbour.</summary>
    public int GetInt(string name, int? defaultValue = null, int min = int.MinValue, int max = DefaultMaxInt)
    {
        Declare(name, "whole number", defaultValue, min, max);
        if (!TryRead(name, defaultValue != null, out object? value))
            return defaultValue ?? 0;

        return ParseWholeNumber(value) is { } number
            ? (int)CheckRange(name, number, min, max)
            : Reject(name, value, "whole number", defaultValue ?? 0);
    }

    /// <summary>
    /// Returns another field's value as an upper limit: rank 40 can't be required if there are only 30. No limit if it is missing.
    /// </summary>
    public int GetValueAsLimit(string name)
    {
        TryGetValue(name, out object? value);
        return (int)(ParseWholeNumber(value) ?? int.MaxValue);
    }

    /// <summary>
    /// Reads a duration in seconds. By default, zero is reported, because an effect would never show and a repeated one never end. It is
    /// still returned.
    /// </summary>
    public float GetSeconds(string name, float? defaultValue = null, float min = MinSeconds) =>
        GetFloat(name, defaultValue, min, MaxSeconds);

    public float GetFloat(string name, float? defaultValue = null, float min = float.MinValue, float max = DefaultMaxFloat)
    {
        Declare(name, "number", defaultValue, min, max);
        if (!TryRead(name, defaultValue != null, out object? value))
            return defaultValue ?? 0;

        return ParseNumber(value) is { } number
            ? (float)CheckRange(name, number, min, max)
            : Reject(name, value, "number", defaultValue ?? 0);
    }

    public bool GetBool(string name, bool? defaultValue = null)
    {
        Declare(name, "boolean", defaultValue);
        if (!TryRead(name, defaultValue != null, out object? value))
            return defaultValue ?? false;
        if (value is string text && bool.TryParse(text, out bool isOn))
            return isOn;

        return value switch
        {
            bool it => it,
            long or double => ParseNumber(value) != 0,
            _ => Reject(name, value, "boolean", defaultValue ?? false),
        };
    }

    /// <param name="kind">
    /// one of the <see cref="TextKinds"/> if the text is a name or is parsed later, so that the content check can validate it
    /// </param>
    public string GetString(string name, string? defaultValue = null, string kind = "text")
    {
        Declare(name, kind, defaultValue);
        if (!TryRead(name, defaultValue != null, out object? value))
            return defaultValue ?? "";
        if (value is not string text)
            // Completes the message "5 is not a valid …".
            return Reject(name, value, "text, because it isn't in quotes", defaultValue ?? "");

        Report.AddText(new ConfigText(this, name, kind, text));
        return text;
    }

    /// <summary>Reads a time span as "days.hours:minutes:seconds". A single number means days; a day is "1.00:00:00".</summary>
    /// <param name="min">zero by default</param>
    /// <param name="max">30 days by default</param>
    public TimeSpan GetTimeSpan(string name, TimeSpan? defaultValue = null, TimeSpan min = default, TimeSpan? max = null)
    {
        var maxSpan = max ?? TimeSpan.FromDays(30);
        return GetParsed(name, text =>
        {
            var span = TimeSpan.Parse(text, CultureInfo.InvariantCulture);
            if (text.Count(it => it == ':') == 1)
                ReportFault(name, $"\"{text}\" has no seconds, so it means hours and minutes", isFatal: false);

            // The default may be outside the range.
            bool isInRange = span >= min && span <= maxSpan;
            if (!isInRange && Has(name))
                ReportFault(name, $"{span} should be {min} to {maxSpan}", isFatal: false);

            return span;
        }, defaultValue?.ToString(), "time span");
    }

    /// <summary>Reads a text with this parser. Exceptions of the parser are reported as faults.</summary>
    public T GetParsed<T>(string name, Func<string, T> parse, string? defaultValue = null, string? kind = null)
    {
        kind ??= typeof(T).Name;
        Declare(name, kind, defaultValue);

        bool hasValue = TryRead(name, defaultValue != null, out object? value);
        string? text = hasValue ? Convert.ToString(value, CultureInfo.InvariantCulture) : defaultValue;
        if (text == null)
            return default!;

        try
        {
            var parsedValue = parse(text);
            Report.AddText(new ConfigText(this, name, kind, text));
            return parsedValue;
        }
        catch (Exception error)
        {
            ReportFault(name, $"\"{text}\" is not a valid {kind}: {error.Message}");
            return default!;
        }
    }

    void Declare<T>(string name, string kind, T defaultValue, double min = int.MinValue, double max = int.MaxValue)
    {
        if (!Report.IsContentCheck)
            return;

        // The part that similar rows share, such as "seller_" for "seller_drop2".
        string family = Key == "" ? prefix : Key[..(Key.IndexOf('_') + 1)];
        Report.AddField(new ConfigField(family, name, kind, defaultValue, min, max));
    }

    bool TryRead(string name, bool hasDefault, out object? value)
    {
        if (TryGetValue(name, out value))
            return true;

        if (!hasDefault || ReportsMissing)
            ReportFault(name, ConfigFault.Missing, isFatal: !hasDefault);

        return false;
    }

    /// <summary>
    /// Returns the value as a whole number; null if it isn't one. Numbers are rounded, but a text must be a whole number.
    /// </summary>
    static double? ParseWholeNumber(object? value)
    {
        if (value is string text)
            return ContentNumber.TryParseInt(text, out int whole) ? whole : null;

        double? number = ParseNumber(value);
        double? roundedNumber = number == null ? null : Math.Round(number.Value, MidpointRounding.ToEven);
        return roundedNumber is >= int.MinValue and <= int.MaxValue ? roundedNumber : null;
    }

    static double? ParseNumber(object? value) => value switch
    {
        long whole => whole,
        double number => number,
        string text when ContentNumber.TryParseDouble(text, out double number) => number,
        _ => null,
    };

    /// <summary>Reports a number outside its range, but returns it unchanged, because the author may know better.</summary>
    double CheckRange(string name, double number, double min, double max)
    {
        if (number < min || number > max)
            ReportFault(name, $"{(float)number} should be {ConfigField.GetRangeText(min, max)}", isFatal: false);

        return number;
    }

    /// <summary>Reports an invalid value, and returns the default instead.</summary>
    T Reject<T>(string name, object? value, string kind, T defaultValue)
    {
        string given = Convert.ToString(value, CultureInfo.InvariantCulture) ?? "nothing";
        if (value is string)
            given = $"\"{given}\"";

        ReportFault(name, $"{given} is not a valid {kind}");
        return defaultValue;
    }
}
