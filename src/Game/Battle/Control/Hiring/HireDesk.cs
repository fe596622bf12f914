namespace Skelmoor;

/// <summary>What happens when the player calls somebody off the bus or throws something from its roof, whoever shows him the cards.</summary>
public sealed class HireDesk(TeamContent team, CooldownManager cooldowns)
{
    readonly HumanSpawner spawner = (HumanSpawner)team.Spawner;

    /// <summary>After somebody was called, or something thrown.</summary>
    public event Action<CreatureType> UnitHired = delegate { };

    public CreatureCost GetCost(CreatureType unit) => team.CostManager.GetCost(unit);

    /// <summary>There is enough water or rage, and his rest is over.</summary>
    public bool CanBuy(CreatureType unit) => team.WaterManager!.CanSpendResources(GetCost(unit)) && cooldowns.IsCooldownOver(unit);

    /// <summary>He is paid now, and gets off when the door opens.</summary>
    /// <returns>false if he can't be had</returns>
    public bool Hire(CreatureType unit)
    {
        if (!CanBuy(unit))
            return false;
        // His rest begins before he is paid: whoever hears of the price sees a card that rests.
        cooldowns.UpdateLastCallTime(unit);
        spawner.SpawnFromDoorAndPay(unit);
        Log.Line($"hired {unit}");
        Events.Instance.RaiseUnitHired(unit);
        UnitHired(unit);
        return true;
    }

    /// <summary>Something from the roof rack, or somebody with a parachute, lands there.</summary>
    /// <returns>false if it can't be had</returns>
    public bool Drop(CreatureType unit, Vector3 place)
    {
        if (!CanBuy(unit))
            return false;
        cooldowns.UpdateLastCallTime(unit);
        spawner.SpawnActionForWater(unit, place);
        Events.Instance.RaiseActionHired(unit);
        UnitHired(unit);
        return true;
    }

    /// <summary>The gunner takes its price herself.</summary>
    /// <returns>false if it can't be had</returns>
    public bool ThrowGrenade(Vector3 place)
    {
        if (team.WaterManager!.Rage.Resource < WeeklyEventManager.Instance.Config.Rage.GrenadeCost || !cooldowns.IsCooldownOver(XRayManager.Grenade))
            return false;
        XRayManager.Instance.ActivateSpecial(XRayManager.SpecialsType.Grenade, place);
        cooldowns.UpdateLastCallTime(XRayManager.Grenade);
        XRayManager.Instance.DeactivateSpecial();
        return true;
    }
}
