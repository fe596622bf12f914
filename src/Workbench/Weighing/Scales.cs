using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Compares one unit with the other people of its deck, over many battles. A side is as strong as what it deals times what it can
/// take, so the unit's part in it is the mean of its share of either. Blows resisted or dodged count as taken, and so does what it mends.
/// </summary>
sealed class Scales(CreatureType person) : IFightFollower
{
    sealed class Deeds
    {
        public double Paid, Dealt, Taken;
    }

    readonly Deeds his = new(), others = new();

    /// <summary>Of all units on the road, as it was last seen.</summary>
    readonly Dictionary<ICommonBehaviour, int> health = [];

    /// <summary>The unit's part for a drop of water, over the others' for one. A drop of rage counts the same.</summary>
    public double Worth => his.Paid == 0 ? 0 : Part(his) / his.Paid / (Part(others) / others.Paid);

    double Part(Deeds of) => (of.Dealt / (his.Dealt + others.Dealt) + of.Taken / (his.Taken + others.Taken)) / 2;

    public void Follow(GameController battle)
    {
        health.Clear();
        foreach (var unit in battle.UnitRegister.Units)
            Watch(unit);
        battle.UnitRegister.UnitAdded += Watch;
        battle.HireDesk!.UnitHired += hired => Of(hired)?.Paid += battle.HireDesk.GetCost(hired).Amount;
        battle.UnitRegister.UnitWasAttacked += (dealer, attacked, damage, _, _, options) => CountHit(dealer, attacked, damage, options);
    }

    /// <summary>None for things, the roof gun and enemies.</summary>
    Deeds? Of(CreatureType type) => type == person ? his : UnitsManager.IsCollectableHumanPerson(type) ? others : null;

    static HealthPoints HealthOf(ICommonBehaviour unit) => (unit as CommonBaseBehaviour)?.HealthPoints ?? unit.Creature!.HealthPoints;

    void Watch(ICommonBehaviour unit)
    {
        if (!health.TryAdd(unit, HealthOf(unit).Total))
            return;
        if (unit.Team == UnitTeam.Left)
            HealthOf(unit).Changed += () => CountMending(unit);
        else
            unit.WasAttacking += (_, target, damage, _, _, _) => Of(target.CreatureType)?.Taken += damage;
    }

    /// <summary>No other unit in the deck mends anything. What this one heals of itself is lost again later, and counted then.</summary>
    void CountMending(ICommonBehaviour unit)
    {
        int now = HealthOf(unit).Total;
        if (unit.CreatureType != person)
            his.Taken += Math.Max(0, now - health[unit]);
        health[unit] = now;
    }

    /// <summary>What the enemy really lost. Bases tell of a hit before they count it, and resist nothing.</summary>
    void CountHit(ICommonBehaviour? dealer, ICommonBehaviour attacked, int damage, AttackOptions options)
    {
        if (attacked.Team == UnitTeam.Left)
            return;
        int now = HealthOf(attacked).Total;
        int lost = attacked.Type == UnitType.Base ? damage : Math.Max(0, health[attacked] - now);
        health[attacked] = now;
        Of(dealer?.CreatureType ?? (options.CausedBy != CreatureType.None ? options.CausedBy : options.DealerUnitId))?.Dealt += lost;
    }
}
