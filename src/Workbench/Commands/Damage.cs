using System.Globalization;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Measures each person's damage per second, as the developer menu does.</summary>
static class Damage
{
    /// <returns>the exit code; null if the arguments are invalid</returns>
    public static int? Run(string[] args)
    {
        int level = DPSManager.Instance.UnitLevel;
        bool hasLevel = args.Length == 1 && int.TryParse(args[0], NumberStyles.None, CultureInfo.InvariantCulture, out level);
        if (args.Length > 0 && !hasLevel)
            return null;
        WholeGame.Start();
        WholeGame.RunUntil(static () => MapController.Instance.Exists() || GameController.Instance.Exists());
        GameController.Settings.SetDPS(new DPSManager.BattleSettings([.. DebugMenuDPS.AllUnits], level, IsSpecialPowerOn: false));
        SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Battle);
        while (IsMeasuring)
            Frame.Run(Clock.MaxFrameSeconds);
        Console.Write(File.ReadAllText(DPSController.FilePath));
        return 0;
    }

    static bool IsMeasuring => GameController.Settings.DPSSettings is { } measurement && !measurement.IsMeasured;
}
