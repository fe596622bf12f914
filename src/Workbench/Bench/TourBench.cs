using System.Diagnostics;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Measures memory and loading times on a tour through all sets, with the map and some battles of each.</summary>
static class TourBench
{
    /// <param name="SlowestBattleStart">milliseconds until a battle's first frame is finished</param>
    sealed record Round(double Megabytes, double SlowestBattleStart);

    const int FramesPerVisit = 30;

    /// <summary>Every third frame is drawn, since drawing is slow without a graphics card.</summary>
    const int FramesPerDraw = 3;

    const double TwoHours = 2 * 60 * 60;
    const int LongRounds = 3;

    /// <summary>The missions of each set for which the gallery has a page "land:".</summary>
    static readonly int[] missionNumbers = [3, 8, 10];

    /// <summary>The first two rounds through all scenes. A process has only one first round.</summary>
    static readonly Lazy<(Round First, Round Second)> rounds = new(() => (PlayRound(), PlayRound()));

    static readonly Lazy<double> percentAfterTwoHours = new(PlayTwoHours);

    /// <summary>The process's memory in megabytes. Without a graphics card this includes the textures.</summary>
    public static double MegabytesAfterOneRound() => rounds.Value.First.Megabytes;

    public static double MegabytesAfterTwoRounds() => rounds.Value.Second.Megabytes;

    /// <summary>
    /// Milliseconds to the first frame of the slowest battle in the second round, when the code is compiled but each set's textures are
    /// loaded again.
    /// </summary>
    public static double SlowestBattleStart() => rounds.Value.Second.SlowestBattleStart;

    /// <summary>
    /// Memory after two hours of play, in percent of the memory after the second of three rounds. During the first the system still gives
    /// the process more memory than its objects need.
    /// </summary>
    public static double PercentAfterTwoHours() => percentAfterTwoHours.Value;

    static double PlayTwoHours()
    {
        string[] scenes =
        [
            .. SetManager.AllVisibleSetsIds.SelectMany(GetPages),
            .. Gallery.GetPageNamesOfType<EventBattlePage>(),
            "arena-fight:fight",
            "defence",
        ];
        double secondsPerVisit = TwoHours / LongRounds / scenes.Length;
        var megabytes = new double[LongRounds];
        for (int round = 0; round < LongRounds; round++)
        {
            foreach (string scene in scenes)
                Visit(scene, secondsPerVisit);

            Frame.Reset();
            SceneSwitcher.FreeMemory();
            megabytes[round] = Environment.WorkingSet / 1e6;
            Console.WriteLine($"  round {round + 1}: {megabytes[round]:0} MB");
        }

        return megabytes[2] / megabytes[1] * 100;
    }

    static Round PlayRound()
    {
        double slowest = 0;
        foreach (string page in SetManager.AllVisibleSetsIds.SelectMany(GetPages))
        {
            double milliseconds = Visit(page);
            if (page.StartsWith("land:", StringComparison.Ordinal))
                slowest = Math.Max(slowest, milliseconds);
        }

        double megabytes = Environment.WorkingSet / 1e6;
        Frame.Reset();
        return new Round(megabytes, slowest);
    }

    static IEnumerable<string> GetPages(int set) => [$"landmark:{set}", .. missionNumbers.Select(mission => $"land:{set * 100 + mission}")];

    /// <summary>Whether the battle is over. Next would come the map, which the gallery doesn't have.</summary>
    static bool IsBattleOver => GameController.Instance is { IsInProgress: false };

    /// <param name="seconds">played without drawing</param>
    /// <returns>milliseconds to the first frame</returns>
    static double Visit(string page, double seconds = 0)
    {
        long start = Stopwatch.GetTimestamp();

        // as the game does between scenes
        Frame.Reset();
        SceneSwitcher.FreeMemory();
        Screen.Fit(1280, 720);
        Gallery.Start(page, isBarHidden: true);
        Play(1);

        double first = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        for (double played = 0; played < seconds && !IsBattleOver; played += Clock.MaxFrameSeconds)
            Frame.Run(Clock.MaxFrameSeconds);

        Play(FramesPerVisit);
        return first;
    }

    static void Play(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            Frame.Run(Clock.StepLength);
            if (i % FramesPerDraw == 0)
                Window.Show();
        }
    }
}
