namespace Skelmoor.Debugging;

/// <summary>
/// Hires with a plan: people stand firm in company, so the player saves up and sends a group. Whoever is ready goes at once if an enemy
/// comes too near to the bus, or if too few are out to meet those who come.
/// </summary>
sealed partial class CardPlayer
{
    const int WaterForGroup = 90, FewestGuards = 5;

    /// <summary>An enemy left of the first is too near to the bus, and one left of the second wants to be met.</summary>
    const float NearBusX = -40, OnTheWayX = 40;

    const double SecondsUntilRested = 90;

    bool isSendingGroup;

    CreatureType? ChooseForGroup()
    {
        var affordable = people.Where(desk.CanBuy).ToList();
        // few cards cost less together
        if (Resources.Water.Resource >= Math.Min(WaterForGroup, people.Sum(PriceOf)))
            isSendingGroup = true;
        else if (affordable.Count == 0)
            isSendingGroup = false;
        return affordable.Count > 0 && (isSendingGroup || CantWait) ? affordable.MaxBy(WorthNow) : null;
    }

    bool CantWait => enemies.Exists(it => it.XZ.X < (friends.Count < FewestGuards ? OnTheWayX : NearBusX));

    /// <summary>Those who have rested long and those who are strong come first, and of two alike whoever hurts the enemies more.</summary>
    double WorthNow(CreatureType person)
    {
        const double weightOfHurt = 1.2, waterOfStrongest = 100;
        double secondsSinceHire = (battle.Tick - lastHireTicks.GetValueOrDefault(person, -battle.Tick)) * Clock.StepLength;
        return Math.Min(1, secondsSinceHire / SecondsUntilRested) + PriceOf(person) / waterOfStrongest
            + weightOfHurt * ShareThatHurts(UnitsManager.IsShooter(person) ? DamageType.Range : DamageType.Melee);
    }

    /// <summary>Of all damage of a kind that would be dealt to the enemies in sight.</summary>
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
