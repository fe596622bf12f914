namespace Skelmoor;

/// <summary>Collects the faults that readers find in a table.</summary>
/// <param name="suffix">the suffix of keys that this game prefers; null if there is none</param>
/// <param name="isContentCheck">whether to record everything that is read, for the content check</param>
public sealed class ConfigReport(string? suffix, bool isContentCheck = false)
{
    readonly HashSet<(string Row, string Name)> readFields = [];
    readonly Dictionary<(string Family, string Name), ConfigField> fields = [];
    readonly List<ConfigFault> faults = [];
    readonly List<ConfigText> texts = [];

    public string? Suffix { get; } = suffix;

    public bool IsContentCheck { get; } = isContentCheck;

    public IReadOnlyList<ConfigFault> Faults => faults;

    public bool HasFatalFault { get; private set; }

    /// <summary>Whether a reader threw or stopped early, so that some fields may not have been read.</summary>
    public bool IsIncomplete { get; internal set; }

    /// <summary>All fields that were read, in the order of first use.</summary>
    public IEnumerable<ConfigField> Fields => fields.Values;

    /// <summary>All texts that were read; empty unless the content is being checked.</summary>
    public IReadOnlyList<ConfigText> Texts => texts;

    public ConfigReport() : this(CommonReader.CurrentKeySuffix) { }

    public void Add(ConfigFault fault)
    {
        faults.Add(fault);
        HasFatalFault |= fault.IsFatal;
        Log.Warning(fault.ToString());
    }

    internal void MarkRead(string row, string name)
    {
        if (IsContentCheck)
            readFields.Add((row, name));
    }

    internal void AddText(ConfigText text)
    {
        if (IsContentCheck)
            texts.Add(text);
    }

    internal void AddField(ConfigField field) => fields.TryAdd((field.Family, field.Name), field);

    /// <summary>Returns a fault for every key and field that no reader has read, because it is misspelt or unused.</summary>
    public IEnumerable<ConfigFault> FindUnread(ConfigValues table)
    {
        if (IsIncomplete)
            yield break;

        foreach (var (key, value) in table)
        {
            if (!WasRead(row: "", key))
                yield return new ConfigFault(key, Field: "", "unknown key", IsFatal: false);
            else if (value is ConfigValues row)
            {
                foreach (var (name, _) in row.Where(field => !WasRead(key, field.Key)))
                    yield return new ConfigFault(key, name, "unknown field", IsFatal: false);
            }
        }
    }

    bool WasRead(string row, string name)
    {
        foreach (string keySuffix in (string[])[CommonReader.KeySuffixDev, CommonReader.KeySuffixProdTest])
        {
            if (name.EndsWith(keySuffix))
                name = name[..^keySuffix.Length];
        }

        return readFields.Contains((row, name));
    }
}
