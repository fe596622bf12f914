namespace Skelmoor;

/// <summary>A unit in a stored deck, with its levels and powers from the time of storing.</summary>
/// <param name="Position">the unit's cell on the road, from 0</param>
public sealed record ServerUnit(CreatureType CreatureType, int Position, int SkinId)
{
    public int UnitLevel { get; init; }

    // the points that the unit's levels have added to each stat
    public int HealthBonus { get; init; }
    public int AttackBonus { get; init; }
    public int LuckBonus { get; init; }

    public bool HasSpecialPower { get; init; }
}
