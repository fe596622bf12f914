using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Runs the steps that follow each time the map is shown, one after the other, with input blocked. Also shows ranks that are gained later.
/// </summary>
public sealed class MapLoader : Component
{
    public enum RequestedMenu { None, TimeBoxes, TeamMenu, LeaderboardMenu, PVPMenu, Garage, LastMission, TeamForLastMission }

    const float RankDelaySeconds = 0.2f;

    /// <summary>How each requested screen opens.</summary>
    static readonly Dictionary<RequestedMenu, Action> openActions = new()
    {
        [RequestedMenu.TimeBoxes] = () => TimeBoxesMenu.Open(),
        [RequestedMenu.LeaderboardMenu] = WeeklyEventMenu.Open,
        [RequestedMenu.PVPMenu] = () => PVPMenu.Open(),
        [RequestedMenu.TeamMenu] = () => Map.Buttons.TeamButton.Clicked?.Invoke(),
        [RequestedMenu.Garage] = () => Map.Buttons.BusUpgradeButton.Clicked?.Invoke(),
        [RequestedMenu.LastMission] = OpenLastMission,
        [RequestedMenu.TeamForLastMission] = () => OpenAll(RequestedMenu.LastMission, RequestedMenu.TeamMenu),
    };

    /// <summary>The screen to open at the next arrival. Static, because a battle usually requests it, and then there is no map.</summary>
    static RequestedMenu staticRequestedMenu;

    /// <summary>How many arrivals and tile openings are running; null before the first arrival.</summary>
    int? runningCount;

    /// <summary>Whether ranks are being shown. Both the arrival and a level gained later show them, but not twice.</summary>
    bool isShowingRankGainedMenu;

    /// <summary>Whether a link that arrives now opens immediately. If not, it is opened at the end of an arrival, or on resuming.</summary>
    bool acceptingDeeplinks;

    /// <summary>Raised when both the arrival and the map's entry effect are over.</summary>
    public event Action Arrived = delegate { };

    public static MapLoader Instance => Map.MapLoader;

    /// <summary>Whether the player can use the map: no arrival or tile opening is running.</summary>
    public bool IsShowUnlockablesFinished => runningCount == 0;

    static MapController Map => MapController.Instance;
    static MenuManager Menus => Map.MenuManager;

    /// <summary>The arrival's steps, in order.</summary>
    IEnumerable<Func<IEnumerator<float>>> Steps =>
    [
        Map.MapViewer.CoAnimateCompletedMission,
        CoFlushStashedStars,
        CoBeginSync,
        CoShowRankGainedMenu,
        NewUpdateMenu.CoShowIfPending,
        CoShowCompensation,
        XmasGifts.CoOpen,
        CoRepairStarUnlocks,
        OfferMenu.CoShowIfNew,
        CoShowSetCompleted,
        SeasonalEventPresentationMenu.CoShowIfNew,
    ];

    static void OpenLastMission()
    {
        // the tile only exists while the map shows its set
        if (GameController.Settings.MissionOrNull is { } mission && mission.SetId == SetManager.Instance.ActiveSet)
            Menus.Present<EnterTheBattleMenu>(menu => menu.Init(mission, openInfo: false));
    }

    /// <summary>Opens several screens, the last one on top.</summary>
    static void OpenAll(params RequestedMenu[] menus) => Array.ForEach(menus, OpenMenu);

    /// <summary>Opens a screen at the next arrival on the map.</summary>
    public static void RequestMenu(RequestedMenu menu) => staticRequestedMenu = menu;

    public static void OpenMenu(RequestedMenu menu) => openActions.GetValueOrDefault(menu)?.Invoke();

    protected override void OnEnable()
    {
        RankStorage.Instance.LevelGained += OnLevelGained;
        WeeklyEventManager.Instance.BattleRequested += LoadEvent;
        DeeplinkManager.Instance.LinkReceived += OnDeeplinkReceived;
        Game.Instance?.ApplicationResumed += OnAppResumed;
    }

    protected override void OnDisable()
    {
        RankStorage.Instance.LevelGained -= OnLevelGained;
        WeeklyEventManager.Instance.BattleRequested -= LoadEvent;
        DeeplinkManager.Instance.LinkReceived -= OnDeeplinkReceived;
        Game.Instance?.ApplicationResumed -= OnAppResumed;
    }

    protected override void OnCreate()
    {
        if (WebConfigParams.Instance.ForceUpdateGame)
            Alerts.ShowUpdateRequiredAlert(quitGame: Game.IsProduction, canRepeat: true);

        if (GetMissionToLoad() is { } mission)
        {
            Map.LoadBattle(mission);
            // after LoadBattle, which resets this
            GameController.Settings.HasNoFuelCost = true;
            TessikAnalyticsManager.DesignEvent("Basic", "click", "start");
            return;
        }

        AudioPlayer.Instance.EnsurePlaying(AudioPlayer.MusicTrack.Menu, new(MapController.FadeSeconds, VolumeStart: 0, VolumeEnd: 1));

        // the music already fades in by itself
        if (!MapController.IsRebuilt)
            Map.FadeController.HideFade(onFadeComplete: null, affectSounds: true, affectAmbient: false, MapController.FadeSeconds);

        DiscountsManager.Instance.ProcessDiscounts(Discount.ProcessReasons.MapLoader);
        DiscountsManager.Instance.BeginCheckingTimers(this);

        // At the start, the time server may still find out that this machine's clock is ahead.
        if (ConfigAndDateLoader.Instance.IsDateConfirmed || !MapController.IsFirstStart)
            WeeklyEventManager.Instance.RemoveObsoleteSeasonEventCurrency();

        Map.QuestsPanel.Init();
        Arrived += Map.QuestsPanel.AnimateCompletedAndNewQuests;
        ShowUnlockables(skipLoadingEffect: !Map.IsRealScene || MapController.IsRebuilt);
    }

    /// <summary>
    /// Returns the mission to start the program with, which is the first one for a new player; null to start on the map.
    /// </summary>
    static MissionInfo? GetMissionToLoad()
    {
        if (!MapController.IsFirstStart || !Map.IsRealScene)
            return null;

        // a player of an old version first gets his refund, which the map shows
        if (Migration.Instance.PacksToRefund > 0)
            return null;

        var missions = MissionsStorage.Instance;
        if (!Game.IsProduction && Settings.Instance.LocalSave.LastDebugMissionToStartId is > 0 and int id)
            return missions.GetMission(id);

        return missions.IsMissionCompleted(MissionsStorage.FirstMissionId) ? null : missions.FirstMission;
    }

    /// <summary>Starts <see cref="CoShowUnlockables"/>, which runs everything that happens when the player arrives.</summary>
    public void ShowUnlockables(bool skipLoadingEffect) => this.RunRoutineOnSceneObject(CoShowUnlockables(skipLoadingEffect));

    /// <summary>Runs the arrival, then opens the screen requested by a link or <see cref="RequestMenu"/>.</summary>
    public IEnumerator<float> CoShowUnlockables(bool skipLoadingEffect)
    {
        runningCount = (runningCount ?? 0) + 1;
        Menus.SetHudExceptMenusLocked(true);

        if (!skipLoadingEffect)
            Map.StartMapLoadingEffect();

        foreach (var step in Steps)
            yield return Timing.WaitFor(step());

        Menus.SetHudExceptMenusLocked(false);
        runningCount--;
        HandleLaunchNotificationsAndDeeplinks();

        while (!Map.MapScaleAnimationCompleted)
            yield return Timing.WaitForFrame;

        Log.SafeInvoke(Arrived);
    }

    /// <summary>Runs a routine, such as a tile opening, during which the map blocks input and shows no ranks.</summary>
    public IEnumerator<float> CoRunBlocking(IEnumerator<float> routine)
    {
        runningCount++;
        yield return Timing.WaitFor(routine);
        runningCount--;
    }

    /// <summary>Adds all stars to their bar once nothing is flying. Some may have been in flight when the game last ended.</summary>
    static IEnumerator<float> CoFlushStashedStars()
    {
        while (StarsManager.Instance.StashedStars > 0 && !Menus.FlyingMoney.IsIdle)
            yield return Timing.WaitForFrame;

        if (StarsManager.Instance.StashedStars > 0)
            StarsManager.Instance.FlushVisualStars();
    }

    static IEnumerator<float> CoBeginSync()
    {
        SyncManager.Instance.Policy = SyncManager.SyncPolicy.AllAllowed;
        SyncManager.Instance.Synchronize(force: false);
        // the sync continues in parallel to the other steps
        yield break;
    }

    static IEnumerator<float> CoRepairStarUnlocks()
    {
        StarsManager.Instance.CheckUnlockedByStarsFeaturesAndUnits();
        yield break;
    }

    static void LoadEvent(EventTypes type) => Map.LoadEvent(type);

    void OnLevelGained() => this.RunRoutineOnSceneObject(CoShowRankWhenIdle());

    IEnumerator<float> CoShowRankWhenIdle()
    {
        yield return Timing.WaitForSeconds(RankDelaySeconds);
        while (!IsShowUnlockablesFinished)
            yield return Timing.WaitForFrame;

        yield return Timing.WaitFor(CoShowRankGainedMenu());
    }

    IEnumerator<float> CoShowRankGainedMenu()
    {
        if (isShowingRankGainedMenu || !RankStorage.Instance.NeedTakeReward)
            yield break;

        isShowingRankGainedMenu = true;
        yield return Timing.WaitForSeconds(RankDelaySeconds);

        while (RankStorage.Instance.NeedTakeReward)
        {
            // The player may still be clicking to get away from the fight's result.
            Menus.FastForwarder.DelayFastForward();
            yield return Timing.WaitFor(Menus.CoPresentMenuAndWaitUntilFinished<RankGainedMenu>());
            // Otherwise this would loop forever within one frame if the window is already open.
            yield return Timing.WaitForFrame;
        }

        isShowingRankGainedMenu = false;
    }

    /// <summary>Shows each compensation in a window. Unclaimed ones are shown again next time.</summary>
    static IEnumerator<float> CoShowCompensation()
    {
        var lastReason = CompensationManager.CompensationReason.None;
        while (true)
        {
            var (reason, reward) = CompensationManager.Instance.Get();
            if (reward == null || reason == lastReason)
                yield break;

            lastReason = reason;
            yield return Timing.WaitFor(CompensationMenu.CoShowCompensationWindow(reason, reward));
        }
    }

    static IEnumerator<float> CoShowSetCompleted()
    {
        int set = SetManager.Instance.ActiveSet;
        if (SetManager.IsSetHaveMaxEarnedStars(set) && !SetManager.Instance.WasSetCompletedMenuShowed(set))
            yield return Timing.WaitFor(Menus.CoPresentMenuAndWaitUntilFinished<SetCompletedMenu>());
    }

    /// <summary>Opens a pending link, or else the screen requested by <see cref="RequestMenu"/>.</summary>
    void HandleLaunchNotificationsAndDeeplinks()
    {
        // a requested screen then has to wait for the next arrival
        if (DeeplinkManager.Instance.HandleLink())
            return;

        acceptingDeeplinks = staticRequestedMenu == RequestedMenu.None;
        OpenMenu(staticRequestedMenu);
        staticRequestedMenu = RequestedMenu.None;
    }

    void OnAppResumed()
    {
        Log.Info("MapController.OnApplicationResumed");
        this.RunRoutineOnSceneObject(CoOpenLinkWhenIdle());
    }

    /// <summary>Opens a pending link. If there is none, the next link will open immediately.</summary>
    IEnumerator<float> CoOpenLinkWhenIdle()
    {
        while (!IsShowUnlockablesFinished)
            yield return Timing.WaitForFrame;

        if (!Map.PreparingForBattleLoad)
            acceptingDeeplinks = !DeeplinkManager.Instance.HandleLink();
    }

    void OnDeeplinkReceived()
    {
        Log.Info($"MapLoader.OnDeeplinkReceived acceptingDeeplinks:{acceptingDeeplinks}");
        if (!acceptingDeeplinks)
            return;

        acceptingDeeplinks = false;
        DeeplinkManager.Instance.HandleLink();
    }
}
