namespace Skelmoor;

/// <summary>A problem with a value in the configuration.</summary>
/// <param name="Key">the key of a row or of a single value</param>
/// <param name="Field">the field of the row; empty for a whole row or a single value</param>
/// <param name="Reason">the name replaces <see cref="NamePlaceholder"/> in this text, or is put in front of it</param>
/// <param name="IsFatal">whether the table can't be used</param>
public sealed record ConfigFault(string Key, string Field, string Reason, bool IsFatal)
{
    /// <summary>Placeholder in a reason for the fault's <see cref="Name"/>.</summary>
    public const string NamePlaceholder = "{0}";

    public const string Missing = $"key {NamePlaceholder} not found";

    public string Name => Field == "" ? Key : $"{Key}.{Field}";

    public override string ToString() => Reason.Contains(NamePlaceholder) ? Reason.Replace(NamePlaceholder, Name) : $"{Name}: {Reason}";
}
