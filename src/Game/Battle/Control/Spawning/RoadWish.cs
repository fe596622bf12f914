namespace Skelmoor;

/// <summary>
/// Whom a road wanted that the player didn't bring, or what he could have done with those he had. "./workbench balance" holds what it says
/// about hands and guns against fights.
/// </summary>
public static class RoadWish
{
    /// <summary>Each names a text of the defeat.</summary>
    public enum Wish { None, Hands, MoreGuns, Company, Guns, NoFire, RoofRack }

    /// <summary>Of the health on the road: where so much wears armour, guns lose, and hands where so much has a hide.</summary>
    const double MostArmour = 0.25, MostHide = 0.5;

    /// <summary>Of their time on the road, for people who go together.</summary>
    const double MostFear = 0.2;

    const int FewestGuns = 2;

    public static bool WantsHands(MissionInfo mission) => RoadCrowd.Of(mission).ShareOf(Peril.Armour) >= MostArmour;

    static bool WantsManyGuns(MissionInfo mission) => RoadCrowd.Of(mission).ShareOf(Peril.Hide) >= MostHide;

    /// <param name="afraidShare">of their time on the road that the player's people had no heart</param>
    public static Wish Find(MissionInfo mission, IReadOnlyCollection<CreatureType> deck, double afraidShare)
    {
        CreatureTemplate[] people = [.. deck.Where(UnitsManager.IsCollectableHumanPerson).Select(static it => UnitsManager.Instance.GetCreature(it)!)];
        int guns = people.Count(static it => it.IsRanged);
        bool wantsHands = WantsHands(mission);
        if (wantsHands && guns > people.Length - guns)
            return Wish.Hands;
        if (WantsManyGuns(mission) && guns <= people.Length - guns)
            return Wish.MoreGuns;
        if (afraidShare > MostFear)
            return Wish.Company;
        if (!wantsHands && guns < FewestGuns)
            return Wish.Guns;
        if (mission.WeatherType == MissionInfo.WeatherTypes.Rain && deck.Any(SetsFire))
            return Wish.NoFire;
        return people.Length == deck.Count ? Wish.RoofRack : Wish.None;
    }

    static bool SetsFire(CreatureType card)
    {
        var creature = UnitsManager.Instance.GetCreature(card)!;
        return creature.Nature.HasFireBullets || creature.Weapon?.Type == Weapon.WeaponType.Flamethrower
            || creature.Nature.Card.Stats.Contains(BattleItemUpgradeManager.UpgradeType.FireDamage);
    }
}
