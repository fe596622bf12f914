namespace Skelmoor;

/// <summary>Hires units from the bus and drops items from its roof, for the cards below the road and for computer players.</summary>
public sealed class HireDesk(TeamContent team, CooldownManager cooldowns)
{
    readonly HumanSpawner spawner = (HumanSpawner)team.Spawner;

    /// <summary>Raised when something was hired, through the door or onto the road.</summary>
    public event Action<CreatureType> UnitHired = delegate { };

    /// <summary>Whether the player has sent a unit onto the road in this battle, through the door or with a parachute.</summary>
    public bool HasHired { get; private set; }

    public CreatureCost GetCost(CreatureType unit) => team.CostManager.GetCost(unit);

    /// <summary>Whether there is enough water or rage for the unit, and its card's cooldown is over.</summary>
    public bool CanBuy(CreatureType unit) => spawner.WaterManager.CanSpendResources(GetCost(unit)) && cooldowns.IsCooldownOver(unit);

    /// <summary>Pays for a unit, which gets off as soon as the door opens.</summary>
    /// <returns>false if the unit can't be bought</returns>
    public bool Hire(CreatureType unit)
    {
        if (!CanBuy(unit))
            return false;

        // The cooldown starts before the payment, so that listeners to the price see a card that is already cooling down.
        cooldowns.UpdateLastCallTime(unit);
        spawner.SpawnFromDoorAndPay(unit);
        HasHired = true;
        Log.Info($"hired {unit}");
        Events.Instance.RaiseUnitHired(unit);
        UnitHired(unit);

        return true;
    }

    /// <summary>Pays for an item from the roof rack, or a unit with a parachute, and drops it at this place.</summary>
    /// <returns>false if it can't be bought</returns>
    public bool BuyAndDrop(CreatureType unit, Vector3 position)
    {
        if (!CanBuy(unit))
            return false;

        cooldowns.UpdateLastCallTime(unit);
        spawner.SpawnActionForWater(unit, position);
        HasHired |= UnitsManager.IsCollectableHumanPerson(unit);
        Events.Instance.RaiseActionHired(unit);
        UnitHired(unit);

        return true;
    }

    /// <summary>Makes the gunner throw a grenade at this place. She deducts the price herself.</summary>
    /// <returns>false if it can't be bought</returns>
    public bool ThrowGrenade(Vector3 position)
    {
        int price = WeeklyEventManager.Instance.Config.Rage.GrenadeCost;
        if (spawner.WaterManager.Rage.Resource < price || !cooldowns.IsCooldownOver(XRayManager.Grenade))
            return false;

        XRayManager.Instance.ActivateSpecial(XRayManager.SpecialsType.Grenade, position);
        cooldowns.UpdateLastCallTime(XRayManager.Grenade);

        // The gunner has noted the target, so another special can be requested before she throws.
        XRayManager.Instance.DeactivateSpecial();
        return true;
    }
}
