namespace Skelmoor;

/// <summary>A condition for a synergy to be active.</summary>
public abstract class SynergyCondition
{
    /// <summary>Whether the condition holds.</summary>
    public abstract bool TryPass(TeamContent team);
}

/// <summary>The deck has enough members of a set.</summary>
public sealed class SynergyConditionUnitSetDeckMin(SynergyParameters parameters) : SynergyCondition
{
    public UnitSet UnitSet { get; } = parameters.GetUnitSet("UnitSet");
    public int DeckMin { get; } = parameters.GetInt("DeckMin", 1, 6);

    public bool Check(IEnumerable<SkinnedCreature> deck) => UnitSetManager.Instance.CountUnits(UnitSet, deck) >= DeckMin;

    public override bool TryPass(TeamContent team) => Check(team.BattleSynergyManager.Deck);
}

/// <summary>The deck doesn't have too many members of a set.</summary>
public sealed class SynergyConditionUnitSetDeckMax(SynergyParameters parameters) : SynergyCondition
{
    public UnitSet UnitSet { get; } = parameters.GetUnitSet("UnitSet");
    public int DeckMax { get; } = parameters.GetInt("DeckMax", 0, 6);

    public bool Check(IEnumerable<SkinnedCreature> deck) => UnitSetManager.Instance.CountUnits(UnitSet, deck) <= DeckMax;

    public override bool TryPass(TeamContent team) => Check(team.BattleSynergyManager.Deck);
}

/// <summary>A living member of a set is on the road.</summary>
public sealed class SynergyConditionHasAliveTeammate(SynergyParameters parameters) : SynergyCondition
{
    public UnitSet UnitSet { get; } = parameters.GetUnitSet("UnitSet");

    public override bool TryPass(TeamContent team)
    {
        foreach (var unit in team.TeamUnits)
        {
            if (!unit.IsDead && BattleSynergyManager.IsUnitFromSet(UnitSet, unit))
                return true;
        }

        return false;
    }
}
