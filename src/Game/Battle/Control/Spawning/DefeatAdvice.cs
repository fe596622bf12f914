namespace Skelmoor;

/// <summary>
/// Chooses the advice after a defeat: whom the player should bring, or how to use his people. "./workbench balance" compares the advice
/// about melee fighters and shooters with fights.
/// </summary>
public static class DefeatAdvice
{
    /// <summary>The advice after a defeat. Each has a text. Hands are melee fighters, and guns are shooters.</summary>
    public enum Advice { None, Hands, MoreGuns, Company, Guns, SecondGun, NoFire, RoofRack }

    /// <summary>Normal maximum share of the time with only one person on the road, even in a lost fight.</summary>
    const double MaxAloneShare = 0.2;

    /// <summary>The same share if the player sends people one by one. Then hardly any other deck would help.</summary>
    const double OneByOneShare = 0.5;

    const int MinShooters = 2, MinFireproof = 2, MinForCompany = 2;

    /// <summary>People more than this many levels behind the deck are no help.</summary>
    public const int MaxLevelsBehind = 5;

    /// <summary>Share of enemies, by health, that must resist bullets or blows before the advice asks for other people.</summary>
    const double MinResistantShare = 0.2;

    /// <summary>Whether the player can follow the advice by changing his deck.</summary>
    public static bool IsAboutDeck(Advice advice) => advice is not (Advice.None or Advice.Company);

    /// <summary>
    /// Determines whether the deck lacks melee fighters or shooters. The share of shooters should be no larger than the share of
    /// enemies that bullets hurt, and likewise for melee fighters. The workbench's players also choose their decks by this.
    /// </summary>
    /// <returns>the missing type of damage; null if the deck is good enough</returns>
    public static DamageType? FindMissingDamage(MissionInfo mission, IEnumerable<CreatureType> deck)
    {
        double armourMinusHide = GetArmourMinusHide(mission);
        if (Math.Abs(armourMinusHide) < MinResistantShare)
            return null;

        var people = deck.Where(IsPerson).ToList();
        int shooterCount = people.Count(UnitsManager.IsShooter);
        if (armourMinusHide > 0)
        {
            double maxShooters = people.Count * (1 - armourMinusHide);
            return shooterCount > maxShooters ? DamageType.Melee : null;
        }

        // At least one, because somebody has to destroy the barricade.
        double maxMeleeFighters = Math.Max(1, people.Count * (1 + armourMinusHide));
        return people.Count - shooterCount > maxMeleeFighters ? DamageType.Range : null;
    }

    /// <summary>Returns the enemies' protection: from 1, where bullets hurt nobody, to -1, where blows hurt nobody.</summary>
    static double GetArmourMinusHide(MissionInfo mission)
    {
        var enemies = MissionEnemies.From(mission);
        return enemies.GetShare(Peril.Armour) - enemies.GetShare(Peril.Hide);
    }

    /// <summary>Whether bullets hurt enough of the crowd to make shooters worthwhile.</summary>
    public static bool AreBulletsEffective(MissionInfo mission) => GetArmourMinusHide(mission) < MinResistantShare;

    /// <summary>Whether blows hurt enough of the crowd, including those of barrels, which strike as they land.</summary>
    public static bool AreBlowsEffective(MissionInfo mission) => GetArmourMinusHide(mission) > -MinResistantShare;

    /// <summary>Whether hardly anybody in this deck can walk through fire.</summary>
    public static bool IsFireDangerous(IEnumerable<CreatureType> deck) => deck.Count(WalksThroughFire) < MinFireproof;

    /// <summary>Returns the advice for a beaten player. It asks only for cards that he can bring at once.</summary>
    /// <param name="alternatives">what the player could bring instead</param>
    /// <param name="aloneShare">share of his time with people on the road in which there was only one</param>
    /// <param name="getLevel">returns the level of a card</param>
    public static Advice Choose(
        MissionInfo mission, IReadOnlyCollection<CreatureType> deck, IReadOnlyCollection<CreatureType> alternatives, double aloneShare,
        Func<CreatureType, int> getLevel)
    {
        int shooterCount = deck.Count(IsShootingPerson);
        bool canAddGun = shooterCount < MinShooters && AreBulletsEffective(mission) && HasTrainedShooter(alternatives, deck, getLevel);
        // Without a second gun, enemies that blows hardly hurt also beat a group.
        bool needsGun = canAddGun && MissionEnemies.From(mission).GetShare(Peril.Hide) >= MinResistantShare;
        bool canSendTogether = !needsGun && deck.Count(IsPerson) >= MinForCompany;
        if (aloneShare > OneByOneShare && canSendTogether)
            return Advice.Company;

        var missingDamage = FindMissingDamage(mission, deck);
        if (missingDamage == DamageType.Melee && alternatives.Any(it => IsPerson(it) && !UnitsManager.IsShooter(it)))
            return Advice.Hands;
        if (missingDamage == DamageType.Range && alternatives.Any(IsShootingPerson))
            return Advice.MoreGuns;
        if (aloneShare > MaxAloneShare && canSendTogether)
            return Advice.Company;

        if (canAddGun)
            return shooterCount == 0 ? Advice.Guns : Advice.SecondGun;

        bool canReplaceCard = deck.Count == UnitsManager.MaxUnitsForBattle && alternatives.Count > 0;
        if (mission.WeatherType == MissionInfo.WeatherTypes.Rain && canReplaceCard && deck.Any(NeedsDryWeather))
            return Advice.NoFire;

        bool canBringItem = deck.All(IsPerson) && !alternatives.All(IsPerson);
        return canBringItem && AreBlowsEffective(mission) ? Advice.RoofRack : Advice.None;
    }

    /// <summary>
    /// Whether one of the others is a shooter of at least the level of the deck's weakest person. With a shooter of a lower level, the deck
    /// would win less often than before.
    /// </summary>
    static bool HasTrainedShooter(
        IEnumerable<CreatureType> alternatives, IEnumerable<CreatureType> deck, Func<CreatureType, int> getLevel)
    {
        int minLevel = deck.Where(IsPerson).Select(getLevel).DefaultIfEmpty().Min();
        return alternatives.Any(it => IsShootingPerson(it) && getLevel(it) >= minLevel);
    }

    /// <summary>
    /// Returns the units and items that the player could bring instead: he owns them or can buy them now, and their level isn't too low.
    /// </summary>
    public static CreatureType[] FindAlternatives(IReadOnlyCollection<CreatureType> deck)
    {
        double level = deck.Select(UnitsManager.GetPersonOrItemLevel).DefaultIfEmpty().Average();
        var units = UnitsManager.Instance;
        var others = units.HumanUnits.Select(it => it.UnitId).Except(deck);
        return [.. others
            .Where(it => UnitsManager.GetPersonOrItemLevel(it) >= level - MaxLevelsBehind)
            .Where(it => units.IsUnitOwned(it) || units.CanBuyUnitForInGameCurrencyNow(it))];
    }

    static bool WalksThroughFire(CreatureType card) =>
        IsPerson(card) && UnitsManager.GetTemplate(card).DamageResistConfig.GetResist(DamageType.Fire) >= 1;

    static bool IsPerson(CreatureType card) => UnitsManager.IsCollectableHumanPerson(card);

    static bool IsShootingPerson(CreatureType card) => IsPerson(card) && UnitsManager.IsShooter(card);

    /// <summary>
    /// Whether the card does damage by fire alone. Bullets and explosions that also burn do most of their damage in the rain, too.
    /// </summary>
    static bool NeedsDryWeather(CreatureType card)
    {
        var creature = UnitsManager.GetTemplate(card);
        var stats = creature.Traits.Card.Stats;
        bool burns = stats.Contains(BattleItemUpgradeManager.UpgradeType.FireDamage);
        bool explodes = stats.Contains(BattleItemUpgradeManager.UpgradeType.Explosive);
        return creature.Weapon?.Type == Weapon.WeaponType.Flamethrower || burns && !explodes;
    }
}
