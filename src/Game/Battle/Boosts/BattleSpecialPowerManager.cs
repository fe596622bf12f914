/*
 * Carries out a unit's bought special power during a battle. When the register adds a unit, the
 * power's OptionType decides which of the unit's events get a handler, and those handlers execute
 * the power or raise the unit's counter. ModifyDamage takes the opposite path: it is asked about
 * one blow, looks the power up again and reads the counter. A counter lasts until the unit dies
 * or, for a row of hits, until it misses.
 */
namespace Skelmoor;

/// <summary>Applies the bought special powers in a battle.</summary>
public sealed class BattleSpecialPowerManager
{
    /// <summary>
    /// Guards against hooking a unit up twice, since a second handler would count each kill double.
    /// </summary>
    readonly HashSet<ICommonBehaviour> unitsWithActivePower = [];

    /// <summary>The counter that a unit's power grows with: enemies killed, or hits since the last miss.</summary>
    readonly Dictionary<ICommonBehaviour, int> counters = [];

    public BattleSpecialPowerManager(UnitRegister unitRegister) => unitRegister.UnitAdded += OnUnitAdded;

    /// <summary>Returns the damage of a blow including the bonus of the dealer's power.</summary>
    public int ModifyDamage(ICommonBehaviour dealer, ICommonBehaviour target, int damage, DamageType dmgType)
    {
        // Also fails when there is no power at all, so such dealers keep their plain damage.
        if (FindPower(dealer) is not { PowerData: SpecialPowerManager.BoostDamageManager.BoostValue boost } power)
            return damage;

        int count = counters.GetValueOrDefault(dealer);
        // Kills stop adding at MaxKillCount: if that were 5, seven kills would still pass 5. A row
        // of hits has no such cap here, and a shooter's melee blow falls through to the unchanged
        // damage.
        return power.OptionType switch
        {
            SpecialPowerManager.SpecialPowerEventType.OnCalculatingDamage => boost.Boost(damage, target, count: 1),
            SpecialPowerManager.SpecialPowerEventType.OnKill =>
                boost.Boost(damage, target, Math.Min(count, SpecialPowerManager.BoostDamageManager.MaxKillCount)),
            SpecialPowerManager.SpecialPowerEventType.OnHitRow when dmgType == DamageType.Range => boost.Boost(damage, target, count),
            _ => damage,
        };
    }

    /// <summary>Returns the unit's power; null if it has none, or it wasn't bought.</summary>
    static SpecialPowerManager.SpecialPowerData? FindPower(ICommonBehaviour unit) =>
        unit is CommonUnitBehaviour && unit.SpawnInfo.Spawner.UnitUpgradesProvider.IsSpecialPowerBought(unit.CreatureType)
            ? SpecialPowerManager.Instance.GetPowerData(unit.CreatureType)
            : null;

    void OnUnitAdded(ICommonBehaviour entity)
    {
        if (entity is not CommonUnitBehaviour unit || FindPower(unit) is not { } power)
            return;

        // A unit that comes back to the road still has its power.
        if (!unitsWithActivePower.Add(unit))
            return;

        switch (power.OptionType)
        {
            case SpecialPowerManager.SpecialPowerEventType.OnSpawn:
                power.PowerData?.Execute(unit);
                break;
            case SpecialPowerManager.SpecialPowerEventType.OnKill:
                unit.WasAttacking += OnUnitAttackingKill;
                break;
            case SpecialPowerManager.SpecialPowerEventType.OnHit:
                unit.WasAttacking += (_, _, _, _, _, _) => power.PowerData?.Execute(unit);
                break;
            // Other kinds of unit get no handler, so their count stays 0.
            case SpecialPowerManager.SpecialPowerEventType.OnHitRow when unit is HumanRangeBehaviour shooter:
                shooter.WasAttacking += OnHitInRow;
                shooter.BulletMissed += it => counters.Remove(it);
                break;
            case SpecialPowerManager.SpecialPowerEventType.OnDeath:
                unit.Died += (_, _) => power.PowerData?.Execute(unit);
                break;
        }

        // Subscribed after the switch because handlers run in order of subscription: an OnDeath
        // power executes before the unit is forgotten.
        unit.Died += RemoveUnit;
    }

    void OnUnitAttackingKill(ICommonBehaviour dealer, ICommonBehaviour target, int damage, DamageType dmgType, int dmgDirX, bool isKill)
    {
        if (!isKill)
            return;

        Count(dealer);
        if (FindPower(dealer)?.PowerData is { } power)
            power.Execute((CommonUnitBehaviour)dealer);
    }

    /// <summary>
    /// A melee hit neither extends nor breaks the row: two shots, a melee blow and another shot
    /// give 3.
    /// </summary>
    void OnHitInRow(ICommonBehaviour dealer, ICommonBehaviour target, int damage, DamageType dmgType, int dmgDirX, bool isKill)
    {
        if (dmgType == DamageType.Range)
            Count(dealer);
    }

    void Count(ICommonBehaviour dealer) => counters[dealer] = counters.GetValueOrDefault(dealer) + 1;

    void RemoveUnit(ICommonBehaviour dead, bool disintegrated)
    {
        unitsWithActivePower.Remove(dead);
        counters.Remove(dead);
    }
}
