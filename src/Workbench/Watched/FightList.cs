using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <param name="Prepare">sets up the fight; must be called between two scenes</param>
sealed record PlannedFight(string Name, Action Prepare);

/// <summary>
/// All kinds of fights: each mission, the events and the arena. The first missions, and those with a cutscene, are listed twice: with and
/// without the driver's lessons. Decks, skins, levels and powers are random for each fight.
/// </summary>
sealed class FightList(Dice dice)
{
    const int FightsPerEvent = 5, ArenaFights = 10;

    /// <summary>The number of missions, from the first, in which the driver may explain something new.</summary>
    const int MissionsWithLessons = 24;

    /// <summary>How many buffs of each type the player has in a fight.</summary>
    const int BuffsPerType = 2;

    const int MaxItemsInDeck = 3, DefendersInArena = 6;

    static readonly CreatureType[] people = [.. UnitsManager.Instance.CollectableHumanPeople.Select(it => it.UnitId)];
    static readonly CreatureType[] items = [.. UnitsManager.Instance.HumanItems.Select(it => it.UnitId)];

    /// <summary>The missions with lessons, a cutscene, or the last boss.</summary>
    static IEnumerable<MissionInfo> FirstTimeMissions => GameContent.Missions.Take(MissionsWithLessons)
        .Union(GameContent.Missions.Where(it => !it.Cutscene.Empty || it.IsCephalopodaMission));

    /// <summary>Returns the names of the missions with all that a player only sees the first time.</summary>
    public static IEnumerable<string> GetNamesForFirstTime() => FirstTimeMissions.Select(GetNameForFirstTime);

    static string GetNameForFirstTime(MissionInfo mission) => $"mission {mission.Id} for the first time";

    /// <summary>Wins all missions, and gives the player all units and skins.</summary>
    public static void UnlockAll()
    {
        foreach (var mission in Shortcuts.MissionsNotWon.ToList())
        {
            Shortcuts.Win(mission, MissionsStorage.MaxStars);
            while (StarsManager.Instance.NextToClaim(StarsManager.Instance.Stars ?? 0) is { } gift)
                StarsManager.Instance.ClaimProgress(gift.ConfigIndex, animate: false);
        }

        foreach (var unit in UnitsManager.Instance.HumanUnits)
        {
            UnitsManager.Instance.SetUnitOwned(unit.UnitId);
            foreach (int skin in UnitSkinsManager.GetAvailableSkins(unit.UnitId))
                UnitSkinsManager.Instance.SetOwnedSkin(new SkinnedCreature(unit.UnitId, skin));
        }
    }

    public IReadOnlyList<PlannedFight> GetShuffled()
    {
        var missions = GameContent.Missions;
        var events = Enum.GetValues<GameController.Mode>().Where(GameController.IsWeeklyEventMode);
        PlannedFight[] all =
        [
            .. missions.Select(it => new PlannedFight($"mission {it.Id}", () => PrepareMission(it, isNew: false))),
            .. FirstTimeMissions.Select(it => new PlannedFight(GetNameForFirstTime(it), () => PrepareMission(it, isNew: true))),
            .. events.SelectMany(mode => Enumerable.Repeat(new PlannedFight($"event {mode}", () => PrepareEvent(mode)), FightsPerEvent)),
            .. Enumerable.Repeat(new PlannedFight("arena", PrepareArena), ArenaFights),
        ];
        return [.. all.OrderBy(_ => dice.Next(0, int.MaxValue))];
    }

    void PrepareMission(MissionInfo mission, bool isNew)
    {
        var settings = GameController.Settings;
        settings.SetCampaign(mission);
        settings.SkipsTutorials = !isNew;
        SetManager.Instance.ActiveSet = mission.SetId;

        if (isNew)
            TutorialStorage.Instance = new TutorialStorage();

        Equip(MissionPlan.ForMission(mission).Level + dice.Next(-2, 6));
    }

    void PrepareEvent(GameController.Mode mode)
    {
        var deck = Equip(dice.Next(0, MissionPlan.MaxLevel + 1));
        GameController.Settings.SetWeeklyEvent(mode);
        // the player's own deck, but set here, so that the result isn't recorded
        GameController.Settings.Deck = deck;
    }

    void PrepareArena()
    {
        var rivals = Enumerable.Range(1, dice.Next(1, 4)).Select(GetRandomRival).ToList();
        var own = GetRandomDefence();
        var series = rivals.Count == 1
            ? new PVPBattleSettings(PVPBattleSettings.BattleMode.User, own, rivals, instaPromoteWins: -1, currentLeague: 1)
            : new PVPBattleSettings(PVPBattleSettings.BattleMode.Room, own, rivals, instaPromoteWins: 2, currentLeague: dice.Next(1, 6));
        GameController.Settings.SetPVP(series, isTestBattle: true);
    }

    PVPEnemy GetRandomRival(int number) => new(
        $"rival{number}", $"Rival {number}", GetRandomDefence(), PaintManager.Default, [], AlreadyDefeated: dice.Chance(0.3f));

    /// <summary>Gives the player a random deck with random skins and powers, and a bus and cards of this level. Returns the deck.</summary>
    CreatureType[] Equip(int targetLevel)
    {
        int level = Math.Clamp(targetLevel, 0, MissionPlan.MaxLevel);
        BusManager.Instance.Level = Math.Clamp(level + 1, 1, BusManager.MaxLevel);

        var units = UnitsManager.Instance;
        var deck = GetRandomDeck();
        foreach (var unit in deck.Except(units.UnitsSelectedForBattle).ToArray())
        {
            var unitToReplace = units.UnitsSelectedForBattle.First(it => !deck.Contains(it));
            units.ReplaceUnitSelectedForBattle(unit, unitToReplace);
        }

        foreach (var unit in deck)
        {
            SetLevel(level, unit);
            int skin = dice.Pick(UnitSkinsManager.Instance.GetOwnedSkins(unit));
            UnitSkinsManager.Instance.SetCurrentSkin(new SkinnedCreature(unit, skin));
            SpecialPowerManager.Instance.SetSpecialPowerOpen(unit, dice.Chance(0.7f));
        }

        foreach (var buff in BuffManager.All)
            BuffManager.Instance.AddBuffToStorage(buff, Math.Max(0, BuffsPerType - BuffManager.Instance.GetBuffCount(buff)));

        return deck;
    }

    static void SetLevel(int level, CreatureType unit)
    {
        var upgrades = UnitUpgradeManager.Instance;
        if (upgrades.GetRecord(unit) is not { } record)
            return;

        upgrades.ResetUpgradeState(unit);
        // as if the player had used items worth 2 points in each stat
        for (int i = 0; i < level; i++)
            record.GainNextRank(UnitReservedItems.GetBonus(unit, itemsBonus: 2));
    }

    CreatureType[] GetRandomDeck()
    {
        int itemCount = dice.Next(0, MaxItemsInDeck + 1);
        return [.. PickDifferent(items, itemCount), .. PickDifferent(people, UnitsManager.MaxUnitsForBattle - itemCount)];
    }

    List<ServerUnit> GetRandomDefence()
    {
        CreatureType[] fighters = [.. UnitsManager.Instance.UnitsAvailableForPVP.Select(it => it.UnitId)];
        // two cells for each defender, so that no cell is taken twice
        return [.. PickDifferent(fighters, DefendersInArena).Select((unit, i) => GetRandomDefender(unit, cell: 2 * i + dice.Next(0, 2)))];
    }

    ServerUnit GetRandomDefender(CreatureType unit, int cell)
    {
        int level = dice.Next(0, MissionPlan.MaxLevel + 1);
        return new ServerUnit(unit, cell, dice.Pick(UnitSkinsManager.GetAvailableSkins(unit)))
        {
            UnitLevel = level,
            HealthBonus = 2 * level,
            AttackBonus = 2 * level,
            LuckBonus = level,
            HasSpecialPower = dice.Chance(0.6f),
        };
    }

    CreatureType[] PickDifferent(CreatureType[] from, int count)
    {
        var remaining = from.ToList();
        var units = new CreatureType[count];
        for (int i = 0; i < count; i++)
        {
            units[i] = dice.Pick(remaining);
            remaining.Remove(units[i]);
        }

        return units;
    }
}
