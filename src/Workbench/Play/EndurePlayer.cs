using System.Diagnostics;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Plays the game for an hour by random taps, without a window. Wins some missions every few minutes, to reach the whole campaign. With an
/// even seed, most of them are already won at the start.
/// </summary>
static class EndurePlayer
{
    const double Minutes = 60, SecondsBetweenLeaps = 240;
    const int MissionsPerLeap = 7, LateGameMissions = 80;
    const int MaxExtraLevels = 5;

    /// <summary>Given to the player with each leap, since he spends more in this hour than he earns.</summary>
    const string Allowance = "Coins 6000;Prem 600;xp 2500;item_bread 2;item_brush 2;item_radio 2;item_tablets 2";

    /// <param name="seed">makes runs repeatable; null for a random one</param>
    public static int Run(int? seed = null)
    {
        int chosenSeed = seed ?? Random.Shared.Next(10_000);
        Console.WriteLine($"seed {chosenSeed}");
        return TempDataFolder.Use(() => Play(chosenSeed)) ? 0 : 1;
    }

    /// <returns>false if there were faults</returns>
    static bool Play(int seed)
    {
        var dice = new Dice(seed);
        bool isLateGame = seed % 2 == 0;
        var stopwatch = Stopwatch.StartNew();
        var monitor = new PlayMonitor();
        WholeGame.Start(prepare: () => Replay.Begin(seed));

        // without a window, battles have no effects by default, and errors in them would be missed
        BattleEffects.IsShown = true;
        SceneSwitcher.Instance.BeforeSceneLoad += () => PlanBattle(dice);

        var input = new RandomInput(dice, new Finger(PlayFrame));
        double end = Clock.Unscaled + Minutes * 60;
        double nextLeapTime = isLateGame ? 0 : Clock.Unscaled + SecondsBetweenLeaps;
        int missions = isLateGame ? LateGameMissions : MissionsPerLeap;
        while (Clock.Unscaled < end && !Game.IsQuitting)
        {
            if (Clock.Unscaled > nextLeapTime && WholeGame.IsMapIdle)
            {
                nextLeapTime = Clock.Unscaled + SecondsBetweenLeaps;
                int leapMissions = missions;
                // only the first leap of a late game is longer
                missions = MissionsPerLeap;
                // between two scenes, so that the new map shows everything that was won
                SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Map, () => LeapAhead(dice, leapMissions));
            }

            input.Move();
        }

        Console.WriteLine(monitor.ScreenTotals);
        Console.WriteLine($"{monitor.Totals}, gestures {input.GestureCount}, trail {monitor.EndTrail()}"
            + $"  ({stopwatch.Elapsed.TotalSeconds:0} s)");
        return monitor.FaultCount == 0;

        void PlayFrame()
        {
            Frame.Run(Clock.StepLength);
            monitor.Update();
        }
    }

    static void LeapAhead(Dice dice, int missions)
    {
        foreach (var mission in Shortcuts.MissionsNotWon.Take(missions).ToList())
        {
            Shortcuts.Win(mission, dice.Next(2, MissionsStorage.MaxStars + 1));
            // unlocks the arena, the events and further sets
            while (StarsManager.Instance.NextToClaim(StarsManager.Instance.Stars ?? 0) is { } gift)
                StarsManager.Instance.ClaimProgress(gift.ConfigIndex, animate: false);
        }

        var allowance = QuestReward.Parse(Allowance);
        allowance.Stamina = Math.Max(0, StaminaManager.MaxStamina - StaminaManager.Instance.Stamina);
        allowance.Give(animate: false, markAsGiven: true, DropManager.RandomSeed.Common);
    }

    /// <summary>
    /// Gives the player the normal strength for the chosen mission or a little more, so that some battles are won and some lost.
    /// </summary>
    static void PlanBattle(Dice dice)
    {
        var settings = GameController.Settings;
        bool isBattleNext = MapController.Instance is { PreparingForBattleLoad: true };
        if (!isBattleNext)
            return;
        if (BattleMode.Instances.GetValueOrDefault(settings.Mode)?.Mission is not { } mission)
            return;

        var plan = MissionPlan.ForMission(mission);
        plan = plan.WithLevel(Math.Min(plan.Level + dice.Next(0, MaxExtraLevels + 1), MissionPlan.MaxLevel));
        settings.PlayerUpgrades = plan.Upgrades;
        BusManager.Instance.Level = Math.Max(BusManager.Instance.Level, plan.BusLevel);
        GameController.Seed = dice.Next(0, int.MaxValue);
        SelectUnits(plan.Deck);
    }

    static void SelectUnits(IReadOnlyList<CreatureType> people)
    {
        var units = UnitsManager.Instance;
        foreach (var unit in people)
            units.SetUnitOwned(unit);

        foreach (var unit in people.Except(units.UnitsSelectedForBattle).ToArray())
        {
            var unitToReplace = units.UnitsSelectedForBattle.First(it => !people.Contains(it));
            units.ReplaceUnitSelectedForBattle(unit, unitToReplace);
        }
    }
}
