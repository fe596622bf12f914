using System.Globalization;

namespace Skelmoor;

/// <summary>
/// One part of a synergy as its row writes it: "SynergyConditionUnitSetDeckMin; UnitSet Cops; DeckMin 2". What is missing or can't be
/// read throws a <see cref="FormatException"/>.
/// </summary>
public sealed class SynergyParameters
{
    const string Separator = "; ";

    readonly Dictionary<string, string> values = [];

    /// <summary>The class that takes them.</summary>
    public string Owner { get; }

    public SynergyParameters(string line)
    {
        string[] pieces = line.Split(Separator, StringSplitOptions.RemoveEmptyEntries);
        Owner = pieces[0];
        foreach (string piece in pieces[1..])
        {
            string[] words = piece.Split(' ', 2);
            values[words[0]] = words.Length > 1 ? words[1] : "";
        }
    }

    public string Text(string key) =>
        values.TryGetValue(key, out string? value) ? value : throw new FormatException($"GetParameter failed: {Owner}; Missing key: {key}");

    public int Whole(string key) => Read(key, static text => int.Parse(text, CultureInfo.InvariantCulture));

    public float Number(string key) => Read(key, static text => float.Parse(text, NumberStyles.Number, CultureInfo.InvariantCulture));

    public float Number(string key, float orElse) => values.ContainsKey(key) ? Number(key) : orElse;

    public UnitSet Set(string key) => UnitSetManager.Instance.ParseUnitSet(Text(key));

    /// <summary>The name of a member; None is no answer.</summary>
    public T Member<T>(string key) where T : struct, Enum => Read(key, EnumNames.Parse<T>);

    T Read<T>(string key, Func<string, T> parse)
    {
        string text = Text(key);
        try
        {
            return parse(text);
        }
        catch (Exception error) when (error is FormatException or ArgumentException or OverflowException)
        {
            throw new FormatException($"GetParameter parse failed: {Owner}; Key: {key}; value: {text}");
        }
    }
}
