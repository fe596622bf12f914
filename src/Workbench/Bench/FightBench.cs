using System.Diagnostics;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>What a battle costs when nobody looks: tests and balancing live on it.</summary>
static class FightBench
{
    const int MissionId = 504;
    const int Battles = 10;

    /// <summary>On the road of the measured battle, both sides together.</summary>
    const int Fighters = 80;
    const int Frames = 600;

    public static double TimesAsFast()
    {
        var mission = MissionsStorage.Instance.GetMission(MissionId)!;
        var plan = MissionPlan.Of(mission);
        long start = Stopwatch.GetTimestamp();
        double played = Enumerable.Range(1, Battles).Sum(seed => Fight.Run(mission, plan, CardPlayer.Policy.Slow, seed).Seconds);
        return played / Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    /// <summary>Milliseconds and bytes of a fixed step with everybody on the road, walking or fighting.</summary>
    public static (double Milliseconds, double Bytes) FullRoad()
    {
        var mission = MissionsStorage.Instance.GetMission(MissionId)!;
        var battle = Fight.Begin(mission, MissionPlan.Of(mission), seed: 1);
        Frame.Run(Clock.StepLength);
        for (int i = 0; i < Fighters; i++)
        {
            var type = i % 2 == 0 ? CreatureType.h_builder : CreatureType.z_cop;
            var team = i % 2 == 0 ? battle.LeftTeam : battle.RightTeam;
            var unit = team.Spawner.SpawnUnit(new Spawner.Options(type, battle.Dice.Range(-150, 200), ZombieSpawner.GetConstRandomZ(), 0))!;
            // nobody falls while it is measured
            unit.Creature!.HealthPoints = new HealthPoints(int.MaxValue, 0);
        }
        for (int i = 0; i < Frames; i++)
            Frame.Run(Clock.StepLength);
        long bytes = GC.GetAllocatedBytesForCurrentThread();
        long start = Stopwatch.GetTimestamp();
        for (int i = 0; i < Frames; i++)
            Frame.Run(Clock.StepLength);
        double milliseconds = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        Frame.Reset();
        return (milliseconds / Frames, (double)bytes / Frames);
    }
}
