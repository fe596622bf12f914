using System.Diagnostics;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Measures memory and waiting times on a tour through all sets: the map of each, and battles before its skylines.</summary>
static class TourBench
{
    /// <param name="SlowestBattle">milliseconds from nothing to a battle's first finished frame</param>
    sealed record Round(double Megabytes, double SlowestBattle);

    const int FramesOfAVisit = 30;

    /// <summary>Every how many frames one is drawn. Without a graphics card drawing takes longest.</summary>
    const int FramesAPicture = 3;

    const double TwoHours = 2 * 60 * 60;
    const int LongRounds = 3;

    static readonly int[] missionsOfASet = [3, 8, 10];

    /// <summary>The first two rounds through all scenes, played once: a process has only one first round.</summary>
    static readonly Lazy<(Round First, Round Second)> rounds = new(static () => (Travel(), Travel()));

    static readonly Lazy<double> percentAfterTwoHours = new(PlayTwoHours);

    /// <summary>Megabytes that the process holds in memory. Without a graphics card the textures are among them.</summary>
    public static double MegabytesAfterOneRound() => rounds.Value.First.Megabytes;

    public static double MegabytesAfterTwoRounds() => rounds.Value.Second.Megabytes;

    /// <summary>Milliseconds to the first frame of the slowest battle in the second round, when the code is compiled.</summary>
    public static double SlowestBattle() => rounds.Value.Second.SlowestBattle;

    /// <summary>Memory after two hours of the game, three rounds through all scenes, in percent of that after the first round.</summary>
    public static double PercentAfterTwoHours() => percentAfterTwoHours.Value;

    static double PlayTwoHours()
    {
        string[] scenes =
        [
            .. SetManager.AllVisibleSetsIds.SelectMany(PagesOf),
            .. Gallery.PagesOfKind<EventBattlePage>(),
            "arena-fight:fight",
            "defence",
        ];
        double secondsOfVisit = TwoHours / LongRounds / scenes.Length;
        var megabytes = new double[LongRounds];
        for (int round = 0; round < LongRounds; round++)
        {
            foreach (string scene in scenes)
                Visit(scene, secondsOfVisit);
            Frame.Reset();
            SceneSwitcher.FreeMemory();
            megabytes[round] = Environment.WorkingSet / 1e6;
            Console.WriteLine($"  round {round + 1}: {megabytes[round]:0} MB");
        }
        return megabytes[^1] / megabytes[0] * 100;
    }

    static Round Travel()
    {
        double slowest = 0;
        foreach (string page in SetManager.AllVisibleSetsIds.SelectMany(PagesOf))
        {
            double milliseconds = Visit(page);
            if (page.StartsWith("land:", StringComparison.Ordinal))
                slowest = Math.Max(slowest, milliseconds);
        }
        double megabytes = Environment.WorkingSet / 1e6;
        Frame.Reset();
        return new Round(megabytes, slowest);
    }

    static IEnumerable<string> PagesOf(int set) => [$"landmark:{set}", .. missionsOfASet.Select(mission => $"land:{set * 100 + mission}")];

    /// <summary>Whether the battle is over. It would go on to the map, which the gallery doesn't have.</summary>
    static bool IsOver => GameController.Instance is { BattleState: not GameController.BattleStateEnum.InProgress };

    /// <param name="seconds">how long it is played without drawing</param>
    /// <returns>milliseconds to the first frame</returns>
    static double Visit(string page, double seconds = 0)
    {
        long start = Stopwatch.GetTimestamp();
        Frame.Reset();
        SceneSwitcher.FreeMemory();
        Screen.Fit(1280, 720);
        Gallery.Start(page, isBare: true);
        Play(1);
        double first = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        for (double played = 0; played < seconds && !IsOver; played += Clock.LongestFrame)
            Frame.Run(Clock.LongestFrame);
        Play(FramesOfAVisit);
        return first;
    }

    static void Play(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            Frame.Run(Clock.StepLength);
            if (i % FramesAPicture == 0)
                Window.Show();
        }
    }
}
