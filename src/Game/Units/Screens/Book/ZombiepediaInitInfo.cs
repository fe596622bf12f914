namespace Skelmoor;

/// <summary>One page of the encyclopedia of enemies.</summary>
/// <param name="PageNumber">the number that is printed on it; 0 for none</param>
public sealed record ZombiepediaInitInfo(ZombiepediaInitInfo.Content ContentType,
    CreatureType UnitType = CreatureType.None, int PageNumber = 0)
{
    /// <summary>Common is an empty page; Unknown is kept free for an enemy who hasn't been met.</summary>
    public enum Content { None, Common, Unit, Unknown, FirstPage, LastPage, BossPage }
}
