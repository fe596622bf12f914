using Skelmoor.Debugging;
using Skelmoor.Leaderboards;
using Skelmoor.SaveGame;
using Skelmoor.Services;
using static Skelmoor.WeeklyEvent;

namespace Skelmoor.Workbench;

/// <summary>
/// Plays daily with just enough stars for the events, until each has run twice. Spends the welcome tickets on real battles, and claims the
/// last prize weeks late. The game is killed after each battle, every other time before the score is posted.
/// </summary>
sealed class EndureEvents
{
    /// <summary>How many stars the player has, just enough to unlock the events.</summary>
    public const int Stars = 74;

    const int Days = 56, DaysAway = 20;

    const double MaxPostSeconds = 30;

    static readonly MissionPlan plan = MissionPlan.ForStars(Stars);

    /// <summary>Placement prizes paid, by event.</summary>
    readonly Dictionary<int, int> prizeCounts = [];
    readonly HashSet<EventTypes> seenTypes = [];
    readonly List<string> faults = [];

    TimeSpan timeOffset;

    /// <summary>The seed of the last battle, and the number of battles so far.</summary>
    int seed;

    static WeeklyEventManager Manager => WeeklyEventManager.Instance;
    static int BoxCount => Enum.GetValues<Shop.Box>().Sum(Shop.Instance.GetUnopenedAssistantPacksCount);

    public static int Run(int days = Days) => TempDataFolder.Use(() => new EndureEvents().PlayAndReport(days)) ? 0 : 1;

    bool PlayAndReport(int days)
    {
        PlayDays(days);

        // the people that the season's window recommends must really be better
        if (ChildProcess.Run("event", $"{WeeklyEventManager.SeasonalEventType}") != 0)
            Report($"{WeeklyEventManager.SeasonalEventType}: the recommended people aren't better than others");

        foreach (var (fault, count) in faults.CountBy(it => it))
            Console.WriteLine($"{count} x {fault}");

        Console.WriteLine($"events {prizeCounts.Count}, attempts {seed}, faults {faults.Count}");
        return faults.Count == 0;
    }

    void PlayDays(int days)
    {
        // Begins tomorrow at noon, when every event is open.
        timeOffset = TimeSpan.FromHours(36) - DateTime.UtcNow.TimeOfDay;
        PreparePlayer();

        for (int day = 0; day < days; day++)
        {
            Revisit();
            SpendTickets();
            timeOffset += TimeSpan.FromDays(1);
        }

        timeOffset += TimeSpan.FromDays(DaysAway);

        // the second visit must find no more prizes
        Revisit();
        Revisit();
        foreach (var (id, count) in prizeCounts.Where(it => it.Value != 1))
            Report($"event {id} paid {count} prizes");

        if (days < Days)
            return;

        foreach (var type in EventTrials.AllTypes.Except(seenTypes))
            Report($"{type} never took place");
    }

    static void PreparePlayer()
    {
        WholeGame.Start();
        // a new player starts in the first fight
        WholeGame.RunUntil(() => GameController.Instance.Exists());
        while (StarsManager.Instance.Stars is null or < Stars)
            Shortcuts.Win(Shortcuts.MissionsNotWon.First(), MissionsStorage.MaxStars);

        var units = UnitsManager.Instance;
        foreach (var card in plan.Cards)
            units.SetUnitOwned(card.Type);

        foreach (var card in plan.Deck.Except(units.UnitsSelectedForBattle).ToArray())
            units.ReplaceUnitSelectedForBattle(card, units.UnitsSelectedForBattle.Except(plan.Deck).First());

        TutorialStorage.Instance.PassAll();
        // a feature's key is also the text of the reward that unlocks it
        QuestReward.Parse(WeeklyEventManager.FeatureKey).Give(animate: false, markAsGiven: true, DropManager.RandomSeed.Common);
        Save();
    }

    static void Save() => SaveGameService.Instance.SaveUserData(nameof(EndureEvents));

    void Restart()
    {
        WholeGame.Start();

        // the start has reset all static events, perhaps to a state without this handler
        Log.Received -= OnLog;
        Log.Received += OnLog;
        ConfigAndDateLoader.Instance.SkipAhead(timeOffset);
        WholeGame.RunUntil(() => MapController.Instance is { MapLoader.IsActiveInScene: true }
            && LeaderboardService.Instance.IsAuthenticated);
        Manager.Communication.RequestState(isLightRequest: false, isUserActionRequest: true);
        WholeGame.RunUntil(() => Manager.ServerState is { Top: not null });
    }

    void OnLog(LogType type, string text, Exception? error)
    {
        if (type != LogType.Log)
            Report(string.Join(' ', text.Split('\n').Take(2)));
    }

    void Report(string fault)
    {
        // other threads log errors, too
        lock (faults)
            faults.Add(fault);
    }

    static void RunAndWait(Action command)
    {
        bool isOver = false;
        Manager.CommunicationEvents.StopWaitingIndicator += () => isOver = true;
        command();
        WholeGame.RunUntil(() => isOver);
    }

    void Revisit()
    {
        Restart();
        ClaimPrize();
    }

    void SpendTickets()
    {
        // each event gives its tickets once, as the welcome reward
        if (Manager.TryClaimWelcomeReward(animate: false) == null)
            return;

        var active = Manager.ActiveEvent!;
        int boxesBefore = BoxCount;
        seenTypes.Add(active.EventType);
        prizeCounts[active.ID] = 0;

        List<string> attempts = [];
        while (TryPayStart())
        {
            attempts.Add(PlayAttempt(active.EventType));
            Restart();
            CheckLeaderboard(active);
        }

        int score = Manager.PersonalScore!.Score;
        int neededScore = Manager.Config.GetScoreForSimpleLootBox(active.EventType)!.Value;
        Console.WriteLine(
            $"{active.EventType,-9} {string.Join(", ", attempts)}; {score} of {neededScore} points for the box, "
            + $"place {Manager.ServerState!.UserPositionInTop}");

        bool deservesBox = score >= neededScore;
        if (!deservesBox)
            Report($"{active.EventType}: the box can't be reached");

        int newBoxCount = BoxCount - boxesBefore;
        int expectedBoxes = deservesBox ? 1 : 0;
        if (newBoxCount != expectedBoxes)
            Report($"{active.EventType}: {newBoxCount} boxes instead of {expectedBoxes}");

        Save();
    }

    static bool TryPayStart()
    {
        var cost = Manager.Config.StartCost;
        return ShopUtils.TrySpendCurrency(cost, "", allowSpend: MoneyManager.Instance.CanPayCost(cost));
    }

    /// <summary>Checks that the service has the game's score, and that a placement prize is due.</summary>
    void CheckLeaderboard(EventInfo active)
    {
        int listedScore = new ServiceStore<EventsState>(EventsService.Host).GetState().Results.GetValueOrDefault(active.ID)?.Score ?? 0;
        if (listedScore != Manager.PersonalScore!.Score)
            Report($"{active.EventType}: the leaderboard has {listedScore} of {Manager.PersonalScore.Score} points");
        if (Manager.EventIdForGiveRewardByTop != active.ID)
            Report($"{active.EventType}: the placement prize isn't recorded");
    }

    /// <summary>Claims the prize as its screen does.</summary>
    void ClaimPrize()
    {
        if (!Manager.CanClaimRewardByTop)
            return;

        int id = Manager.EventIdForGiveRewardByTop!.Value;
        Manager.CommunicationEvents.RewardByTopSuccess += (isGiven, place, _, _, _) =>
        {
            if (isGiven && Manager.EventRewardsByTop.GetReward(place, Manager.EventTypeForGiveRewardByTop) != null)
                prizeCounts[id]++;

            Console.WriteLine($"{Manager.EventTypeForGiveRewardByTop,-9} place {place} in the end");
            Manager.CleanRewardByTop();
        };

        RunAndWait(Manager.Communication.RequestRewardByTop);
        Save();
    }

    /// <summary>Fights a battle, and returns its score and length.</summary>
    string PlayAttempt(EventTypes type)
    {
        bool isPosted = false;
        Manager.CommunicationEvents.SendResultsSuccess += () => isPosted = true;
        RunAndWait(Manager.Communication.RequestStart);

        GameController.Seed = ++seed;
        GameController.Settings.PlayerUpgrades = plan.Upgrades;
        BusManager.Instance.Level = plan.BusLevel;
        Manager.LoadGameByEventType(type);
        WholeGame.RunUntil(() => GameController.Instance.Exists() && GameController.Instance.Tick > 0);

        var attempt = EventAttempt.Play(GameController.Instance, seed);

        bool isKilledAtOnce = seed % 2 == 0;
        if (!isKilledAtOnce)
        {
            double end = Clock.Unscaled + MaxPostSeconds;
            while (!isPosted && Clock.Unscaled < end)
                Frame.Run(Clock.MaxFrameSeconds);

            if (!isPosted)
                Report($"{type}: the score wasn't posted");
        }

        return $"{attempt.Score} in {attempt.Seconds:0} s";
    }
}
