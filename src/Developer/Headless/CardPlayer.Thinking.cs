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
        int groupPrice = Math.Min(WaterForGroup, people.Sum(GetPrice));
        if (Resources.Water.Resource >= groupPrice)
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
        const double damageWeight = 1.2, maxPrice = 100;
        double secondsSinceHire = (battle.Tick - lastHireTicks.GetValueOrDefault(person, -battle.Tick)) * Clock.StepLength;
        double recovery = Math.Min(1, secondsSinceHire / RecoverySeconds);
        double strength = GetPrice(person) / maxPrice;
        double effectiveShare = GetEffectiveShare(UnitsManager.IsShooter(person) ? DamageType.Range : DamageType.Melee);
        return recovery + strength + damageWeight * effectiveShare;
    }

    /// <summary>Returns the share of this kind of damage that the visible enemies don't resist, from 0 to 1.</summary>
    double GetEffectiveShare(DamageType kind)
    {
        double totalHealth = 0, vulnerableHealth = 0;
        foreach (var creature in enemies.Select(static it => it.Creature).OfType<CreatureInstance>())
        {
            totalHealth += creature.HealthPoints.Current;
            vulnerableHealth += creature.HealthPoints.Current * (1 - creature.DamageResist.GetResist(kind));
        }
        return totalHealth == 0 ? 1 : vulnerableHealth / totalHealth;
    }

    int GetPrice(CreatureType person) => desk.GetCost(person).Amount;
}
