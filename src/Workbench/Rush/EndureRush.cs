using System.Diagnostics;
using Skelmoor.Debugging;
using Skelmoor.Leaderboards;

namespace Skelmoor.Workbench;

/// <summary>
/// Presses each button twice, random pairs of buttons and keys within a few frames, and Enter again and again, everywhere in the game, and
/// then plays on. Looks for errors and locked screens. Two quick clicks mustn't pay more often than one, or lead to another screen.
/// Finally a <see cref="BusyPlayer"/> plays whole fights.
/// </summary>
sealed class EndureRush
{
    const double SecondsAfterwards = 16;

    /// <summary>The game is locked if nothing can be pressed for this many seconds at the end.</summary>
    const double MaxLockedSeconds = 8;

    /// <summary>The number of processes. It is the same on every machine, so that a seed always gives the same tests.</summary>
    const int Workers = 6;

    const int PairsPerPlace = 5, GesturesAfterwards = 4, FramesBetweenChecks = 10, MaxReports = 2;

    /// <summary>Frames between the presses of a random pair. Both in one frame is the most common case.</summary>
    static readonly int[] pairGaps = [0, 0, 1, 2];

    /// <summary>Frames between two deliberate clicks.</summary>
    const int SlowClickFrames = 90;

    /// <summary>Number of presses in a series, and frames between two of them.</summary>
    const int SeriesLength = 40, FramesInSeries = 24;

    /// <summary>Frames until a purchase has been fully presented.</summary>
    const int PurchaseFrames = 400;

    /// <summary>Frames between the clicks of a quick and of a slow double click.</summary>
    static readonly int[] doubleClickFrames = [8, 14];

    /// <summary>Seconds until arena and events answer: before, between or after the clicks.</summary>
    static readonly float[] answerSeconds = [0, 0.1f, GameCenterStub.DefaultSignatureSeconds];

    /// <summary>Frames in which the player leaves a fight's result and arrives on the map.</summary>
    const int FramesAfterFight = 1200;

    const float LongFrameChance = 0.02f;
    const float LongPressFrameChance = 0.3f;

    sealed record Tally(int Trials, int Faults, string Trail);

    /// <param name="Kind">equal for buttons that do the same. The first of each kind is tested more thoroughly than the others</param>
    /// <param name="IsRepeated">whether players press the key several times in a row, to get further each time</param>
    sealed record Target(string Name, object Kind, Vector2 Position, Key? Key = null, bool IsRepeated = false);

    /// <param name="Screen">the name of the screen on top afterwards; empty without one</param>
    /// <param name="State">what the player can press afterwards</param>
    sealed record Outcome(string Possessions, IReadOnlyList<string> Payments, string Screen, string State)
    {
        public string PaymentText => string.Join(", ", Payments);
    }

    readonly Dictionary<string, int> faultCounts = [];
    readonly Payments payments = new();
    readonly HashSet<object> kindsTried = [];
    readonly Trail trail = new();
    readonly int seed;
    readonly Dice dice;
    readonly RushPlaces places;
    readonly Finger finger;

    /// <summary>Clicks in whole fights; null at other places.</summary>
    BusyPlayer? busyPlayer;

    string currentStep = "the start";
    bool isStuttering;
    int trials;

    EndureRush(int seed)
    {
        this.seed = seed;
        dice = new Dice(seed);
        places = new RushPlaces(seed, RunFrame);
        finger = new Finger(() => RunFrame(Clock.StepLength));
    }

    /// <param name="seed">makes runs repeatable; null for a random one</param>
    /// <param name="part">part of the places' names, such as "pause", or several separated by commas; empty for all places</param>
    public static int Run(int? seed = null, string part = "")
    {
        int chosenSeed = seed ?? Random.Shared.Next(10_000);
        Console.WriteLine($"seed {chosenSeed}");

        var stopwatch = Stopwatch.StartNew();
        var tallies = Enumerable.Range(0, Workers).AsParallel().AsOrdered().WithDegreeOfParallelism(Workers)
            .Select(worker => ChildProcess.GetResult<Tally>("endure", "rush", $"{chosenSeed}", "--worker", $"{worker}", part)).ToList();
        int faults = tallies.Sum(it => it.Faults);
        Console.WriteLine($"trials {tallies.Sum(it => it.Trials)}, faults {faults}, "
            + $"trails {string.Join(' ', tallies.Select(it => it.Trail))}  ({stopwatch.Elapsed.TotalSeconds:0} s)");

        return faults == 0 ? 0 : 1;
    }

    /// <summary>Tests a share of the places, in a child process.</summary>
    public static int RunWorker(int seed, int worker, string part)
    {
        var tally = TempDataFolder.Use(() => new EndureRush(seed).Play(worker, part.Split(',')));
        ChildProcess.SendResult(tally);
        return 0;
    }

    void RunFrame(double seconds)
    {
        busyPlayer?.Play();
        bool isLongFrame = isStuttering && dice.Chance(LongFrameChance);
        Frame.Run(isLongFrame ? PickLongFrame() : seconds);
        trail.AddFrame();
    }

    double PickLongFrame() => dice.Range(0.5f, 3);

    Tally Play(int worker, string[] parts)
    {
        WholeGame.Start(prepare: () => Replay.Begin(seed));
        Log.Received += OnLog;
        payments.Start();

        // without a window, battles have no effects by default, and errors in them would be missed
        BattleEffects.IsShown = true;
        places.Prepare();

        // a screen's pages have most buttons in common, so one process tests them all
        var screens = places.All.GroupBy(it => it.Name.Split(':')[0]).Where((_, i) => i % Workers == worker);
        foreach (var place in screens.SelectMany(pages => pages).Where(it => parts.Any(it.Name.Contains)))
            TestPlace(place);

        var fights = places.WholeFights.Where((_, i) => i % Workers == worker);
        foreach (var fight in fights.Where(it => parts.Any(it.Name.Contains)))
            ClickThrough(fight);

        return new Tally(trials, faultCounts.Values.Sum(), trail.End());
    }

    /// <summary>
    /// Clicks on and on from the start of a fight until the player is back on the map. Nothing that opens by itself may be gone before he has
    /// noticed it.
    /// </summary>
    void ClickThrough(RushPlace fight)
    {
        currentStep = fight.Name;
        trials++;
        busyPlayer = new BusyPlayer(dice, fault => Report(fault));

        if (TryEnter(fight))
            finger.Wait(FramesAfterFight);

        busyPlayer = null;
    }

    void TestPlace(RushPlace place)
    {
        currentStep = place.Name;

        if (!TryEnter(place))
            return;

        var targets = FindTargets(place);
        var newTargets = targets.Where(it => kindsTried.Add(it.Kind)).ToList();
        foreach (var target in targets)
            TestTarget(place, target, isNewKind: newTargets.Contains(target));

        PressPairs(place, targets, newTargets.Count > 0 ? PairsPerPlace : 1);
        PressOnAndOn(place, CreateTarget(Key.Enter));
    }

    /// <param name="isNewKind">whether to try all gaps between the clicks, and not only a random one</param>
    void TestTarget(RushPlace place, Target target, bool isNewKind)
    {
        int[] gaps = [0, dice.Next(1, 4), .. doubleClickFrames];
        if (!isNewKind)
            gaps = [dice.Pick(gaps)];

        bool pays = PressTwice(place, target, gaps);
        if (!pays)
            return;

        // a second purchase is presented more briefly, so that its button is available sooner
        var afterPurchase = new RushPlace($"{place.Name} once more", () => place.Enter() && Buy(target));
        PressTwice(afterPurchase, target, gaps);
        PressOnAndOn(place, target);
    }

    /// <summary>Goes to a place. Reports one that can't be reached.</summary>
    bool TryEnter(RushPlace place)
    {
        if (place.Enter())
            return true;

        Report("unavailable", $"unavailable {place.Name}");
        return false;
    }

    void PressPairs(RushPlace place, List<Target> targets, int count)
    {
        var kinds = targets.DistinctBy(it => it.Kind).ToList();
        var pairs = kinds.SelectMany(one => kinds.Where(other => other != one).Select(other => (Target[])[one, other]));
        foreach (var pair in pairs.OrderBy(_ => dice.Next(0, int.MaxValue)).Take(count))
            Press(place, pair, dice.Pick(pairGaps));
    }

    /// <summary>
    /// Presses a button or key again and again, as players do to get through rewards. That may pay repeatedly, but not once other screens have
    /// been open in between.
    /// </summary>
    void PressOnAndOn(RushPlace place, Target target)
    {
        if (!TryEnter(place))
            return;

        trials++;
        currentStep = $"{place.Name}: {target.Name} again and again";
        finger.Wait(PurchaseFrames);

        string screen = ScreenName;
        bool hasPaid = false, hasLeft = false;
        for (int i = 0; i < SeriesLength && !Game.IsQuitting; i++)
        {
            hasLeft |= hasPaid && ScreenName != screen;
            screen = ScreenName;
            payments.Clear();
            Click(target);
            finger.Wait(FramesInSeries);
            if (payments.All.Count > 0 && hasLeft)
                Report($"also pays {string.Join(", ", payments.All)} on {screen}");

            hasPaid |= payments.All.Count > 0;
        }

        DetectLocks();
    }

    bool Buy(Target target)
    {
        Click(target);
        finger.Wait(PurchaseFrames);
        return true;
    }

    /// <summary>Compares two quick clicks with a single one.</summary>
    /// <param name="gaps">frames between the clicks, each tried separately</param>
    /// <returns>whether a click pays for something</returns>
    bool PressTwice(RushPlace place, Target target, int[] gaps)
    {
        var once = Press(place, [target], gap: 0);
        foreach (int gap in gaps)
        {
            var twice = Press(place, [target, target], gap);
            if (twice.Payments.Count > once.Payments.Count)
                Report($"once pays {once.PaymentText}\n    twice {twice.PaymentText}", $"pays {place.Name} {target.Name}");
            else if (HasDifferentResult(once, twice, target) && IsRepeatable(place, target, once, gap))
                Report($"once leads to {once.State}\n    twice within {gap} frames {twice.State}", $"leads {place.Name} {target.Name}");
            else if (twice.Possessions != once.Possessions)
            {
                // fine if two slow clicks have the same effect
                string slowly = Press(place, [target, target], SlowClickFrames).Possessions;
                if (twice.Possessions != slowly)
                {
                    string comparison = $"once {once.Possessions}\n    twice {twice.Possessions}\n    slowly {slowly}";
                    Report(comparison, $"purse {place.Name} {target.Name}");
                }
            }
        }

        return once.Payments.Count > 0;
    }

    /// <summary>
    /// Whether these presses have led to different places. Without a payment only the screen counts, because the second click may press the
    /// same button again, such as an arrow.
    /// </summary>
    static bool HasDifferentResult(Outcome one, Outcome other, Target target)
    {
        if (target.IsRepeated)
            return false;

        return one.Payments.Count > 0 ? other.State != one.State : other.Screen != one.Screen;
    }

    /// <summary>
    /// Whether a single press at the time of the second click leads to the same place as the first. A fight may end between the two, and
    /// where a service answers, screens open at random times.
    /// </summary>
    bool IsRepeatable(RushPlace place, Target target, Outcome once, int gap)
    {
        var placeLater = new RushPlace(place.Name, () =>
        {
            bool hasArrived = place.Enter();
            finger.Wait(gap);
            return hasArrived;
        });
        return !HasDifferentResult(once, Press(placeLater, [target], gap: 0), target);
    }

    static CommonMenu? TopScreen
    {
        get
        {
            var menus = MenuManager.Instance;
            if (!menus.Exists())
                return null;

            return menus.CurrentMenu ?? menus.GetCurrentMenu(MenuManager.MenuPriority.High);
        }
    }

    static string ScreenName => TopScreen?.MenuName ?? "";

    /// <summary>Returns everything that can be pressed.</summary>
    static List<Target> FindTargets(RushPlace place)
    {
        var buttons = Finger.FindButtons().Select(it => new Target(GetName(it), GetKind(it, place), Finger.GetCenter(it.Object)));
        var tiles = Finger.FindTiles().Select(it => new Target($"tile {it.Cell.Coord}", GetKind(it.Cell), it.Position));
        return [.. buttons.Concat(tiles), CreateTarget(Key.Escape), CreateTarget(Key.Enter)];
    }

    static Target CreateTarget(Key key)
    {
        // Escape leaves one screen after another, and without a screen, the first Enter only scrolls the map to the next tile
        bool isRepeated = key == Key.Escape || TopScreen == null;
        var listener = TopScreen?.MainButton?.Get<Button>()?.Clicked?.Method;
        return new Target($"{key}", Kind: (key, TopScreen?.GetType(), listener), Position: default, key, isRepeated);
    }

    /// <summary>Returns an equal key for buttons that do the same.</summary>
    static object GetKind(Selectable it, RushPlace place)
    {
        var listener = (it as Button)?.Clicked?.Method;
        var screen = it.Object.GetInParents<CommonMenu>()?.GetType();
        // a button with a price may sell something else on each page
        string page = it is GreenButton { IsPriced: true } ? place.Name : "";
        return (it.GetType(), listener, screen, page);
    }

    static object GetKind(Cell it) => (it.CanBeOpenedForFuel, it.IsClickableMission, it.HasRewardWaiting);

    /// <summary>Describes what can be pressed now. A fight changes without clicks, so only its screen counts.</summary>
    static string DescribeState()
    {
        if (GameController.Instance.Exists())
            return $"a fight, {ScreenName}";

        var buttons = Finger.FindButtons().Select(it => (it as Button)?.Clicked?.Method.Name ?? it.Object.Name);
        return $"{ScreenName}: {string.Join(' ', buttons.Distinct().Order(StringComparer.Ordinal))}";
    }

    static string GetName(Selectable it) =>
        $"{it.Object.Name} \"{it.Object.GetInChildren<TextV2>().FirstOrDefault()?.Text.Replace('\n', ' ')}\"";

    /// <param name="gap">frames between the presses; 0 for all in one frame</param>
    Outcome Press(RushPlace place, Target[] targets, int gap)
    {
        // without the step before the last one, or the text would keep growing
        string lastStep = currentStep.Split(", after ")[0];
        currentStep = $"on the way to {place.Name}, after {lastStep}";

        if (!TryEnter(place))
            return new Outcome("", [], "", "");

        trials++;
        payments.Clear();
        currentStep = $"{place.Name}: {string.Join(" + ", targets.Select(it => it.Name))}, {gap} frames between";

        GameCenterStub.SignatureSeconds = dice.Pick(answerSeconds);
        foreach (var (i, target) in targets.Index())
        {
            if (i > 0)
                finger.Wait(gap);

            Click(target);
        }

        bool isLongFrame = gap == 0 && dice.Chance(LongPressFrameChance);
        RunFrame(isLongFrame ? PickLongFrame() : Clock.StepLength);
        DetectLocks();
        GameCenterStub.SignatureSeconds = GameCenterStub.DefaultSignatureSeconds;

        var outcome = Game.IsQuitting
            ? new Outcome("quits", [], "", "")
            : new Outcome(Purse.Now, payments.All, ScreenName, DescribeState());
        PlayOn();
        return outcome;
    }

    static void Click(Target target)
    {
        if (target.Key is { } key)
        {
            Input.Press(key);
            Input.Release(key);
            return;
        }

        Input.Press(target.Position);
        Input.Release(target.Position);
    }

    void DetectLocks()
    {
        double lastTouchable = 0, lastVisible = 0, lastIdle = 0;
        for (int frame = 0; frame * Clock.MaxFrameSeconds < SecondsAfterwards && !Game.IsQuitting; frame++)
        {
            RunFrame(Clock.MaxFrameSeconds);
            if (frame % FramesBetweenChecks != 0)
                continue;

            double now = frame * Clock.MaxFrameSeconds;
            var menus = MenuManager.Instance;
            var top = TopScreen;
            if (Finger.FindButtons().Count > 0)
                lastTouchable = now;
            else
                EndDriverSpeech();

            bool isTransparent = top is WindowMenu { CanvasGroup.Opacity: < 0.5f };
            bool isInvisible = top != null && (isTransparent || !top.IsRendering);
            if (!isInvisible)
                lastVisible = now;

            // a screen on top is checked above, so this finds one that is neither open nor closed
            bool isIdle = top != null || !menus.Exists() || menus.AllMenusAreClosedAndNotBusy;
            if (isIdle)
                lastIdle = now;
        }

        if (Game.IsQuitting)
            return;

        string where = $"{Game.Instance.SceneController} with {TopScreen?.MenuName ?? "no screen"}";
        if (lastTouchable < SecondsAfterwards - MaxLockedSeconds)
            Report($"locked: {where}");
        if (lastVisible < SecondsAfterwards - MaxLockedSeconds)
            Report($"the top screen is invisible: {where}");
        if (lastIdle < SecondsAfterwards - MaxLockedSeconds)
            Report($"a screen never finishes opening or closing: {where}");
    }

    /// <summary>Clicks if the driver is talking, who goes on until the player does.</summary>
    void EndDriverSpeech()
    {
        var driverMenu = GameController.Instance?.HudOrNull?.DriverMenu;
        if (driverMenu != null && driverMenu.Driver.CurrentState != Character.State.None)
            finger.Tap(Finger.GetCenter(driverMenu.Object));
    }

    static bool CanLeaveScreen =>
        MenuManager.Instance.Exists() && MenuManager.Instance.CurrentMenu is not (null or QuitConfirmMenu);

    /// <summary>Leaves the screen and presses random things, since the damage may only show later.</summary>
    void PlayOn()
    {
        isStuttering = true;

        var input = new RandomInput(dice, finger);
        for (int i = 0; i < 2 && CanLeaveScreen; i++)
        {
            finger.Press(Key.Escape);
            finger.Wait(20);
        }

        for (int i = 0; i < GesturesAfterwards && !Game.IsQuitting; i++)
            input.Move();

        for (double seconds = 0; seconds < SecondsAfterwards / 2 && !Game.IsQuitting; seconds += Clock.MaxFrameSeconds)
            RunFrame(Clock.MaxFrameSeconds);

        isStuttering = false;
    }

    void OnLog(LogType type, string text, Exception? error)
    {
        bool isError = type is not (LogType.Log or LogType.Warning);
        bool isToolFault = error != null && MapWindows.IsGalleryFault(error);
        if (!isError || isToolFault)
            return;

        string fault = error?.ToString() ?? text;
        string firstLines = string.Join('\n', fault.Split('\n').Take(3));
        Report($"{type}: {fault}", kind: firstLines);
    }

    /// <param name="kind">only a few faults of a kind are printed; null for the fault itself</param>
    void Report(string fault, string? kind = null)
    {
        lock (faultCounts)
        {
            kind ??= fault;
            faultCounts[kind] = faultCounts.GetValueOrDefault(kind) + 1;
            if (faultCounts[kind] <= MaxReports)
                Console.WriteLine($"{currentStep}:\n    {fault}");
        }
    }
}
