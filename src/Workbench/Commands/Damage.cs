using System.Globalization;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Measures each person's damage per second, as the developer menu does.</summary>
static class Damage
{
    /// <returns>the exit code; null if the arguments are invalid</returns>
    public static int? Run(string[] args)
    {
        if (ReadLevel(args) is not { } level)
            return null;

        WholeGame.Start();
        MissionPlan.CheckLevel(level);
        WholeGame.RunUntil(() => MapController.Instance.Exists() || GameController.Instance.Exists());
        GameController.Settings.SetDPS(new DPSManager.BattleSettings([.. DebugMenuDPS.AllUnits], level, IsSpecialPowerOn: false));
        SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Battle);

        while (IsMeasuring)
            Frame.Run(Clock.MaxFrameSeconds);

        Console.Write(File.ReadAllText(DPSController.ResultsFile));
        return 0;
    }

    /// <summary>Reads the optional level; null if it is invalid.</summary>
    static int? ReadLevel(string[] args)
    {
        if (args.Length == 0)
            return DPSManager.Instance.UnitLevel;

        bool isNumber = int.TryParse(args[0], NumberStyles.None, CultureInfo.InvariantCulture, out int level);
        return isNumber && args.Length == 1 ? level : null;
    }

    static bool IsMeasuring => GameController.Settings.DPSSettings is { } measurement && !measurement.IsFinished;
}
