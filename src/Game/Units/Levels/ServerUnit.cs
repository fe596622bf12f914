namespace Skelmoor;

/// <summary>A unit in a stored deck, with the levels and powers that it had when the deck was stored.</summary>
/// <param name="Position">the unit's cell on the road, from 0</param>
public sealed record ServerUnit(CreatureType CreatureType, int Position, int SkinId)
{
    public int UnitLevel { get; init; }

    // the points added to each stat by the unit's levels
    public int HealthBonus { get; init; }
    public int AttackBonus { get; init; }
    public int LuckBonus { get; init; }

    public bool HasSpecialPower { get; init; }
}
