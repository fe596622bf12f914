namespace Skelmoor;

/// <summary>What is wrong with a value of the configuration.</summary>
/// <param name="Key">of a row or a single value</param>
/// <param name="Field">of the row; empty if it is about the whole row or a single value</param>
/// <param name="IsFatal">the table can't be used</param>
public sealed record ConfigFault(string Key, string Field, string Reason, bool IsFatal)
{
    public const string Missing = "not found";

    public string Name => Field == "" ? Key : $"{Key}.{Field}";

    public override string ToString() => Reason == Missing ? $"key {Name} not found" : $"{Name}: {Reason}";
}
