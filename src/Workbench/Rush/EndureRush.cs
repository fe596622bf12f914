using System.Diagnostics;
using System.Globalization;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Presses each button twice, and buttons and keys in pairs, within one frame or a few, wherever a player can be, and then plays on.
/// Nothing may be thrown or stand still, two clicks in a hurry may not pay what one wouldn't, and where one pays, the second changes
/// nothing.
/// </summary>
sealed class EndureRush
{
    /// <summary>Seconds for which the game is watched after a press.</summary>
    const double Afterwards = 16;

    /// <summary>The game is locked if nothing can be touched for this long at the end.</summary>
    const double LongestRest = 8;

    /// <summary>Processes that share the places: as many on every machine, so that a seed always gives the same trials.</summary>
    const int Lanes = 6;

    const int PairsAPlace = 5, GesturesAfterwards = 4, FramesBetweenLooks = 10, TimesTold = 2;

    /// <summary>Frames between two clicks that are both meant.</summary>
    const int CalmFrames = 90;

    /// <summary>Frames after which whatever a purchase shows is over.</summary>
    const int FramesOfShow = 400;

    /// <summary>Frames between the two clicks of a hand's double click, a quick one and a slow one.</summary>
    static readonly int[] handFrames = [8, 14];

    /// <summary>How often a frame takes long while the player goes on playing.</summary>
    const float Stutter = 0.02f;

    sealed record Tally(int Trials, int Faults, string Trail);

    /// <param name="Kind">the same for buttons that do the same, of which only one is tried</param>
    sealed record Target(string Name, object Kind, Vector2 At, Key? Key = null);

    /// <param name="Owned">what the player has afterwards</param>
    /// <param name="Sight">what he could press then</param>
    sealed record Outcome(string Owned, IReadOnlyList<string> Payments, string Sight)
    {
        public string Paid => string.Join(", ", Payments);
    }

    readonly Dictionary<string, int> faults = [];
    readonly Payments payments = new();
    readonly HashSet<object> kindsTried = [];
    readonly Trail trail = new();
    readonly int seed;
    readonly Dice dice;
    readonly RushPlaces places;
    readonly Finger finger;
    string doing = "the start";
    bool isStuttering;
    int trials;

    EndureRush(int seed)
    {
        this.seed = seed;
        dice = new Dice(seed);
        places = new RushPlaces(seed, Pass);
        finger = new Finger(() => Pass(Clock.StepLength));
    }

    /// <param name="seed">plays the same way again; null draws one</param>
    /// <param name="part">of the names of the places, such as "pause"; several with commas between them, an empty one takes all</param>
    public static int Run(int? seed = null, string part = "")
    {
        int chosen = seed ?? Random.Shared.Next(10_000);
        Console.WriteLine($"seed {chosen}");
        var stopwatch = Stopwatch.StartNew();
        var tallies = Enumerable.Range(0, Lanes).AsParallel().AsOrdered().WithDegreeOfParallelism(Lanes)
            .Select(lane => ChildProcess.Ask<Tally>("endure", "rush", $"{chosen}", "--lane", $"{lane}", part)).ToList();
        int faults = tallies.Sum(static it => it.Faults);
        Console.WriteLine($"trials {tallies.Sum(static it => it.Trials)}, faults {faults}, "
            + $"trails {string.Join(' ', tallies.Select(static it => it.Trail))}  ({stopwatch.Elapsed.TotalSeconds:0} s)");
        return faults == 0 ? 0 : 1;
    }

    /// <summary>Tries one share of the places, in a child process.</summary>
    public static int RunLane(int seed, int lane, string part)
    {
        ChildProcess.Answer(TrialFolder.Use(() => new EndureRush(seed).Play(lane, part.Split(','))));
        return 0;
    }

    void Pass(double seconds)
    {
        Frame.Run(isStuttering && dice.Happens(Stutter) ? DrawLongFrame() : seconds);
        trail.Follow();
    }

    double DrawLongFrame() => dice.Range(0.5f, 3);

    Tally Play(int lane, string[] parts)
    {
        WholeGame.Start(prepare: () => Replay.Begin(seed));
        Log.Received += Note;
        payments.Listen();
        BattleEffects.IsShown = true;
        places.Prepare();
        // pages of one screen have most buttons in common
        var screens = places.All.GroupBy(static it => it.Name.Split(':')[0]).Where((_, i) => i % Lanes == lane);
        foreach (var place in screens.SelectMany(static it => it).Where(it => parts.Any(it.Name.Contains)))
            Try(place);
        return new Tally(trials, faults.Values.Sum(), trail.End());
    }

    void Try(RushPlace place)
    {
        doing = place.Name;
        if (!place.Enter())
        {
            Console.WriteLine($"{place.Name}: not to be had");
            return;
        }
        var targets = FindTargets(place);
        var fresh = targets.Where(it => kindsTried.Add(it.Kind)).ToList();
        foreach (var target in fresh)
        {
            // what was shown once is shorter the next time, and the price sooner back
            if (PressTwice(place, target))
                PressTwice(new RushPlace($"{place.Name} once more", () => place.Enter() && Buy(target)), target);
        }
        var pairs = targets.SelectMany(one => targets.Where(other => other != one).Select(other => (Target[])[one, other]));
        foreach (var pair in pairs.OrderBy(_ => dice.Next(0, int.MaxValue)).Take(fresh.Count > 0 ? PairsAPlace : 1))
            Press(place, pair, dice.Any((int[])[0, 0, 1, 2]));
    }

    bool Buy(Target target)
    {
        Click(target);
        finger.Wait(FramesOfShow);
        return true;
    }

    /// <returns>whether it pays</returns>
    bool PressTwice(RushPlace place, Target target)
    {
        var once = Press(place, [target], gap: 0);
        foreach (int gap in (int[])[0, dice.Next(1, 4), .. handFrames])
        {
            var twice = Press(place, [target, target], gap);
            if (twice.Payments.Count > once.Payments.Count)
                Tell($"once pays {once.Paid}\n    twice {twice.Paid}", $"pays {place.Name} {target.Name}");
            else if (once.Payments.Count > 0 && twice.Sight != once.Sight)
                Tell($"once leads to {once.Sight}\n    twice {twice.Sight}", $"leads {place.Name} {target.Name}");
            else if (twice.Owned != once.Owned)
            {
                // a second click that is meant may change more
                string calmly = Press(place, [target, target], CalmFrames).Owned;
                if (twice.Owned != calmly)
                    Tell($"once {once.Owned}\n    twice {twice.Owned}\n    calmly {calmly}", $"purse {place.Name} {target.Name}");
            }
        }
        return once.Payments.Count > 0;
    }

    static CommonMenu? TopScreen
    {
        get
        {
            if (MenuManager.Instance is not { Destroyed: false } menus)
                return null;
            return menus.CurrentMenu ?? menus.GetCurrentMenu(MenuManager.MenuPriority.High);
        }
    }

    /// <summary>Returns all that can be pressed, one of each kind.</summary>
    static List<Target> FindTargets(RushPlace place) =>
    [
        .. Finger.FindButtons().Select(it => new Target(NameOf(it), KindOf(it, place), Finger.MiddleOf(it.Object)))
            .Concat(Finger.FindTiles().Select(static it => new Target($"tile {it.Cell.Coord}", KindOf(it.Cell), it.At)))
            .DistinctBy(static it => it.Kind),
        .. ((Key[])[Key.Escape, Key.Enter]).Select(static key => new Target($"{key}", (key, TopScreen?.GetType()), default, key)),
    ];

    /// <summary>Returns what buttons have in common that do the same. A priced one may sell another thing on each page.</summary>
    static object KindOf(Selectable it, RushPlace place) => (it.GetType(), (it as Button)?.Clicked?.Method,
        it.Object.GetInParents<CommonMenu>()?.GetType(), it is GreenButton { IsPriced: true } ? place.Name : "");

    static object KindOf(Cell it) => (it.CanBeOpenedForFuel, it.IsClickableMission, it.HasRewardWaiting);

    /// <summary>Says what can be pressed now. A fight goes on by itself, so there only the screen counts.</summary>
    static string DescribeSight()
    {
        if (GameController.Instance.Exists())
            return $"a fight, {TopScreen?.MenuName}";
        var buttons = Finger.FindButtons().Select(static it => (it as Button)?.Clicked?.Method.Name ?? it.Object.Name);
        return $"{TopScreen?.MenuName}: {string.Join(' ', buttons.Distinct().Order(StringComparer.Ordinal))}";
    }

    static string NameOf(Selectable it) =>
        $"{it.Object.Name} \"{it.Object.GetInChildren<TextV2>().FirstOrDefault()?.Text.Replace('\n', ' ')}\"";

    /// <param name="gap">frames between the two; with none they fall into one, which may be a long one</param>
    Outcome Press(RushPlace place, Target[] targets, int gap)
    {
        doing = $"on the way to {place.Name}, after {doing.Split(", after ")[0]}";
        if (!place.Enter())
            return new Outcome("", [], "");
        trials++;
        payments.Clear();
        doing = $"{place.Name}: {string.Join(" + ", targets.Select(static it => it.Name))}, {gap} frames between";
        foreach (var (i, target) in targets.Index())
        {
            if (i > 0)
                finger.Wait(gap);
            Click(target);
        }
        Pass(gap == 0 && dice.Happens(0.3f) ? DrawLongFrame() : Clock.StepLength);
        Watch();
        var outcome = Game.IsQuitting ? new Outcome("quits", [], "") : new Outcome(Purse.Now, payments.Made, DescribeSight());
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
        Input.Press(target.At);
        Input.Release(target.At);
    }

    void Watch()
    {
        double lastTouchable = 0, lastVisible = 0, lastIdle = 0;
        for (int frame = 0; frame * Clock.LongestFrame < Afterwards && !Game.IsQuitting; frame++)
        {
            Pass(Clock.LongestFrame);
            if (frame % FramesBetweenLooks != 0)
                continue;
            double now = frame * Clock.LongestFrame;
            var menus = MenuManager.Instance;
            var top = TopScreen;
            if (Finger.FindButtons().Count > 0)
                lastTouchable = now;
            else if (GameController.Instance is { HudOrNull: { DriverMenu.Driver.CurrentState: not Character.State.None } hud })
                // the driver talks until the player clicks anywhere
                finger.Tap(Finger.MiddleOf(hud.DriverMenu.Object));
            if (top == null || top.IsRendering && top is not WindowMenu { CanvasGroup.Opacity: < 0.5f })
                lastVisible = now;
            if (top != null || !menus.Exists() || menus.AllMenusAreClosedAndNotBusy)
                lastIdle = now;
        }
        if (Game.IsQuitting)
            return;
        string where = $"{Game.Instance.SceneController} with {TopScreen?.MenuName ?? "no screen"}";
        if (lastTouchable < Afterwards - LongestRest)
            Tell($"locked: {where}");
        if (lastVisible < Afterwards - LongestRest)
            Tell($"can't be seen: {where}");
        if (lastIdle < Afterwards - LongestRest)
            Tell($"a screen never ends to come or go: {where}");
    }

    /// <summary>Lets the player leave the screen, fight, and press this and that: what a click has spoilt may only show later.</summary>
    void PlayOn()
    {
        isStuttering = true;
        var hand = new RandomInput(dice, finger);
        for (int i = 0; i < 2 && MenuManager.Instance.Exists() && MenuManager.Instance.CurrentMenu is not (null or QuitConfirmMenu); i++)
        {
            finger.Press(Key.Escape);
            finger.Wait(20);
        }
        for (int i = 0; i < GesturesAfterwards && !Game.IsQuitting; i++)
            hand.Move();
        for (double at = 0; at < Afterwards / 2 && !Game.IsQuitting; at += Clock.LongestFrame)
            Pass(Clock.LongestFrame);
        isStuttering = false;
    }

    void Note(LogType type, string text, Exception? error)
    {
        if (type is not (LogType.Log or LogType.Warning) && (error == null || !MapWindows.IsFaultOfPage(error)))
            Tell($"{type}: {error?.ToString() ?? text}", string.Join('\n', (error?.ToString() ?? text).Split('\n').Take(3)));
    }

    /// <param name="kind">the same is told a few times, for another way there may say more</param>
    void Tell(string fault, string? kind = null)
    {
        lock (faults)
        {
            kind ??= fault;
            faults[kind] = faults.GetValueOrDefault(kind) + 1;
            if (faults[kind] <= TimesTold)
                Console.WriteLine($"{doing}:\n    {fault}");
        }
    }
}
