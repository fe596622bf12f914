namespace Skelmoor;

/// <summary>One page of the encyclopedia of enemies.</summary>
/// <param name="PageNumber">the printed number; 0 for none</param>
public sealed record ZombiepediaInitInfo(ZombiepediaInitInfo.Content ContentType,
    CreatureType UnitType = CreatureType.None, int PageNumber = 0)
{
    /// <summary>Common is an empty page; Unknown is reserved for an enemy that hasn't been met.</summary>
    public enum Content { None, Common, Unit, Unknown, FirstPage, LastPage, BossPage }
}
