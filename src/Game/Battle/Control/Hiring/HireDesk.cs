namespace Skelmoor;

/// <summary>Hires a unit from the bus or throws something from its roof for the player, whichever screen shows the cards.</summary>
public sealed class HireDesk(TeamContent team, CooldownManager cooldowns)
{
    readonly HumanSpawner spawner = (HumanSpawner)team.Spawner;

    /// <summary>A unit was hired, or something thrown.</summary>
    public event Action<CreatureType> UnitHired = delegate { };

    /// <summary>The player has sent somebody onto the road in this battle, by the door or with a parachute.</summary>
    public bool HasHired { get; private set; }

    public CreatureCost GetCost(CreatureType unit) => team.CostManager.GetCost(unit);

    /// <summary>There is enough water or rage, and the unit's cooldown is over.</summary>
    public bool CanBuy(CreatureType unit) => team.WaterManager!.CanSpendResources(GetCost(unit)) && cooldowns.IsCooldownOver(unit);

    /// <summary>The unit is paid now, and gets off when the door opens.</summary>
    /// <returns>false if the unit can't be bought</returns>
    public bool Hire(CreatureType unit)
    {
        if (!CanBuy(unit))
            return false;
        // The cooldown begins before the payment: listeners to the price see a card that is already resting.
        cooldowns.UpdateLastCallTime(unit);
        spawner.SpawnFromDoorAndPay(unit);
        HasHired = true;
        Log.Line($"hired {unit}");
        Events.Instance.RaiseUnitHired(unit);
        UnitHired(unit);
        return true;
    }

    /// <summary>Something from the roof rack, or a unit with a parachute, lands there.</summary>
    /// <returns>false if it can't be had</returns>
    public bool Drop(CreatureType unit, Vector3 place)
    {
        if (!CanBuy(unit))
            return false;
        cooldowns.UpdateLastCallTime(unit);
        spawner.SpawnActionForWater(unit, place);
        HasHired |= UnitsManager.IsCollectableHumanPerson(unit);
        Events.Instance.RaiseActionHired(unit);
        UnitHired(unit);
        return true;
    }

    /// <summary>The gunner takes its price herself.</summary>
    /// <returns>false if it can't be had</returns>
    public bool ThrowGrenade(Vector3 place)
    {
        if (team.WaterManager!.Rage.Resource < WeeklyEventManager.Instance.Config.Rage.GrenadeCost
            || !cooldowns.IsCooldownOver(XRayManager.Grenade))
            return false;
        XRayManager.Instance.ActivateSpecial(XRayManager.SpecialsType.Grenade, place);
        cooldowns.UpdateLastCallTime(XRayManager.Grenade);
        XRayManager.Instance.DeactivateSpecial();
        return true;
    }
}
