using System.Diagnostics;
using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>
/// Monitors a running game: counts battles, and finds errors, locked screens, covered loot and bars that show a wrong amount.
/// </summary>
sealed class PlayMonitor
{
    /// <summary>Seconds without a change or a reachable button after which the game counts as locked.</summary>
    const double MaxStandstillSeconds = 60;

    /// <summary>Seconds for which a bar may be wrong while it counts or a reward flies to it.</summary>
    const double MaxFlightSeconds = 5;

    /// <summary>Seconds without a reachable button after which every frame is searched for one.</summary>
    const double SearchDelaySeconds = 20;

    const int FramesBetweenChecks = 60, FramesBetweenLootChecks = 10;
    const int MaxStackFrames = 4;

    readonly Trail trail = new();
    readonly Dictionary<string, int> faultCounts = [];
    readonly HashSet<Type> seenScreens = [];
    readonly HashSet<GameController.Mode> seenModes = [];
    readonly Dictionary<int, int> defeatsByMission = [];
    int wins, losses, exits, otherBattles, pauses;

    GameController? battle;
    GameController.BattleStateEnum battleState;
    bool wasPaused;

    /// <summary>
    /// Unscaled seconds since the run began, without the time in which the game started. Longer frames don't add more, because the game
    /// doesn't get any further in them.
    /// </summary>
    double playedSeconds;

    /// <summary>For <see cref="CheckStandstill"/>: the scene, the screen and the battle's step in the last frame.</summary>
    (SceneController?, CommonMenu?, int) lastState;

    /// <summary>When <see cref="lastState"/> last changed.</summary>
    double lastChangeTime;

    /// <summary>When a button could last be pressed.</summary>
    double lastReachableTime;

    /// <summary>For <see cref="CheckBars"/>: when each bar with a wrong amount last changed, and its text.</summary>
    readonly Dictionary<SceneObject, (double Time, string Shown)> wrongSince = [];

    /// <summary>
    /// For <see cref="CheckItems"/>: how many items the player had in the last frame, if a unit's card was open; otherwise null.
    /// </summary>
    int? itemCountWithCardOpen;

    public PlayMonitor() => Log.Received += OnLog;

    /// <summary>Returns what happened before a fault, to be printed below it.</summary>
    public Func<IEnumerable<string>> FaultContext { private get; init; } = () => [];

    /// <summary>Whether the player wants to quit. Otherwise quitting is a fault.</summary>
    public bool ExpectsQuit { get; set; }

    /// <summary>
    /// Whether a tool gives the player things without a screen, or closes screens while rewards fly. Bars and items aren't checked then, so
    /// only <c>journey</c> and <c>endure player</c> find wrong amounts.
    /// </summary>
    public bool SkipsAmountChecks { get; set; }

    /// <summary>Whether warnings are faults, too. Tools that change the game from outside cause some themselves.</summary>
    public bool CountsWarnings { private get; init; }

    /// <summary>Whether an error is caused by a tool, and not by the game.</summary>
    public Func<Exception, bool> IsIgnored { private get; set; } = _ => false;

    public int FaultCount
    {
        get
        {
            lock (faultCounts)
                return faultCounts.Values.Sum();
        }
    }

    public string Totals =>
        $"battles won {wins}, lost {losses}, left {exits}, events and arena {otherBattles}, pauses {pauses}, faults {FaultCount}";

    /// <summary>Returns the trail: a hash of everything played, which is the same for each run of a seed. Call it only once.</summary>
    public string EndTrail() => trail.End();

    public int BattleCount => wins + losses + exits + otherBattles;

    /// <summary>The missions that were lost most often.</summary>
    public string HardestMissions
    {
        get
        {
            var hardest = defeatsByMission.OrderByDescending(it => it.Value).Take(12);
            return string.Join(", ", hardest.Select(it => $"{it.Key} {it.Value} times"));
        }
    }

    public IEnumerable<GameController.Mode> UnplayedModes =>
        BattleMode.Instances.Values.Where(it => !it.IsDeveloperOnly).Select(it => it.Id).Except(seenModes);

    public IReadOnlyList<Type> UnseenScreens => [.. AllScreens.Except(seenScreens)];

    public string ScreenTotals => $"screens opened {seenScreens.Count} of {AllScreens.Count()}; "
        + $"never: {string.Join(' ', UnseenScreens.Select(it => it.Name))}";

    static IEnumerable<Type> AllScreens => typeof(CommonMenu).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(CommonMenu)) && !type.IsAbstract && type.Namespace == nameof(Skelmoor));

    /// <summary>Called after a restart of the game, which resets its clock.</summary>
    public void BeginRun()
    {
        playedSeconds = 0;
        lastChangeTime = 0;
        lastReachableTime = 0;
        wrongSince.Clear();
        battle = null;
        itemCountWithCardOpen = null;
        ExpectsQuit = false;
    }

    /// <summary>Checks the game. Call this after each frame.</summary>
    public void Update()
    {
        playedSeconds += Math.Min(Clock.UnscaledDeltaTime, Clock.MaxFrameSeconds);
        trail.AddFrame();
        TrackBattle();
        CheckItems();

        if (MenuManager.Instance?.CurrentMenu is { } screen)
            seenScreens.Add(screen.GetType());
        if (Game.IsQuitting && !ExpectsQuit)
            ReportFault("the game has quit");

        CheckStandstill();
        if (Clock.Frame % FramesBetweenLootChecks == 0)
            CheckCoveredLoot();
        if (!SkipsAmountChecks && Clock.Frame % FramesBetweenChecks == 0)
            CheckBars();
    }

    void TrackBattle()
    {
        var current = Game.Instance.SceneController as GameController;
        if (current != battle)
        {
            if (battle is not null && battleState == GameController.BattleStateEnum.InProgress)
                exits++;

            battle = current;
            battleState = GameController.BattleStateEnum.InProgress;

            if (current is not null)
                seenModes.Add(current.BattleMode.Id);

            wrongSince.Clear();
        }

        if (!battle.Exists())
            return;

        if (battle.BattleState != battleState)
        {
            battleState = battle.BattleState;

            if (battle.BattleMode.Mission is not { } mission)
                otherBattles++;
            else if (battle.IsTeamWon(UnitTeam.Left))
                wins++;
            else
                RecordLoss(mission.Id);
        }

        bool isPaused = MenuManager.Instance?.CurrentMenu is PauseMenu;
        if (isPaused && !wasPaused)
            pauses++;

        wasPaused = isPaused;
    }

    void RecordLoss(int mission)
    {
        losses++;
        defeatsByMission[mission] = defeatsByMission.GetValueOrDefault(mission) + 1;
    }

    /// <summary>Reports unexpected changes in the number of items. On a unit's card, only levelling up may use items.</summary>
    void CheckItems()
    {
        int? before = itemCountWithCardOpen;
        itemCountWithCardOpen = MenuManager.Instance?.CurrentMenu is UnitMenu280 or PutItemMenu
            ? ItemStorage.Instance.InventoryWithReservedItems.Sum(it => it.Count)
            : null;
        int? usedItemCount = before - itemCountWithCardOpen;
        bool isExpected = usedItemCount is null or 0 or UnitUpgradeManager.UpgradeSlotCount;
        if (!SkipsAmountChecks && !isExpected)
            ReportFault($"items: {before} became {itemCountWithCardOpen}");
    }

    /// <summary>
    /// Reports a game in which nothing changed or no button could be pressed for a minute, and loads the map. A battle's steps are changes,
    /// so only <c>endure fight</c> finds endless ones.
    /// </summary>
    void CheckStandstill()
    {
        bool isFighting = battle is not null && battleState == GameController.BattleStateEnum.InProgress;
        int tick = isFighting ? battle!.Tick : 0;
        var state = (Game.Instance.SceneController, MenuManager.Instance?.CurrentMenu, tick);
        if (state != lastState)
            lastChangeTime = playedSeconds;

        lastState = state;
        bool isSearchDue = Clock.Frame % FramesBetweenChecks == 0 || playedSeconds - lastReachableTime >= SearchDelaySeconds;
        if (!isSearchDue)
            return;

        int buttons = Finger.FindButtons().Count;
        if (buttons > 0)
            lastReachableTime = playedSeconds;

        if (playedSeconds - Math.Min(lastChangeTime, lastReachableTime) < MaxStandstillSeconds)
            return;

        ReportFault($"locked: {Game.Instance.SceneController} with {MenuManager.Instance?.CurrentMenu?.MenuName ?? "no screen"}, "
            + $"{buttons} clickable buttons");
        lastChangeTime = playedSeconds;
        lastReachableTime = playedSeconds;
        Scene.Load(nameof(SceneSwitcher.Scene.Map));
    }

    /// <summary>
    /// Reports what covers a battle's loot without responding to clicks. What covers the whole screen only darkens it for a moment; if it
    /// stayed, <see cref="CheckStandstill"/> would find no button.
    /// </summary>
    void CheckCoveredLoot()
    {
        if (!battle.Exists() || MenuManager.Instance?.CurrentMenu != null)
            return;

        foreach (var loot in battle.LootRegister.WaterAndRage.SelectMany(it => it.Object.GetInChildren<PointerEvents>()))
        {
            var cover = PointerHit.At(Finger.GetCenter(loot.Object)).Object;
            if (cover == null)
                continue;

            bool answersClicks = cover.FindHandler<IPointerDownHandler>() != null || cover.FindHandler<IPointerClickHandler>() != null;
            if (answersClicks)
                continue;

            bool fillsScreen = cover.Rect.Size.X >= cover.Canvas!.Object.Rect.Size.X;
            if (!fillsScreen)
                ReportFault($"{cover.Parent.Name}: {cover.Name} covers loot and doesn't respond to clicks");
        }
    }

    void CheckBars()
    {
        // the contents of open chests only fly to the bars when the screen closes
        var chests = MenuManager.Instance?.Object.GetInChildren<ChestPlace>() ?? [];
        if (chests.Exists(it => it.Object.Children.Count > 0))
        {
            wrongSince.Clear();
            return;
        }

        foreach (var root in Scene.Roots)
        {
            foreach (var bar in root.GetInChildren<FuelBar>())
                Compare("fuel", bar.Object.GetInChildren<CountingText>()[0].Object, StaminaManager.Instance.Stamina);

            foreach (var bar in root.GetInChildren<CurrencyBar>())
                Compare($"{bar.Currency}", bar.Object.GetInChildren<CountingText>()[0].Object,
                    MoneyManager.Instance.CurrencyAmount(bar.Currency) - GetHiddenAmount(bar));

            foreach (var bar in root.GetInChildren<WaterBar>())
                Compare(bar.ResourceInfo.Type.ToString(), bar.Object.GetInChildren<FillBar>()[0].Label.Object, bar.ResourceInfo.Resource);

            foreach (var text in root.GetInChildren<CountingText>())
            {
                // the bars of AddAmountBar have no component of their own
                var bar = text.Object.Parent;
                bool isPlainBar = bar.Name == "amount bar" && bar.GetInParents<CurrencyBar>() == null;
                if (isPlainBar && bar.FindChild("icons/award_coins") != null)
                    Compare("coins", text.Object, MoneyManager.Instance.Coins);
            }
        }
    }

    /// <summary>
    /// Returns how much less than the owned amount a bar may show: the last arena fight's coins only fly when its table appears. If they
    /// never did, the player would see too few coins until the next start.
    /// </summary>
    static int GetHiddenAmount(CurrencyBar bar) => bar.Currency == InGameCurrencies.Coins ? PVPManager.Instance.EndBattleCoins : 0;

    /// <summary>Reports a bar that keeps showing a wrong amount. In "74/120" the first number counts.</summary>
    void Compare(string barName, SceneObject text, int ownedAmount)
    {
        string shown = text.Require<TextV2>().Text;
        string digits = string.Concat(shown.Split('/')[0].Where(it => char.IsAsciiDigit(it) || it == '-'));
        if (digits == ownedAmount.ToString(CultureInfo.InvariantCulture))
        {
            wrongSince.Remove(text);
            return;
        }

        // A bar that still changes is counting. Scaled time, since rewards don't fly during a pause.
        if (!wrongSince.TryGetValue(text, out var since) || since.Shown != shown)
        {
            wrongSince[text] = (Clock.Scaled, shown);
        }
        else if (Clock.Scaled - since.Time > MaxFlightSeconds)
        {
            ReportFault($"bar: {barName} shows {shown}, but there are {ownedAmount}, "
                + $"in {MenuManager.Instance?.CurrentMenu?.MenuName ?? "no screen"}");
            // reported once
            wrongSince[text] = (double.PositiveInfinity, shown);
        }
    }

    void OnLog(LogType type, string text, Exception? error)
    {
        bool isWarningFault = CountsWarnings || text.StartsWith(TimedWait.TimeoutPrefix, StringComparison.Ordinal);
        bool isFault = type == LogType.Warning ? isWarningFault : type != LogType.Log;
        bool isToolFault = error != null && IsIgnored(error);
        if (!isFault || isToolFault)
            return;

        ReportFault(error == null ? $"{type}: {text}" : $"{type}: {text} {DescribeCause(error)}");
    }

    /// <summary>Returns the error's type and innermost calls, to tell errors from different places apart.</summary>
    static string DescribeCause(Exception error)
    {
        var calls = new StackTrace(error).GetFrames().Take(MaxStackFrames).Select(Describe);
        return $"({error.GetType().Name} in {string.Join(" < ", calls)})";
    }

    static string Describe(StackFrame call) => call.GetMethod() is { } method ? $"{method.DeclaringType?.Name}.{method.Name}" : "?";

    /// <summary>Counts a fault, and prints it the first time.</summary>
    public void ReportFault(string fault)
    {
        // other threads log errors, too
        lock (faultCounts)
        {
            faultCounts[fault] = faultCounts.GetValueOrDefault(fault) + 1;
            if (faultCounts[fault] > 1)
                return;

            Console.WriteLine($"after {Clock.Unscaled:0} s: {fault}");
            foreach (string circumstance in FaultContext())
                Console.WriteLine("    " + circumstance);
        }
    }
}
