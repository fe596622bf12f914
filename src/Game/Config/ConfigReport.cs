namespace Skelmoor;

/// <summary>Collects what the readers find wrong in one table. A curious report also remembers what they asked for.</summary>
/// <param name="suffix">the end of keys that this game prefers to the plain ones; null if there is none</param>
public sealed class ConfigReport(string? suffix, bool isCurious = false)
{
    readonly HashSet<(string Row, string Name)> asked = [];
    readonly Dictionary<(string Family, string Name), ConfigField> fields = [];
    readonly List<ConfigFault> faults = [];
    readonly List<ConfigText> texts = [];

    public string? Suffix { get; } = suffix;

    public bool IsCurious { get; } = isCurious;

    public IReadOnlyList<ConfigFault> Faults => faults;

    public bool IsFatal { get; private set; }

    /// <summary>Whether a reader threw or couldn't finish, so that it isn't known which other fields it would have read.</summary>
    public bool IsBrokenOff { get; internal set; }

    /// <summary>All fields that were read, in the order of their first reading.</summary>
    public IEnumerable<ConfigField> Fields => fields.Values;

    /// <summary>All texts that were read, if the report is curious.</summary>
    public IReadOnlyList<ConfigText> Texts => texts;

    public ConfigReport() : this(CommonReader.SuffixOfThisGame) { }

    public void Add(ConfigFault fault)
    {
        faults.Add(fault);
        IsFatal |= fault.IsFatal;
        Log.Warning(fault.ToString());
    }

    internal void Ask(string row, string name)
    {
        if (IsCurious)
            asked.Add((row, name));
    }

    internal void Keep(ConfigText text)
    {
        if (IsCurious)
            texts.Add(text);
    }

    internal void Declare(ConfigField field) => fields.TryAdd((field.Family, field.Name), field);

    /// <summary>Returns a fault for everything in the table that no reader asked for: it is misspelt or useless.</summary>
    public IEnumerable<ConfigFault> Unread(ConfigValues table)
    {
        if (IsBrokenOff)
            yield break;
        foreach (var (key, value) in table)
        {
            if (!WasAsked("", key))
                yield return new ConfigFault(key, "", "nobody reads this", IsFatal: false);
            else if (value is ConfigValues row)
            {
                foreach (var (name, _) in row.Where(field => !WasAsked(key, field.Key)))
                    yield return new ConfigFault(key, name, "nobody reads this field", IsFatal: false);
            }
        }
    }

    bool WasAsked(string row, string name)
    {
        foreach (string variant in (string[])[CommonReader.KeySuffixDev, CommonReader.KeySuffixProdTest])
        {
            if (name.EndsWith(variant))
                name = name[..^variant.Length];
        }
        return asked.Contains((row, name));
    }
}
