namespace Skelmoor;

/// <summary>
/// Whom a road wanted that the player didn't bring, or what he could have done with those he had. "./workbench balance" holds what it says
/// about hands and guns against fights.
/// </summary>
public static class RoadWish
{
    /// <summary>Each names a text of the defeat.</summary>
    public enum Wish { None, Hands, MoreGuns, Company, Guns, NoFire, RoofRack }

    /// <summary>Of their time on the road, for people who go together.</summary>
    const double MostFear = 0.2;

    const int FewestGuns = 2;

    /// <summary>Of the health on the road: so little armour or hide needs nobody else.</summary>
    const double LeastThatCounts = 0.2;

    /// <summary>
    /// Where many wear armour no larger share of the people should shoot than that of the enemies whom bullets hurt, and so with hides and
    /// hands. The workbench's players choose whom to bring by it, too.
    /// </summary>
    /// <returns>what too few of them deal: blows or bullets; none if the deck will do</returns>
    public static DamageType? FindMissing(MissionInfo mission, IEnumerable<CreatureType> deck)
    {
        double armour = MeasureArmour(mission);
        if (Math.Abs(armour) < LeastThatCounts)
            return null;
        bool[] shoots = [.. deck.Where(UnitsManager.IsCollectableHumanPerson).Select(UnitsManager.IsShooter)];
        int guns = shoots.Count(static it => it), hands = shoots.Length - guns;
        if (armour > 0)
            return guns > shoots.Length * (1 - armour) ? DamageType.Melee : null;
        // somebody has to break the barricade
        return hands > Math.Max(1, shoots.Length * (1 + armour)) ? DamageType.Range : null;
    }

    /// <summary>From 1, where bullets hurt nobody, to -1, where blows hurt nobody.</summary>
    static double MeasureArmour(MissionInfo mission)
    {
        var crowd = RoadCrowd.Of(mission);
        return crowd.ShareOf(Peril.Armour) - crowd.ShareOf(Peril.Hide);
    }

    /// <param name="afraidShare">of their time on the road that the player's people had no heart</param>
    public static Wish Find(MissionInfo mission, IReadOnlyCollection<CreatureType> deck, double afraidShare)
    {
        var missing = FindMissing(mission, deck);
        if (missing != null)
            return missing == DamageType.Melee ? Wish.Hands : Wish.MoreGuns;
        if (afraidShare > MostFear)
            return Wish.Company;
        if (MeasureArmour(mission) < LeastThatCounts && deck.Where(UnitsManager.IsCollectableHumanPerson).Count(UnitsManager.IsShooter) < FewestGuns)
            return Wish.Guns;
        if (mission.WeatherType == MissionInfo.WeatherTypes.Rain && deck.Any(SetsFire))
            return Wish.NoFire;
        return deck.All(UnitsManager.IsCollectableHumanPerson) ? Wish.RoofRack : Wish.None;
    }

    static bool SetsFire(CreatureType card)
    {
        var creature = UnitsManager.Instance.GetCreature(card)!;
        return creature.Nature.HasFireBullets || creature.Weapon?.Type == Weapon.WeaponType.Flamethrower
            || creature.Nature.Card.Stats.Contains(BattleItemUpgradeManager.UpgradeType.FireDamage);
    }
}
