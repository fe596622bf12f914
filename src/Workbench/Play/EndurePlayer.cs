using System.Diagnostics;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>
/// Lets a restless hand play the whole game without a window: from the stop to the road, through pauses, victories and defeats, and back.
/// </summary>
static class EndurePlayer
{
    const double Minutes = 60;
    const int MostExtraLevels = 5;

    /// <param name="seed">plays the same way again; none draws one</param>
    public static int Run(int? seed = null)
    {
        int chosen = seed ?? Random.Shared.Next(10_000);
        Console.WriteLine($"seed {chosen}");
        var folder = Directory.CreateTempSubdirectory("skelmoor-player");
        DataFolder.Path = folder.FullName;
        // a time server's answer would come at another moment each time
        SettingsFile.Set("time.ask", "no");
        try
        {
            return Play(new Dice(chosen)) ? 0 : 1;
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    /// <returns>false if there were faults</returns>
    static bool Play(Dice dice)
    {
        var stopwatch = Stopwatch.StartNew();
        var watch = new PlayWatch();
        Launch.Play();
        // one error must not end the search for others
        CrashHandler.Instance.Dispose();
        while (ConfigAndDateLoader.Instance.AllLoadStatus is LoadOperation.None or LoadOperation.InProgress)
        {
            Wait();
            // threads of their own need real time
            Thread.Sleep(1);
        }
        UnitsManager.Instance.UnlockAllUnits();

        var hand = new RandomInput(dice, Wait);
        double end = Clock.Unscaled + Minutes * 60;
        while (Clock.Unscaled < end && !Game.IsQuitting)
        {
            if (Game.Instance.SceneController is MapController { Started: true })
                PlanBattle(dice);
            hand.Move();
        }
        Console.WriteLine($"{watch.Totals}, gestures {hand.Gestures}  ({stopwatch.Elapsed.TotalSeconds:0} s)");
        return watch.Faults == 0;

        void Wait()
        {
            Frame.Run(Clock.StepLength);
            watch.Look();
        }
    }

    /// <summary>Anywhere, as strong as he usually is there or a little stronger: some battles should be won, and some lost.</summary>
    static void PlanBattle(Dice dice)
    {
        var mission = dice.Any(GameContent.Missions);
        var plan = MissionPlan.Of(mission);
        plan = plan.At(Math.Min(plan.Level + dice.Next(0, MostExtraLevels + 1), MissionPlan.LastLevel));
        SetManager.Instance.ActiveSet = mission.SetId;
        TilesStorage.Instance.CellCollection.ReplayTappedTiles();
        // a whole hour takes more fuel than a player has
        var tank = StaminaManager.Instance;
        if (tank.Stamina < mission.FuelPrice)
            tank.Add(StaminaManager.MaxStamina - tank.Stamina);
        var settings = GameController.Settings;
        settings.SetCampaign(mission);
        settings.PlayerUpgrades = new PlannedPlayer(plan.Level);
        BusManager.Instance.Level = plan.BusLevel;
        GameController.Seed = dice.Next(0, int.MaxValue);
        TakeAlong([.. plan.Deck, dice.Any([.. UnitsManager.Instance.GetAvailableUnselectedUnits()])]);
    }

    static void TakeAlong(IReadOnlyList<CreatureType> people)
    {
        var units = UnitsManager.Instance;
        foreach (var unit in people.Except(units.UnitsSelectedForBattle).ToArray())
            units.ReplaceUnitSelectedForBattle(unit, units.UnitsSelectedForBattle.FirstOrDefault(it => !people.Contains(it), people[0]));
    }
}
