namespace Skelmoor;

/// <summary>What people say on the road, and how often.</summary>
public sealed partial class UnitReplics
{
    public static UnitReplics Instance { get; } = new();

    /// <returns>none if chance is against it</returns>
    public string? GetReplic(ReplicType type) => null;
}
