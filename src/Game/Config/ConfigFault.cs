namespace Skelmoor;

/// <summary>What is wrong with a value of the configuration.</summary>
/// <param name="Key">of a row or a single value</param>
/// <param name="Field">of the row; empty if it is about the whole row or a single value</param>
/// <param name="Reason">may say with {0} where it wants the name to stand</param>
/// <param name="IsFatal">the table can't be used</param>
public sealed record ConfigFault(string Key, string Field, string Reason, bool IsFatal)
{
    public const string Missing = "key {0} not found";

    public string Name => Field == "" ? Key : $"{Key}.{Field}";

    public override string ToString() => Reason.Contains("{0}") ? Reason.Replace("{0}", Name) : $"{Name}: {Reason}";
}
