namespace Skelmoor.Debugging;

/// <summary>
/// How a thinking player hires: people stand firm in company, so he saves up and sends a group. Only if an enemy comes too near to the
/// bus does he hire at once.
/// </summary>
sealed partial class CardPlayer
{
    const int WaterForGroup = 90, FewestGuards = 5;

    /// <summary>An enemy left of this is too near to the bus.</summary>
    const float NearBusX = -40;

    /// <summary>An enemy left of this is too near if there are few people on the road.</summary>
    const float OnTheWayX = 40;

    const double SecondsUntilRested = 90;

    bool isSendingGroup;

    CreatureType? ChooseForGroup()
    {
        var affordable = people.Where(desk.CanBuy).ToList();
        // a deck of few cards may cost less than a group
        int priceOfGroup = Math.Min(WaterForGroup, people.Sum(PriceOf));
        if (Resources.Water.Resource >= priceOfGroup)
            isSendingGroup = true;
        else if (affordable.Count == 0)
            isSendingGroup = false;
        return affordable.Count > 0 && (isSendingGroup || CantWait) ? affordable.MaxBy(WorthNow) : null;
    }

    bool CantWait => enemies.Exists(it => it.XZ.X < (friends.Count < FewestGuards ? OnTheWayX : NearBusX));

    /// <summary>Returns how much the player wants this person now, by time since the last hire, price, and harm to these enemies.</summary>
    double WorthNow(CreatureType person)
    {
        const double weightOfHurt = 1.2, waterOfStrongest = 100;
        double secondsSinceHire = (battle.Tick - lastHireTicks.GetValueOrDefault(person, -battle.Tick)) * Clock.StepLength;
        double rest = Math.Min(1, secondsSinceHire / SecondsUntilRested);
        double strength = PriceOf(person) / waterOfStrongest;
        double hurt = ShareThatHurts(UnitsManager.IsShooter(person) ? DamageType.Range : DamageType.Melee);
        return rest + strength + weightOfHurt * hurt;
    }

    /// <summary>Returns which part of this kind of damage the enemies in sight don't resist, from 0 to 1.</summary>
    double ShareThatHurts(DamageType kind)
    {
        double all = 0, hurt = 0;
        foreach (var creature in enemies.Select(static it => it.Creature).OfType<CreatureInstance>())
        {
            all += creature.HealthPoints.Current;
            hurt += creature.HealthPoints.Current * (1 - creature.DamageResist.GetResist(kind));
        }
        return all == 0 ? 1 : hurt / all;
    }

    int PriceOf(CreatureType person) => desk.GetCost(person).Amount;
}
