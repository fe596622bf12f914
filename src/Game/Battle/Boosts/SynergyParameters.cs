using System.Globalization;

namespace Skelmoor;

/// <summary>
/// One part of a synergy as written in its row: "SynergyConditionUnitSetDeckMin; UnitSet Cops; DeckMin 2". Missing or invalid values throw
/// a <see cref="FormatException"/>.
/// </summary>
public sealed class SynergyParameters
{
    const string Separator = "; ";

    readonly Dictionary<string, string> values = [];
    readonly HashSet<string> readKeys = [];
    readonly List<string> rangeWarnings = [];

    /// <summary>The class that the values belong to.</summary>
    public string PartName { get; }

    public SynergyParameters(string line)
    {
        string[] pieces = line.Split(Separator, StringSplitOptions.RemoveEmptyEntries);
        PartName = pieces[0];

        foreach (string piece in pieces[1..])
        {
            string[] parts = piece.Split(' ', 2);
            values[parts[0]] = parts.Length > 1 ? parts[1] : "";
        }
    }

    /// <summary>Keys that the class hasn't read, and numbers out of range, which are still used.</summary>
    public IEnumerable<string> Warnings
    {
        get
        {
            var unknownKeys = values.Keys.Except(readKeys);
            return rangeWarnings.Concat(unknownKeys.Select(key => $"unknown key {key} in {PartName}"));
        }
    }

    public string GetString(string key)
    {
        readKeys.Add(key);
        return values.TryGetValue(key, out string? value) ? value
            : throw new FormatException($"GetParameter failed: {PartName}; Missing key: {key}");
    }

    public int GetInt(string key, int min = int.MinValue, int max = int.MaxValue)
    {
        int value = Read(key, ContentNumber.ParseInt);
        CheckRange(key, value, min, max);
        return value;
    }

    public float GetFloat(string key, float min = float.MinValue, float max = float.MaxValue)
    {
        float value = Read(key, ContentNumber.ParseFloat);
        CheckRange(key, value, min, max);
        return value;
    }

    /// <summary>Returns a chance from 0 to 1; 1 if the row has none.</summary>
    public float GetChance(string key) => values.ContainsKey(key) ? GetFloat(key, 0, 1) : 1;

    public UnitSet GetUnitSet(string key) => UnitSetManager.Instance.ParseUnitSet(GetString(key));

    public T GetEnum<T>(string key) where T : struct, Enum => Read(key, EnumUtils.Parse<T>);

    /// <summary>Returns the type of a real creature, which excludes None.</summary>
    public CreatureType GetCreatureType(string key) => Read(key, text =>
    {
        var type = EnumUtils.Parse<CreatureType>(text);
        return type != CreatureType.None ? type : throw new FormatException();
    });

    void CheckRange(string key, float value, float min, float max)
    {
        if (value < min || value > max)
            rangeWarnings.Add(string.Create(CultureInfo.InvariantCulture, $"{key} {value} should be {min} to {max}"));
    }

    T Read<T>(string key, Func<string, T> parse)
    {
        string text = GetString(key);
        try
        {
            return parse(text);
        }
        catch (Exception error) when (error is FormatException or ArgumentException or OverflowException)
        {
            throw new FormatException($"GetParameter parse failed: {PartName}; Key: {key}; value: {text}");
        }
    }
}
