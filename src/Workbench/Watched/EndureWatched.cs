using System.Diagnostics;
using System.Globalization;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Fights every mission, the events and the arena with all screens and effects, as fast as possible. Then opens all windows on top of each
/// other. Nothing may throw, log an error or leak objects.
/// </summary>
sealed class EndureWatched
{
    /// <summary>Fights after which the player returns to the map, to see whether they have broken it.</summary>
    const int FightsBetweenMapVisits = 12;

    const int MapFrames = 200;

    readonly int seed;
    readonly Dice dice;
    readonly PlayMonitor monitor;
    readonly Finger finger;
    readonly WatchedFight fight;
    readonly Stopwatch stopwatch = Stopwatch.StartNew();
    string place = "the start";
    double playedSeconds;

    EndureWatched(int seed)
    {
        this.seed = seed;
        dice = new Dice(seed);
        monitor = new PlayMonitor { FaultContext = () => [$"in {place}"] };
        finger = new Finger(() => RunFrame(Clock.StepLength));
        fight = new WatchedFight(dice, monitor, RunFrame);
    }

    /// <param name="seed">makes runs repeatable; null for a random one</param>
    /// <param name="part">part of the fights' names, such as "mission 508"; empty for all fights and the windows</param>
    public static int Run(int? seed = null, string part = "")
    {
        int chosenSeed = seed ?? Random.Shared.Next(10_000);
        Console.WriteLine($"seed {chosenSeed}");
        return TempDataFolder.Use(() => new EndureWatched(chosenSeed).Play(part)) ? 0 : 1;
    }

    void RunFrame(double seconds)
    {
        playedSeconds += seconds;
        Frame.Run(seconds);
        monitor.Update();
    }

    /// <returns>false if there were faults</returns>
    bool Play(string part)
    {
        WholeGame.Start(prepare: () => Replay.Begin(seed));

        // without a window, battles have no effects by default, and errors in them would be missed
        BattleEffects.IsShown = true;
        while (Game.Instance.SceneController == null)
            finger.Wait();

        GoToMap(FightList.UnlockAll);

        var fights = new FightList(dice).GetShuffled().Where(it => it.Name.Contains(part, StringComparison.Ordinal)).ToList();
        foreach (var (i, plannedFight) in fights.Index())
        {
            place = $"fight {i + 1}, {plannedFight.Name}";
            fight.Play(plannedFight);
            if (i % FightsBetweenMapVisits == FightsBetweenMapVisits - 1)
                VisitMap();
        }

        place = "the windows";
        if (part is "" or "windows")
            new WindowStack(dice, finger, monitor).Play(GoToMap);

        place = "the end";
        GoToMap(() => { });
        finger.Wait(MapFrames);

        foreach (string leak in LeakFinder.Find())
            monitor.ReportFault($"leaked: {leak}");

        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{monitor.Totals}; {fights.Count} fights, {playedSeconds / 3600:0.0} hours of play, trail {monitor.EndTrail()}"
            + $"  ({stopwatch.Elapsed.TotalSeconds:0} s)"));
        return monitor.FaultCount == 0;
    }

    void VisitMap()
    {
        place = "the map after " + place;
        GoToMap(() => { });
        finger.Wait(MapFrames);
    }

    void GoToMap(Action betweenScenes) => fight.GoTo(SceneSwitcher.Scene.Map, betweenScenes);
}
