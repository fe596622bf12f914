using System.Diagnostics;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Measures battles without drawing, as in tests and balancing.</summary>
static class FightBench
{
    const int MissionId = 504;
    const int Battles = 10;

    /// <summary>Units on the road in the measured battle, on both sides together.</summary>
    const int Fighters = 80;

    const int Frames = 600, QuietFrames = 240;

    /// <summary>How many times faster than real time a battle runs without a window.</summary>
    public static double SpeedFactor()
    {
        var mission = MissionsStorage.Instance.Missions[MissionId];
        var plan = MissionPlan.ForMission(mission);
        long start = Stopwatch.GetTimestamp();
        double playedSeconds = 0;
        for (int seed = 1; seed <= Battles; seed++)
            playedSeconds += Fight.Run(mission, plan, CardPlayer.Policy.Ordinary, seed).Seconds;

        return playedSeconds / Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    /// <summary>Milliseconds and bytes per fixed step with a full road.</summary>
    public static (double Milliseconds, double Bytes) FullRoad()
    {
        FillRoad(people: new FloatRange(-150, 200), zombies: new FloatRange(-150, 200));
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

    /// <summary>Bytes in the median step while both sides still walk towards each other.</summary>
    public static double QuietStep()
    {
        FillRoad(people: new FloatRange(-180, -150), zombies: new FloatRange(300, 400));

        var bytes = new long[QuietFrames];
        for (int i = 0; i < QuietFrames; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            Frame.Run(Clock.StepLength);
            bytes[i] = GC.GetAllocatedBytesForCurrentThread() - before;
        }

        Frame.Reset();
        Array.Sort(bytes);
        return bytes[QuietFrames / 2];
    }

    static void FillRoad(FloatRange people, FloatRange zombies)
    {
        var mission = MissionsStorage.Instance.Missions[MissionId];
        var battle = Fight.Begin(mission, MissionPlan.ForMission(mission), seed: 1);
        Frame.Run(Clock.StepLength);

        var random = new Random(1);
        for (int i = 0; i < Fighters; i++)
        {
            var (team, type, spread) = i % 2 == 0
                ? (battle.LeftTeam, CreatureType.h_builder, people)
                : (battle.RightTeam, CreatureType.z_cop, zombies);
            var options = new Spawner.Options(type, spread.GetRandom(random), ZombieSpawner.GetConstRandomZ(), level: 0);
            var unit = team.Spawner.SpawnUnit(options)!;
            // no unit dies while it is measured
            unit.Creature.HealthPoints = new HealthPoints(int.MaxValue, shieldMax: 0);
        }
    }
}
