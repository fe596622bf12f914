namespace Skelmoor.Workbench;

/// <summary>
/// Plays the campaign by the game's own rules, but without fighting: loses every tenth battle and wins all others. Opens tiles, pays
/// with fuel, and takes all rewards as soon as they are available.
/// </summary>
sealed class CampaignPlayer
{
    /// <summary>
    /// How long a battle takes, and how many fit into a session. A player has half an hour twice a day, and an hour at first. A third of
    /// the time is usually spent on the map and in the garage.
    /// </summary>
    public const int MinutesPerBattle = 4, BattlesPerSession = 5, BattlesInFirstHour = 15;

    const int MinutesBetweenSessions = 12 * 60 - BattlesPerSession * MinutesPerBattle;

    /// <summary>What the first stories and lessons take, in addition to the battles.</summary>
    const int MinutesForLessons = 10;

    const int BattlesPerDefeat = 10;

    /// <summary>An empty scene. When it starts, the bars show all gains, which flying icons would otherwise add later.</summary>
    sealed class EmptyScene : SceneController;

    readonly MapChores chores;
    readonly DateTime start;

    /// <summary>The player's clock. The campaign begins in the morning, so that its days don't depend on when it is run.</summary>
    DateTime now = DateTime.UtcNow.Date.AddDays(1).AddHours(7);

    public int Battles { get; private set; }
    public int FuelUsed { get; private set; }

    /// <summary>Minutes in which the player had time to play but an empty tank.</summary>
    public int MinutesWithoutFuel { get; private set; }
    public int MinutesWithoutFuelOnFirstDay { get; private set; }

    /// <summary>The day of the campaign, counted from 1.</summary>
    public int Day => (now.Date - start.Date).Days + 1;

    static MissionsStorage Missions => MissionsStorage.Instance;
    static CellCollection Map => TilesStorage.Instance.CellCollection;

    public CampaignPlayer()
    {
        start = now;
        StaminaManager.Instance.Now = () => now;
        StaminaManager.Instance.StaminaChanged += (before, after) => FuelUsed += Math.Max(0, before - after);
        chores = new MapChores(() => now);
        OpenSet(set: 1);
    }

    /// <summary>Drives to a mission and wins it with this many stars.</summary>
    public void Win(MissionInfo mission, int stars)
    {
        if (SetManager.Instance.ActiveSet != mission.SetId)
            OpenSet(mission.SetId);

        OpenPathTo(mission);

        bool losesFirst = Battles % BattlesPerDefeat == BattlesPerDefeat - 1;
        if (losesFirst)
            Fight(mission);

        Fight(mission);
        RecordAndRewardWin(mission, stars);
        ZombiepediaManager.Instance.TimeSurvived = TimeSpan.FromMinutes(MinutesForLessons + Battles * MinutesPerBattle);
        TakeGifts();
        chores.Run();
        // the chores may have earned more gifts
        TakeGifts();
    }

    /// <summary>Records a win and takes its reward. The first win also opens the tiles around the mission.</summary>
    static void RecordAndRewardWin(MissionInfo mission, int stars)
    {
        var data = Missions[mission.Id];
        bool isFirstWin = data.Wins == 0;
        Missions.CalcActualMissionReward(mission.Id).SaveItemIndicesToGiveAfterMission();
        // the luggage of a mission's van is only given once
        Missions.NeedGiveExtraCarReward = mission.ExtraCarInfo.Name is { } car && !data.OpenedCars.Contains(car);
        Missions.AddMissionWin(mission.Id, stars);
        Missions.GiveAllRewardsForCompletedMission(Missions.TakeMissionToReward()!);

        if (isFirstWin)
            Map.CompleteLastTile();
    }

    void Fight(MissionInfo mission)
    {
        WaitForFuel(mission.FuelPrice);
        if (!MissionsStorage.TryPayFuel(mission))
            throw new InvalidOperationException($"Can't pay the fuel for mission {mission.Id}");

        Battles++;
        Advance(MinutesPerBattle);

        bool isSessionOver = Battles >= BattlesInFirstHour && Battles % BattlesPerSession == 0;
        if (isSessionOver)
            Advance(MinutesBetweenSessions);
    }

    static void OpenSet(int set)
    {
        SetManager.Instance.ActiveSet = set;
        Map.ReplayTappedTiles();
        TilesStorage.Instance.DrawRewards();
    }

    /// <summary>Opens tiles until the mission can be entered, always the tile nearest to it.</summary>
    void OpenPathTo(MissionInfo mission)
    {
        var missionCell = Map.RequireMissionCell(mission.Id);
        while (!missionCell.IsClickableMission)
        {
            var openable = Map.MainTiles.Where(cell => cell.CanBeOpenedForFuel);
            var next = openable.MinBy(cell => GetDistance(cell.Coord, missionCell.Coord));
            if (next == null)
            {
                throw new ToolException($"Mission {mission.Id} can't be reached. A mission that isn't won locks the eight tiles "
                    + "around it, so this one needs a path that isn't adjacent to others.");
            }

            WaitForFuel(WebConfigParams.Instance.StaminaSpendTile);
            TileOpening.TryOpenForFuel(next);
            TileOpening.ForLastTile().GiveExpFromOpenedTiles();
            Map.CompleteLastTile();
            TakeGifts();
        }
    }

    static int GetDistance(Coord a, Coord b) => Math.Abs(a.X - b.X) + Math.Abs(a.Y - b.Y);

    void WaitForFuel(int needed)
    {
        while (StaminaManager.Instance.Stamina < needed)
        {
            MinutesWithoutFuel++;
            if (Day == 1)
                MinutesWithoutFuelOnFirstDay++;

            Advance(minutes: 1);
        }
    }

    void Advance(int minutes)
    {
        now += TimeSpan.FromMinutes(minutes);
        StaminaManager.Instance.OnNTPBasedDateChanged(now);
    }

    /// <summary>Takes the rewards on open tiles, and those for stars, XP and complete sets. One may unlock the next.</summary>
    static void TakeGifts()
    {
        // otherwise stars that are still flying wouldn't count
        new SceneObject("map").Add<EmptyScene>();

        foreach (var tile in Map.MainTiles.Where(cell => cell.HasRewardWaiting).ToList())
        {
            Map.AddCollectedRewardTileCoord(tile.Coord);
            tile.MarkAsRewardCollected();
            Take(tile.CellReward!.Clone());
        }

        while (StarsManager.Instance.NextToClaim(StarsManager.Instance.Stars ?? 0) is { } gift)
            StarsManager.Instance.ClaimProgress(gift.ConfigIndex, animate: false);

        while (RankStorage.Instance.NeedTakeReward)
        {
            Take(RankStorage.Instance.Reward);
            RankStorage.Instance.TakeReward();
        }

        var setsWithPrize = SetManager.Instance.AvailableSets.Where(SetManager.Instance.IsHaveRewardForClaimNow).ToList();
        foreach (int set in setsWithPrize)
        {
            SetManager.Instance.ClaimReward(set);
            Take(SetManager.Instance.ExtractReward(set));
        }

        OpenBoxes();
    }

    static void OpenBoxes()
    {
        for (var box = Shop.Box.Shop_Box1; box < Shop.Box.Count; box++)
        {
            while (Shop.Instance.GetUnopenedAssistantPacksCount(box) > 0)
            {
                Shop.Instance.AddUnopenedPack(box, -1);
                Shop.Instance.GenerateRewards(box).ForEach(Take);
            }
        }
    }

    public static void Take(QuestReward reward) => reward.Give(animate: false, markAsGiven: true, DropManager.RandomSeed.Common);
}
