using System.Diagnostics;
using System.Globalization;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Measures the engine's performance. Prints each figure with its limit, and exits with 1 if one is missed.</summary>
static class Bench
{
    const int Runs = 5;
    const double MaxRepeatSeconds = 8;

    /// <param name="Limit">the highest allowed value, or the lowest if more is better</param>
    /// <param name="NeedsWindow">whether it needs a window. The others are measured before one opens</param>
    sealed record Measurement(
        string Name, string Unit, double Limit, Func<double> Measure, bool HigherIsBetter = false, bool NeedsWindow = true)
    {
        public bool Misses(double value) => HigherIsBetter ? value < Limit : value > Limit;
    }

    static readonly Measurement[] all =
    [
        // first, because the others leave something in memory
        new("tour: memory after all eight sets", "MB", 700, TourBench.MegabytesAfterOneRound),
        new("tour: memory after a second round", "MB", 700, TourBench.MegabytesAfterTwoRounds),
        new("tour: memory after two hours, of the first round's", "%", 110, TourBench.PercentAfterTwoHours),
        new("tour: the slowest battle to its first frame", "ms", 500, TourBench.SlowestBattle),
        new("a sprite collected", "ns", 45, DrawingBench.NanosecondsPerSprite),
        new("80 figures posed and collected", "ms", 0.2, FiguresBench.PoseAndCollect),
        new("a battle-like picture at 1280 x 720", "ms", 15, FrameBench.SyntheticFrame),
        new("95 of 100 frames of a late fight at 1280 x 720", "ms", 20, FrameBench.LateFight),
        new("95 of 100 frames at the height of mission 110", "ms", 22, FrameBench.Finale),
        new("95 of 100 frames at the height of mission 811", "ms", 20, FrameBench.Throng),
        new("what rain adds to a frame at 1280 x 720", "ms", 2, FrameBench.Rain),
        new("the slowest window to its first frame", "ms", 50, WindowsBench.SlowestFirstFrame),
        new("95 of 100 frames of an open set, dragged", "ms", 16, FrameBench.DraggedMap),
        new("95 of 100 frames of the book, leafed through", "ms", 16, FrameBench.TurningBook),
        new("95 of 100 frames of the collection, scrolled", "ms", 16, FrameBench.ScrolledCollection),
        new("300 rectangles laid out", "ms", 0.3, CanvasBench.LayOut300Rectangles),
        new("2,000 letters, a frame", "ms", 0.2, TextBench.Draw2000Characters),
        new("5,000 moving objects, a frame", "ms", 0.6, () => ObjectsBench.MovingObjects().Milliseconds),
        new("5,000 moving objects, a frame", "bytes", 0, () => ObjectsBench.MovingObjects().Bytes),
        new("2,000 waiting routines, a frame", "ms", 0.05, () => RoutinesBench.WaitingRoutines().Milliseconds),
        new("2,000 waiting routines, a frame", "bytes", 0, () => RoutinesBench.WaitingRoutines().Bytes),
        new("32 voices, of a core", "%", 3, SoundBench.CpuPercent),
        new("the game's own configuration applied", "ms", 150, ConfigBench.ApplyOwnTable),
        new("3,000 rows of configuration read", "ms", 150, ConfigBench.Apply3000Rows),
        new("80 who fight, a fixed step", "ms", 0.5, () => FightBench.FullRoad().Milliseconds, NeedsWindow: false),
        // attacks and decisions may allocate, plain steps may not
        new("80 who fight, a fixed step", "bytes", 2000, () => FightBench.FullRoad().Bytes, NeedsWindow: false),
        new("80 who walk, a quiet fixed step", "bytes", 0, FightBench.QuietStep, NeedsWindow: false),
        new("80 who fight and show it, a frame", "ms", 1.2, () => FightBench.FullRoad().Milliseconds),
        new("from the start to the map", "s", 2.5, () => ScenesBench.Seconds.Start),
        new("from the map to a battle", "s", 0.5, () => ScenesBench.Seconds.ToBattle),
        new("from a battle to the map", "s", 0.5, () => ScenesBench.Seconds.ToMap),
        new("the longest frame of a sync", "ms", 10, SyncBench.LongestFrame),
        new("a battle without a window, against played", "times", 300, FightBench.SpeedFactor, HigherIsBetter: true, NeedsWindow: false),
    ];

    public static int? Run(string[] args)
    {
        string wanted = string.Join(' ', args);
        var chosen = all.Where(it => it.Name.Contains(wanted, StringComparison.OrdinalIgnoreCase)).ToArray();
        if (chosen.Length == 0)
            return null;
        long start = Stopwatch.GetTimestamp();
        bool misses = Measure([.. chosen.Where(static it => !it.NeedsWindow)], static () => GameContent.Load());
        misses |= Measure([.. chosen.Where(static it => it.NeedsWindow)], OpenWindow);
        Console.WriteLine($"That took {Stopwatch.GetElapsedTime(start):m\\:ss} minutes.");
        return misses ? 1 : 0;
    }

    static void OpenWindow()
    {
        // must come first, or a restart would find all managers already initialised
        FreshStart.Reset();
        Window.Open("Skelmoor workbench", hidden: true);
        Launch.InitManagers();
    }

    /// <returns>whether a figure misses its limit</returns>
    static bool Measure(Measurement[] chosen, Action prepare)
    {
        if (chosen.Length == 0)
            return false;
        prepare();
        bool misses = false;
        foreach (var it in chosen)
            misses |= MeasureAndPrint(it);
        return misses;
    }

    /// <summary>Measures one figure and prints its row, followed by the measurement's own output.</summary>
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
        bool misses = true;
        string result;
        long start = Stopwatch.GetTimestamp();
        try
        {
            double best = MeasureBest(it);
            misses = it.Misses(best);
            result = string.Create(CultureInfo.InvariantCulture,
                $"{best,8:0.###} {it.Unit,-5}  limit {it.Limit,5:0.###}  {(misses ? "over" : ""),-4}");
        }
        catch (Exception error)
        {
            result = $"failed: {error.Message}";
        }
        Console.SetOut(output);
        Console.SetError(errors);
        Console.WriteLine($"{result}  {Stopwatch.GetElapsedTime(start).TotalSeconds,4:0} s");
        Console.Write(details);
        return misses;
    }

    /// <summary>Repeats a short measurement and returns the best result, since other programs may slow it down.</summary>
    static double MeasureBest(Measurement it)
    {
        long start = Stopwatch.GetTimestamp();
        double best = it.Measure();
        for (int run = 1; run < Runs && Stopwatch.GetElapsedTime(start).TotalSeconds < MaxRepeatSeconds; run++)
            best = it.HigherIsBetter ? Math.Max(best, it.Measure()) : Math.Min(best, it.Measure());
        return best;
    }
}
