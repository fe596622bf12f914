namespace Skelmoor;

/// <summary>Somebody in a stored deck, with all that he had learned by then.</summary>
/// <param name="Position">his cell on the road, from 0</param>
public sealed record ServerUnit(CreatureType CreatureType, int Position, int SkinId)
{
    public int UnitLevel { get; init; }

    // points that his levels added
    public int HealthBonus { get; init; }
    public int AttackBonus { get; init; }
    public int LuckBonus { get; init; }

    public bool HasSpecialPower { get; init; }
}
