namespace Skelmoor;

/// <summary>What is wrong with a value of the configuration.</summary>
/// <param name="Key">of a row or a single value</param>
/// <param name="Field">of the row; empty if it is about the whole row or a single value</param>
/// <param name="Reason">may say with <see cref="OwnName"/> where it wants the name to stand; else that comes first</param>
/// <param name="IsFatal">the table can't be used</param>
public sealed record ConfigFault(string Key, string Field, string Reason, bool IsFatal)
{
    /// <summary>Stands in a reason for the fault's <see cref="Name"/>.</summary>
    public const string OwnName = "{0}";

    public const string Missing = $"key {OwnName} not found";

    public string Name => Field == "" ? Key : $"{Key}.{Field}";

    public override string ToString() => Reason.Contains(OwnName) ? Reason.Replace(OwnName, Name) : $"{Name}: {Reason}";
}
