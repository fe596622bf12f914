using System.Diagnostics;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>How much faster than played a battle is fought when nobody looks: what tests and balancing live on.</summary>
static class FightBench
{
    const int MissionId = 504;
    const int Battles = 10;

    public static double TimesAsFast()
    {
        var mission = MissionsStorage.Instance.GetMission(MissionId)!;
        var plan = MissionPlan.Of(mission);
        long start = Stopwatch.GetTimestamp();
        double played = Enumerable.Range(1, Battles).Sum(seed => Fight.Run(mission, plan, CardPlayer.Policy.Slow, seed).Seconds);
        return played / Stopwatch.GetElapsedTime(start).TotalSeconds;
    }
}
