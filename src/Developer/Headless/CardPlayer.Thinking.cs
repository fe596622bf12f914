namespace Skelmoor.Debugging;

/// <summary>
/// How a thinking player hires: he saves up and sends a group, because people panic less in company. He only hires immediately if an enemy
/// gets too close to the bus.
/// </summary>
sealed partial class CardPlayer
{
    const int WaterForGroup = 90, MinGuards = 5;

    /// <summary>Enemies left of this are too close to the bus.</summary>
    const float NearBusX = -40;

    /// <summary>Enemies left of this are too close if there are few people on the road.</summary>
    const float ApproachingX = 40;

    const double RecoverySeconds = 90;

    bool isSendingGroup;

    CreatureType? ChooseForGroup()
    {
        var affordable = people.Where(desk.CanBuy).ToList();
        // a small deck may cost less than a group
        int priceOfGroup = Math.Min(WaterForGroup, people.Sum(GetPrice));
        if (Resources.Water.Resource >= priceOfGroup)
            isSendingGroup = true;
        else if (affordable.Count == 0)
            isSendingGroup = false;
        return affordable.Count > 0 && (isSendingGroup || IsUrgent) ? affordable.MaxBy(GetPriority) : null;
    }

    bool IsUrgent => enemies.Exists(it => it.XZ.X < (friends.Count < MinGuards ? ApproachingX : NearBusX));

    /// <summary>
    /// Returns how much the player wants this person now. It is higher for people who are expensive, were last hired long ago, or do a
    /// kind of damage that these enemies hardly resist.
    /// </summary>
    double GetPriority(CreatureType person)
    {
        const double weightOfHurt = 1.2, waterOfStrongest = 100;
        double secondsSinceHire = (battle.Tick - lastHireTicks.GetValueOrDefault(person, -battle.Tick)) * Clock.StepLength;
        double rest = Math.Min(1, secondsSinceHire / RecoverySeconds);
        double strength = GetPrice(person) / waterOfStrongest;
        double hurt = GetEffectiveShare(UnitsManager.IsShooter(person) ? DamageType.Range : DamageType.Melee);
        return rest + strength + weightOfHurt * hurt;
    }

    /// <summary>Returns the share of this kind of damage that the visible enemies don't resist, from 0 to 1.</summary>
    double GetEffectiveShare(DamageType kind)
    {
        double all = 0, hurt = 0;
        foreach (var creature in enemies.Select(static it => it.Creature).OfType<CreatureInstance>())
        {
            all += creature.HealthPoints.Current;
            hurt += creature.HealthPoints.Current * (1 - creature.DamageResist.GetResist(kind));
        }
        return all == 0 ? 1 : hurt / all;
    }

    int GetPrice(CreatureType person) => desk.GetCost(person).Amount;
}
