namespace Skelmoor;

/// <summary>What must be so for a synergy to act.</summary>
public abstract class SynergyCondition
{
    public abstract bool TryPass(TeamContent side);
}

/// <summary>Enough of a set travel along.</summary>
public sealed class SynergyConditionUnitSetDeckMin(SynergyParameters parameters) : SynergyCondition
{
    public UnitSet UnitSet { get; } = parameters.Set("UnitSet");
    public int DeckMin { get; } = parameters.Whole("DeckMin", 1, 6);

    public bool Check(IEnumerable<SkinnedCreature> deck) => UnitSetManager.Instance.CountIn(UnitSet, deck) >= DeckMin;

    public override bool TryPass(TeamContent side) => Check(side.BattleSynergyManager.Deck);
}

/// <summary>Not too many of a set travel along.</summary>
public sealed class SynergyConditionUnitSetDeckMax(SynergyParameters parameters) : SynergyCondition
{
    public UnitSet UnitSet { get; } = parameters.Set("UnitSet");
    public int DeckMax { get; } = parameters.Whole("DeckMax", 0, 6);

    public bool Check(IEnumerable<SkinnedCreature> deck) => UnitSetManager.Instance.CountIn(UnitSet, deck) <= DeckMax;

    public override bool TryPass(TeamContent side) => Check(side.BattleSynergyManager.Deck);
}

/// <summary>One of a set stands on the road.</summary>
public sealed class SynergyConditionHasAliveTeammate(SynergyParameters parameters) : SynergyCondition
{
    public UnitSet UnitSet { get; } = parameters.Set("UnitSet");

    public override bool TryPass(TeamContent side)
    {
        foreach (var unit in side.TeamUnits)
        {
            if (!unit.IsDead && BattleSynergyManager.IsUnitFromSet(UnitSet, unit))
                return true;
        }
        return false;
    }
}
