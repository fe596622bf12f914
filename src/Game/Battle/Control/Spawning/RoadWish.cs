namespace Skelmoor;

/// <summary>
/// Whom a road wanted that the player didn't bring, or what he could have done with those he had. "./workbench balance" holds what it says
/// about hands and guns against fights.
/// </summary>
public static class RoadWish
{
    /// <summary>Each names a text of the defeat.</summary>
    public enum Wish { None, Hands, MoreGuns, Company, Guns, SecondGun, NoFire, RoofRack }

    /// <summary>
    /// Of the time that people were on the road: for so much of it there is only one, even in a lost fight, if they go together; and for so
    /// much if each waits for the end of the last. Then no other deck would help.
    /// </summary>
    const double MostAlone = 0.2, OneByOne = 0.5;

    const int FewestGuns = 2, FewestFireproof = 2;

    /// <summary>People so far behind the deck are no help, whatever they carry.</summary>
    public const int MostLevelsBehind = 5;

    /// <summary>Of the health on the road: so little armour or hide needs nobody else.</summary>
    const double LeastThatCounts = 0.2;

    /// <summary>It is followed in the team's window.</summary>
    public static bool IsAboutDeck(Wish wish) => wish is not (Wish.None or Wish.Company);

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
        bool[] shoots = [.. deck.Where(IsPerson).Select(UnitsManager.IsShooter)];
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

    /// <summary>Enough of the crowd feel them that guns are worth their seats.</summary>
    public static bool DoBulletsHurt(MissionInfo mission) => MeasureArmour(mission) < LeastThatCounts;

    /// <summary>And so with hands, and with barrels, which strike as they land.</summary>
    public static bool DoBlowsHurt(MissionInfo mission) => MeasureArmour(mission) > -LeastThatCounts;

    /// <summary>Hardly anybody walks through it.</summary>
    public static bool DoesFireHurt(IEnumerable<CreatureType> deck) => deck.Count(WalksThroughFire) < FewestFireproof;

    /// <summary>Nobody is asked for who can't come, and nothing stays at home that has no substitute.</summary>
    /// <param name="others">what the player could bring instead</param>
    /// <param name="aloneShare">of the time that he had people on the road: how much of it there was only one</param>
    public static Wish Find(
        MissionInfo mission, IReadOnlyCollection<CreatureType> deck, IReadOnlyCollection<CreatureType> others, double aloneShare)
    {
        if (aloneShare > OneByOne)
            return Wish.Company;
        var missing = FindMissing(mission, deck);
        if (missing == DamageType.Melee && others.Any(static it => IsPerson(it) && !UnitsManager.IsShooter(it)))
            return Wish.Hands;
        bool canBringGun = others.Any(IsGun);
        if (missing == DamageType.Range && canBringGun)
            return Wish.MoreGuns;
        if (aloneShare > MostAlone)
            return Wish.Company;
        int guns = deck.Count(IsGun);
        if (canBringGun && guns < FewestGuns && DoBulletsHurt(mission))
            return guns == 0 ? Wish.Guns : Wish.SecondGun;
        bool canLeaveAtHome = deck.Count == UnitsManager.MaxUnitsForBattle && others.Count > 0;
        if (mission.WeatherType == MissionInfo.WeatherTypes.Rain && canLeaveAtHome && deck.Any(SetsFire))
            return Wish.NoFire;
        return deck.All(IsPerson) && !others.All(IsPerson) && DoBlowsHurt(mission) ? Wish.RoofRack : Wish.None;
    }

    /// <summary>What the player has or could buy at once, and isn't in his deck.</summary>
    public static CreatureType[] FindOthers(IReadOnlyCollection<CreatureType> deck)
    {
        double level = deck.Select(UnitsManager.GetPersonOrItemLevel).DefaultIfEmpty().Average();
        var units = UnitsManager.Instance;
        return [.. units.HumanUnits.Select(static it => it.UnitId).Except(deck)
            .Where(it => UnitsManager.GetPersonOrItemLevel(it) >= level - MostLevelsBehind)
            .Where(it => units.IsUnitOwned(it) || units.CanBuyUnitForInGameCurrencyNow(it))];
    }

    static bool WalksThroughFire(CreatureType card) =>
        IsPerson(card) && UnitsManager.Instance.GetCreature(card)!.DamageResistConfig.GetResist(DamageType.Fire) >= 1;

    static bool IsPerson(CreatureType card) => UnitsManager.IsCollectableHumanPerson(card);

    static bool IsGun(CreatureType card) => IsPerson(card) && UnitsManager.IsShooter(card);

    static bool SetsFire(CreatureType card)
    {
        var creature = UnitsManager.Instance.GetCreature(card)!;
        return creature.Nature.HasFireBullets || creature.Weapon?.Type == Weapon.WeaponType.Flamethrower
            || creature.Nature.Card.Stats.Contains(BattleItemUpgradeManager.UpgradeType.FireDamage);
    }
}
