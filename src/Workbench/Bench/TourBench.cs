using System.Diagnostics;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>A journey through all sets: the map of each, and battles before its skylines.</summary>
static class TourBench
{
    /// <param name="SlowestBattle">milliseconds from nothing to a battle's first finished frame</param>
    sealed record Round(double Megabytes, double SlowestBattle);

    const int FramesOfAVisit = 30;

    static readonly int[] missionsOfASet = [3, 8, 10];

    /// <summary>There is only one first round in the life of a process.</summary>
    static readonly Lazy<(Round First, Round Second)> rounds = new(static () => (Travel(), Travel()));

    /// <summary>Resident, so without a graphics card the textures count too.</summary>
    public static double MegabytesAfterOneRound() => rounds.Value.First.Megabytes;

    public static double MegabytesAfterTwoRounds() => rounds.Value.Second.Megabytes;

    /// <summary>In the second round the code is compiled, but each set's textures are read anew.</summary>
    public static double SlowestBattle() => rounds.Value.Second.SlowestBattle;

    static Round Travel()
    {
        double slowest = 0;
        foreach (int set in SetManager.AllVisibleSetsIds)
        {
            Visit($"landmark:{set}");
            slowest = Math.Max(slowest, missionsOfASet.Max(mission => Visit($"land:{set * 100 + mission}")));
        }
        double megabytes = Environment.WorkingSet / 1e6;
        Frame.Reset();
        return new Round(megabytes, slowest);
    }

    /// <returns>milliseconds to the first frame</returns>
    static double Visit(string page)
    {
        long start = Stopwatch.GetTimestamp();
        Frame.Reset();
        SceneSwitcher.FreeMemory();
        Screen.Fit(1280, 720);
        Gallery.Start(page, isBare: true);
        Play(1);
        double first = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        Play(FramesOfAVisit);
        return first;
    }

    static void Play(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            Frame.Run(Clock.StepLength);
            Window.Show();
        }
    }
}
