using System.Diagnostics;
using System.Globalization;
using Skelmoor.Debugging;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>Measures how long a player who has won the first set waits for the map and for a battle, without fades.</summary>
static class ScenesBench
{
    const string MapReadyPrefix = "The map was ready ";
    const int MissionsPerSet = 12;

    static (double ToBattle, double ToMap, double Start)? cachedSeconds;

    /// <summary>Measured once, since repeats would find everything compiled and loaded.</summary>
    public static (double ToBattle, double ToMap, double Start) Seconds => cachedSeconds ??= Measure();

    static (double, double, double) Measure()
    {
        var home = Directory.CreateTempSubdirectory("skelmoor-bench");
        var last = WinFirstSet(home.FullName);
        double toBattle = MeasureSeconds(() => MapController.Instance.LoadBattle(last), () => GameController.Instance.Exists());
        double toMap = MeasureSeconds(
            () => SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Map),
            () => MapController.Instance?.MapLoader.IsActiveInScene == true);
        Frame.Reset();

        double start = MeasureProgramStart(home.FullName);
        home.Delete(recursive: true);
        return (toBattle, toMap, start);
    }

    /// <summary>Opens the map of a player who has won the first set.</summary>
    /// <param name="home">becomes the player's data folder</param>
    /// <returns>the last mission won</returns>
    public static MissionInfo WinFirstSet(string home)
    {
        DataFolder.Path = Path.Combine(home, "skelmoor");
        WholeGame.Start();

        var missions = Shortcuts.MissionsNotWon.Take(MissionsPerSet).ToList();
        missions.ForEach(mission => Shortcuts.Win(mission, stars: 2));

        // keeps screens from opening during the measurement
        StarsManager.Instance.FlushVisualStars();
        DiscountsManager.Instance.ProcessDiscounts(Discount.ProcessReasons.MapLoader);
        DiscountsManager.Instance.ShopBundleService.MarkAsWatched();
        SaveGame.SaveGameService.Instance.SaveUserData("bench");

        // from this save the game starts on the map, and not in the first fight
        WholeGame.Start();
        WholeGame.RunUntil(() => WholeGame.IsMapIdle, Window.Show);
        return missions[^1];
    }

    /// <summary>Returns the seconds from leaving a scene to the first frame without the curtain.</summary>
    static double MeasureSeconds(Action leave, Func<bool> isThere)
    {
        var watch = Stopwatch.StartNew();
        leave();
        WholeGame.RunUntil(() => isThere() && Scene.Find("curtain") == null, Window.Show);
        return watch.Elapsed.TotalSeconds;
    }

    /// <summary>Starts the real program, which prints how long it took.</summary>
    static double MeasureProgramStart(string home)
    {
        // "--unwatched" lets the game run although its window never gets the focus
        var start = new ProcessStartInfo(Environment.ProcessPath!, [typeof(Game).Assembly.Location, "--log", "--unwatched"])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            Environment = { ["XDG_DATA_HOME"] = home },
        };
        using var game = Process.Start(start)!;
        game.BeginErrorReadLine();

        string? line;
        do
            line = game.StandardOutput.ReadLine();
        while (line != null && !line.StartsWith(MapReadyPrefix, StringComparison.Ordinal));

        game.Kill();
        game.WaitForExit();

        if (line == null)
            return double.PositiveInfinity;

        string seconds = line[MapReadyPrefix.Length..].Split(' ')[0];
        return double.Parse(seconds, CultureInfo.InvariantCulture);
    }
}
