using System.Globalization;

namespace Skelmoor;

/// <summary>
/// Reads fields. Each is declared where it is read, with its name, type, default and range. A field without a default is required. Nothing
/// here throws: invalid values are reported, and the next fields are still read.
/// </summary>
public sealed partial class ConfigValues
{
    /// <summary>The default upper limit. A larger number is probably a typo, unless the field allows it.</summary>
    const int MostWhole = 1_000;
    const float MostNumber = 1_000;

    /// <summary>The shortest and longest duration that a field in seconds should have.</summary>
    const float LeastSeconds = 0.1f, MostSeconds = 600;

    /// <summary>Reads a whole number. Fractions are rounded, and halves go to the even neighbour.</summary>
    public int Whole(string name, int? orElse = null, int min = int.MinValue, int max = MostWhole)
    {
        Declare(name, "whole number", orElse, min, max);
        if (!TryTake(name, orElse != null, out object? value))
            return orElse ?? 0;
        return WholeOf(value) is { } number ? (int)InRange(name, number, min, max) : Refuse(name, value, "whole number", orElse ?? 0);
    }

    /// <summary>
    /// Returns another field's value as an upper limit: rank 40 can't be required if there are only 30. No limit if it is missing.
    /// </summary>
    public int Limit(string name) => TryFind(name, out object? value) && WholeOf(value) is { } number ? (int)number : int.MaxValue;

    /// <summary>
    /// Reads a duration in seconds. By default, zero is reported but still returned: an effect would never show, and a repeated one would
    /// never end.
    /// </summary>
    public float Seconds(string name, float? orElse = null, float min = LeastSeconds) => Number(name, orElse, min, MostSeconds);

    public float Number(string name, float? orElse = null, float min = float.MinValue, float max = MostNumber)
    {
        Declare(name, "number", orElse, min, max);
        if (!TryTake(name, orElse != null, out object? value))
            return orElse ?? 0;
        return NumberOf(value) is { } number ? (float)InRange(name, number, min, max) : Refuse(name, value, "number", orElse ?? 0);
    }

    public bool Switch(string name, bool? orElse = null)
    {
        Declare(name, "true or false", orElse);
        if (!TryTake(name, orElse != null, out object? value))
            return orElse ?? false;
        if (value is string text && bool.TryParse(text, out bool isOn))
            return isOn;
        return value switch
        {
            bool it => it,
            long or double => NumberOf(value) != 0,
            _ => Refuse(name, value, "true or false", orElse ?? false),
        };
    }

    /// <param name="kind">
    /// one of the <see cref="TextKinds"/> if the text is a name or is parsed later, so that the content check can validate it
    /// </param>
    public string Text(string name, string? orElse = null, string kind = "text")
    {
        Declare(name, kind, orElse);
        if (!TryTake(name, orElse != null, out object? value))
            return orElse ?? "";
        if (value is not string text)
            return Refuse(name, value, "text: that would stand in quotes", orElse ?? "");
        Report.Keep(new ConfigText(this, name, kind, text));
        return text;
    }

    /// <summary>Reads a time span as "days.hours:minutes:seconds". A single number means days; a day is "1.00:00:00".</summary>
    /// <param name="min">zero by default</param>
    /// <param name="max">30 days by default</param>
    public TimeSpan Span(string name, TimeSpan? orElse = null, TimeSpan min = default, TimeSpan? max = null)
    {
        var most = max ?? TimeSpan.FromDays(30);
        return Parsed(name, text =>
        {
            var span = TimeSpan.Parse(text, CultureInfo.InvariantCulture);
            if (text.Count(static it => it == ':') == 1)
                Note(name, $"\"{text}\" lacks its seconds: it would be hours and minutes", isFatal: false);
            if (Has(name) && (span < min || span > most))
                Note(name, $"{span} should be {min} to {most}", isFatal: false);
            return span;
        }, orElse?.ToString(), "time span");
    }

    /// <summary>Reads a text with this parser. Exceptions of the parser are reported as faults.</summary>
    public T Parsed<T>(string name, Func<string, T> parse, string? orElse = null, string? kind = null)
    {
        kind ??= typeof(T).Name;
        Declare(name, kind, orElse);
        bool isThere = TryTake(name, orElse != null, out object? value);
        string? text = isThere ? Convert.ToString(value, CultureInfo.InvariantCulture) : orElse;
        if (text == null)
            return default!;
        try
        {
            var parsed = parse(text);
            Report.Keep(new ConfigText(this, name, kind, text));
            return parsed;
        }
        catch (Exception error)
        {
            Note(name, $"\"{text}\" is no {kind}: {error.Message}");
            return default!;
        }
    }

    void Declare<T>(string name, string kind, T orElse, double min = int.MinValue, double max = int.MaxValue)
    {
        if (!Report.IsCurious)
            return;
        string family = Key == "" ? beginning : Key[..(Key.IndexOf('_') + 1)];
        Report.Declare(new ConfigField(family, name, kind, orElse, min, max));
    }

    bool TryTake(string name, bool hasDefault, out object? value)
    {
        if (TryFind(name, out value))
            return true;
        if (!hasDefault || IsExpected)
            Note(name, ConfigFault.Missing, isFatal: !hasDefault);
        return false;
    }

    /// <summary>
    /// Returns the value as a whole number; null if it isn't one. Numbers are rounded, but a text must be a whole number.
    /// </summary>
    static double? WholeOf(object? value)
    {
        if (value is string text)
            return ContentNumber.TryWhole(text, out int whole) ? whole : null;
        double? number = NumberOf(value);
        double? rounded = number == null ? null : Math.Round(number.Value, MidpointRounding.ToEven);
        return rounded is >= int.MinValue and <= int.MaxValue ? rounded : null;
    }

    static double? NumberOf(object? value) => value switch
    {
        long whole => whole,
        double number => number,
        string text when ContentNumber.TryNumber(text, out double number) => number,
        _ => null,
    };

    /// <summary>Reports a number outside its range, but returns it unchanged, because the author may know better.</summary>
    double InRange(string name, double number, double min, double max)
    {
        if (number < min || number > max)
            Note(name, $"{(float)number} should be {ConfigField.RangeText(min, max)}", isFatal: false);
        return number;
    }

    T Refuse<T>(string name, object? value, string kind, T orElse)
    {
        string given = value is string text ? $"\"{text}\"" : Convert.ToString(value, CultureInfo.InvariantCulture) ?? "nothing";
        Note(name, $"{given} is no {kind}");
        return orElse;
    }
}
