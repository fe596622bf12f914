using System.Diagnostics;
using System.Globalization;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Measures the engine's performance. Prints each value with its limit, and exits with 1 if one is missed.</summary>
static class Bench
{
    const int MaxRuns = 5;
    const double MaxRepeatSeconds = 8;

    /// <param name="Limit">the highest allowed value, or the lowest if more is better</param>
    /// <param name="NeedsWindow">whether it needs a window. The others are measured before one opens</param>
    sealed record Measurement(
        string Name, string Unit, double Limit, Func<double> Measure, bool HigherIsBetter = false, bool NeedsWindow = true)
    {
        public bool MissesLimit(double value) => HigherIsBetter ? value < Limit : value > Limit;
    }

    static readonly Measurement[] all =
    [
        // before all others that need a window, because those leave something in memory
        new("tour: memory after all eight sets", "MB", 700, TourBench.MegabytesAfterOneRound),
        new("tour: memory after a second round", "MB", 700, TourBench.MegabytesAfterTwoRounds),
        new("tour: memory after two hours, compared to 80 minutes", "%", 110, TourBench.PercentAfterTwoHours),
        new("tour: slowest start of a battle", "ms", 500, TourBench.SlowestBattleStart),
        new("collect a sprite for drawing", "ns", 45, DrawingBench.NanosecondsPerSprite),
        new("pose and collect 80 figures", "ms", 0.2, FiguresBench.PoseAndCollect),
        new("frame with as many sprites as a battle", "ms", 15, FrameBench.SyntheticFrame),
        new("95th percentile frame: battle before its last wave", "ms", 20, FrameBench.LateFight),
        new("95th percentile frame: last wave of mission 110", "ms", 22, FrameBench.Finale),
        new("95th percentile frame: 40 units in mission 811", "ms", 20, FrameBench.Throng),
        new("frame: extra time for rain", "ms", 2, FrameBench.Rain),
        new("slowest first frame of a window", "ms", 50, WindowsBench.SlowestFirstFrame),
        new("95th percentile frame: dragging the map", "ms", 16, FrameBench.DraggedMap),
        new("95th percentile frame: turning pages of the book", "ms", 16, FrameBench.TurningBook),
        new("95th percentile frame: scrolling the collection", "ms", 16, FrameBench.ScrolledCollection),
        new("lay out 300 rectangles", "ms", 0.3, CanvasBench.LayOut300Rectangles),
        new("frame with 2,000 letters", "ms", 0.2, TextBench.Draw2000Characters),
        new("frame with 5,000 moving objects", "ms", 0.6, () => ObjectsBench.MovingObjects().Milliseconds),
        new("frame with 5,000 moving objects", "bytes", 0, () => ObjectsBench.MovingObjects().Bytes),
        new("frame with 2,000 waiting routines", "ms", 0.05, () => RoutinesBench.WaitingRoutines().Milliseconds),
        new("frame with 2,000 waiting routines", "bytes", 0, () => RoutinesBench.WaitingRoutines().Bytes),
        new("mix 32 sounds, share of a core", "%", 3, SoundBench.CpuPercent),
        new("read the game's own configuration", "ms", 150, ConfigBench.ApplyOwnTable),
        new("read 3,000 rows of configuration", "ms", 150, ConfigBench.Apply3000Rows),
        new("fixed step with 80 fighting units", "ms", 0.5, () => FightBench.FullRoad().Milliseconds, NeedsWindow: false),
        // attacks and decisions may allocate, plain steps may not
        new("fixed step with 80 fighting units", "bytes", 2000, () => FightBench.FullRoad().Bytes, NeedsWindow: false),
        new("fixed step with 80 walking units", "bytes", 0, FightBench.QuietStep, NeedsWindow: false),
        new("frame with 80 fighting units and their effects", "ms", 1.2, () => FightBench.FullRoad().Milliseconds),
        new("from program start to map", "s", 2.5, () => ScenesBench.Seconds.Start),
        new("from map to battle", "s", 0.5, () => ScenesBench.Seconds.ToBattle),
        new("from battle to map", "s", 0.5, () => ScenesBench.Seconds.ToMap),
        new("longest frame during a sync", "ms", 10, SyncBench.LongestFrame),
        new("battle without a window, compared to real time", "times", 300, FightBench.SpeedFactor,
            HigherIsBetter: true, NeedsWindow: false),
    ];

    /// <returns>the exit code; null if the arguments are invalid</returns>
    public static int? Run(string[] args)
    {
        string filter = string.Join(' ', args);
        var chosen = all.Where(it => it.Name.Contains(filter, StringComparison.OrdinalIgnoreCase)).ToArray();
        if (chosen.Length == 0)
            return null;

        long start = Stopwatch.GetTimestamp();
        bool missesLimit = Measure([.. chosen.Where(it => !it.NeedsWindow)], () => GameContent.Load());
        missesLimit |= Measure([.. chosen.Where(it => it.NeedsWindow)], StartInWindow);
        Console.WriteLine($"That took {Stopwatch.GetElapsedTime(start):m\\:ss} minutes.");

        return missesLimit ? 1 : 0;
    }

    static void StartInWindow()
    {
        // measurements that restart the game return to the state at the first reset, so the managers mustn't be initialised yet
        FreshStart.Reset();
        Window.Open("Skelmoor workbench", hidden: true);
        Launch.InitManagers();
    }

    /// <returns>whether a value misses its limit</returns>
    static bool Measure(Measurement[] chosen, Action prepare)
    {
        if (chosen.Length == 0)
            return false;

        prepare();
        bool missesLimit = false;
        foreach (var it in chosen)
            missesLimit |= MeasureAndPrint(it);

        return missesLimit;
    }

    /// <summary>Measures one value and prints its row, followed by the measurement's own output.</summary>
    /// <returns>whether it misses its limit or fails</returns>
    static bool MeasureAndPrint(Measurement it)
    {
        // printed first, to identify a measurement that hangs
        Console.Write($"{it.Name,-52} ");

        var output = Console.Out;
        var errors = Console.Error;
        var details = new StringWriter();
        Console.SetOut(details);
        Console.SetError(details);

        bool missesLimit = true;
        string result;
        long start = Stopwatch.GetTimestamp();
        try
        {
            double best = MeasureBest(it);
            missesLimit = it.MissesLimit(best);
            result = string.Create(CultureInfo.InvariantCulture,
                $"{best,8:0.###} {it.Unit,-5}  limit {it.Limit,5:0.###}  {(missesLimit ? "over" : ""),-4}");
        }
        catch (Exception error)
        {
            result = $"failed: {error.Message}";
        }

        Console.SetOut(output);
        Console.SetError(errors);
        Console.WriteLine($"{result}  {Stopwatch.GetElapsedTime(start).TotalSeconds,4:0} s");
        Console.Write(details);

        return missesLimit;
    }

    /// <summary>
    /// Repeats a short measurement and returns the best result, since other programs may slow it down. If the game itself is slow now and
    /// then, that goes unseen.
    /// </summary>
    static double MeasureBest(Measurement it)
    {
        long start = Stopwatch.GetTimestamp();
        double best = it.Measure();
        for (int run = 1; run < MaxRuns && Stopwatch.GetElapsedTime(start).TotalSeconds < MaxRepeatSeconds; run++)
            best = it.HigherIsBetter ? Math.Max(best, it.Measure()) : Math.Min(best, it.Measure());

        return best;
    }
}
