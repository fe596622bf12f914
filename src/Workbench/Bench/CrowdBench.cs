using System.Diagnostics;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>How much faster than played the crowd fights when nobody looks: what tests and balancing live on.</summary>
static class CrowdBench
{
    const int Fighters = 80;
    const double Seconds = 120;

    public static double TimesAsFast()
    {
        Frame.Reset();
        var crowd = new SceneObject("crowd").Add(new Crowd { Size = Fighters });
        crowd.Fill();
        long start = Stopwatch.GetTimestamp();
        for (double played = 0; played < Seconds; played += Clock.LongestFrame)
            Frame.Run(Clock.LongestFrame);
        double seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        Frame.Reset();
        return Seconds / seconds;
    }
}
