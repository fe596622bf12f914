using System.Globalization;
using System.Text.RegularExpressions;

namespace Skelmoor.Bake;

enum SoundValueKind
{
    Number,
    Hz,
    Seconds,
    Decibels,

    /// <summary>One of a parameter's choices, such as the colour of noise. It is never parsed as a <see cref="SoundValue"/>.</summary>
    Word,
}

/// <summary>
/// A value as a recipe writes it: "140Hz", "140Hz~10%" (a little different in every take), "140Hz>52Hz@80ms" (a glide), "c5/e5/g5"
/// (one after the other, if its layer sounds several times).
/// </summary>
sealed partial class SoundValue
{
    /// <summary>The highest audible pitch in Hz.</summary>
    const double MaxHz = 20000;

    const double MaxDecibels = 60;

    /// <summary>A point of a glide, such as "52Hz~10%@80ms".</summary>
    /// <param name="Spread">by how much the value may differ in each take</param>
    /// <param name="Time">seconds from the start</param>
    readonly record struct Point(double Value, double Spread, double Time);

    // a number with its unit, or a note such as "c#5"; then, if given, "~" and the spread, and "@" and the time
    [GeneratedRegex(@"^(?<value>-?\d+(\.\d+)?[a-zA-Z%]*|[a-g]#?\d)(~(?<spread>\d+(\.\d+)?[a-zA-Z%]*))?(@(?<time>\d+(\.\d+)?m?s))?$")]
    private static partial Regex PointPattern();

    [GeneratedRegex(@"^(?<number>-?\d+(\.\d+)?)(?<unit>[a-zA-Z%]*)$")]
    private static partial Regex NumberPattern();

    static readonly Dictionary<SoundValueKind, (string Unit, double Factor)[]> units = new()
    {
        [SoundValueKind.Number] = [("", 1), ("%", 0.01)],
        [SoundValueKind.Hz] = [("Hz", 1), ("kHz", 1000)],
        [SoundValueKind.Seconds] = [("s", 1), ("ms", 0.001)],
        [SoundValueKind.Decibels] = [("dB", 1)],
    };

    readonly SoundValueKind kind;

    /// <summary>A glide, of one point or more, for each time that the layer sounds.</summary>
    readonly Point[][] glides;

    SoundValue(SoundValueKind kind, Point[][] glides)
    {
        this.kind = kind;
        this.glides = glides;
    }

    /// <summary>Reads a value; null if the text isn't valid for this kind.</summary>
    public static SoundValue? Parse(string text, SoundValueKind kind)
    {
        var glides = new List<Point[]>();
        foreach (string glideText in text.Split('/'))
        {
            if (ReadGlide(glideText, kind) is not { } glide)
                return null;

            glides.Add(glide);
        }

        return new SoundValue(kind, [.. glides]);
    }

    static Point[]? ReadGlide(string text, SoundValueKind kind)
    {
        var points = new List<Point>();
        foreach (string word in text.Split('>'))
        {
            if (ReadPoint(word, kind) is not { } point)
                return null;

            bool isLater = points.Count == 0 || point.Time > points[^1].Time;
            if (!isLater)
                return null;

            points.Add(point);
        }

        return [.. points];
    }

    static Point? ReadPoint(string text, SoundValueKind kind)
    {
        var match = PointPattern().Match(text);
        if (!match.Success || Read(match.Groups["value"].Value, kind) is not { } value)
            return null;

        string timeText = match.Groups["time"].Value;
        // the pattern only allows valid times
        double time = timeText == "" ? 0 : Read(timeText, SoundValueKind.Seconds)!.Value;
        if (ReadSpread(match.Groups["spread"].Value, value, kind) is not { } spread)
            return null;

        bool isInRange = kind switch
        {
            SoundValueKind.Hz => value > spread && value + spread <= MaxHz,
            SoundValueKind.Decibels => Math.Abs(value) <= MaxDecibels,
            _ => true,
        };
        return isInRange ? new Point(value, spread, time) : null;
    }

    static double? ReadSpread(string text, double value, SoundValueKind kind) => text switch
    {
        "" => 0,
        [.., '%'] => Read(text, SoundValueKind.Number) * Math.Abs(value),
        _ => Read(text, kind),
    };

    static double? Read(string text, SoundValueKind kind)
    {
        if (kind == SoundValueKind.Hz && text[0] is >= 'a' and <= 'g')
            return Units.ToHz(GetPianoKey(text));

        var match = NumberPattern().Match(text);
        if (!match.Success)
            return null;

        foreach (var (unit, factor) in units[kind])
        {
            if (match.Groups["unit"].Value == unit)
                return double.Parse(match.Groups["number"].Value, CultureInfo.InvariantCulture) * factor;
        }

        return null;
    }

    /// <summary>Returns the piano key of "a4" or "c#5".</summary>
    static int GetPianoKey(string note)
    {
        // keys are numbered as in MIDI, where c4 is 60
        int octave = note[^1] - '0' + 1;
        // a letter's index is its distance from c
        int step = "c d ef g a b".IndexOf(note[0]);
        int accidental = note.Length == 3 ? 1 : 0;
        return octave * 12 + step + accidental;
    }

    /// <summary>Returns the value over time for one take.</summary>
    /// <param name="startIndex">how often the layer has sounded before in this take</param>
    public Func<double, double> CreateCurve(Random random, int startIndex)
    {
        var glide = glides[startIndex % glides.Length];
        (double Time, double Value)[] points =
            [.. glide.Select(point => (point.Time, point.Value + point.Spread * (random.NextDouble() * 2 - 1)))];
        if (points.Length == 1)
            return _ => points[0].Value;
        if (kind != SoundValueKind.Hz)
            return new Curve(points).Evaluate;

        // glides are even on a logarithmic scale, as the ear hears pitch
        var steps = new Curve([.. points.Select(point => (point.Time, Math.Log(point.Value)))]);
        return time => Math.Exp(steps.Evaluate(time));
    }
}
