namespace Skelmoor.Debugging;

/// <summary>
/// How a thinking player hires: he saves up and sends a group, because people panic less in company. He only hires immediately if an enemy
/// gets too close to the bus.
/// </summary>
sealed partial class CardPlayer
{
    /// <summary>The water that the player saves up before he sends a group.</summary>
    const int WaterForGroup = 90;

    /// <summary>With fewer people on the road, enemies count as too close at <see cref="ApproachingX"/>.</summary>
    const int MinGuards = 5;

    /// <summary>Enemies left of this are too close to the bus.</summary>
    const float NearBusX = -40;

    /// <summary>Enemies left of this are too close if there are few people on the road.</summary>
    const float ApproachingX = 40;

    /// <summary>The seconds after which somebody is wanted again as much as before he was hired.</summary>
    const double RecoverySeconds = 90;

    bool isSendingGroup;

    CreatureType? ChooseForGroup()
    {
        var affordablePeople = people.Where(desk.CanBuy).ToList();
        // a small deck may cost less than a group
        int groupPrice = Math.Min(WaterForGroup, people.Sum(GetPrice));
        if (Resources.Water.Resource >= groupPrice)
            isSendingGroup = true;
        else if (affordablePeople.Count == 0)
            isSendingGroup = false;

        bool isHiring = isSendingGroup || IsUrgent;
        return isHiring && affordablePeople.Count > 0 ? affordablePeople.MaxBy(GetPriority) : null;
    }

    /// <summary>Whether an enemy is too close to the bus to save up any longer.</summary>
    bool IsUrgent
    {
        get
        {
            float border = friends.Count < MinGuards ? ApproachingX : NearBusX;
            return enemies.Exists(it => it.XZ.X < border);
        }
    }

    /// <summary>
    /// Returns how much the player wants this person now. It is higher for people who are expensive, were last hired long ago, or do a
    /// kind of damage that these enemies hardly resist.
    /// </summary>
    double GetPriority(CreatureType person)
    {
        const double damageWeight = 1.2, maxPrice = 100;

        // people who were never hired count as waiting for twice the time of the battle
        int lastHireTick = lastHireTicks.GetValueOrDefault(person, -battle.Tick);
        double secondsSinceHire = (battle.Tick - lastHireTick) * Clock.StepLength;
        double recovery = Math.Min(1, secondsSinceHire / RecoverySeconds);
        double strength = GetPrice(person) / maxPrice;
        double effectiveShare = GetEffectiveShare(UnitsManager.IsShooter(person) ? DamageType.Range : DamageType.Melee);
        return recovery + strength + damageWeight * effectiveShare;
    }

    /// <summary>Returns the share of this kind of damage that the visible enemies don't resist, from 0 to 1.</summary>
    double GetEffectiveShare(DamageType kind)
    {
        double totalHealth = 0, vulnerableHealth = 0;
        foreach (var creature in enemies.Select(it => it.Creature).OfType<CreatureInstance>())
        {
            totalHealth += creature.HealthPoints.Current;
            vulnerableHealth += creature.HealthPoints.Current * (1 - creature.DamageResist.GetResist(kind));
        }

        return totalHealth == 0 ? 1 : vulnerableHealth / totalHealth;
    }

    int GetPrice(CreatureType person) => desk.GetCost(person).Amount;
}
