using System.Diagnostics;
using System.Globalization;
using Skelmoor.Debugging;
using Skelmoor.Services;

namespace Skelmoor.Workbench;

/// <summary>
/// From a fresh profile to the end of the campaign, as a player would go there: half an hour in the morning and one in the evening, by
/// pointer alone, and the game starts anew each time.
/// </summary>
sealed class Journey
{
    const int MostDays = 30;
    const double SessionSeconds = 30 * 60;

    readonly PlayWatch watch = new();
    readonly ScriptedPlayer player;

    /// <summary>The first morning; the same whenever he is sent.</summary>
    readonly DateTime start = DateTime.UtcNow.Date.AddDays(1).AddHours(7);

    double minutesWaited;

    Journey() => player = new ScriptedPlayer(new Finger(PassFrame));

    public static int? Run(string[] words)
    {
        int days = MostDays;
        if (words.Length > 1 || words is [var text] && !int.TryParse(text, CultureInfo.InvariantCulture, out days))
            return null;
        var folder = Directory.CreateTempSubdirectory("skelmoor-journey");
        DataFolder.Path = folder.FullName;
        try
        {
            return new Journey().Live(days) ? 0 : 1;
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    bool Live(int days)
    {
        var stopwatch = Stopwatch.StartNew();
        Console.WriteLine($"day  county  {Standing.Titles}  minutes waited");
        for (int day = 0; day < days; day++)
        {
            PlaySession(start.AddDays(day));
            PlaySession(start.AddDays(day).AddHours(12));
            var standing = Standing.Now(UnitsManager.Instance.UnitsSelectedForBattle);
            Console.WriteLine($"{day + 1,3} {SetManager.Instance.ActiveSet,7}  {standing} {minutesWaited,8:0}");
        }
        Console.WriteLine(watch.Screens);
        Console.WriteLine($"{watch.Totals}  ({stopwatch.Elapsed.TotalSeconds:0} s)");
        return watch.Faults == 0;
    }

    void PlaySession(DateTime date)
    {
        WholeGame.Start(hoursAhead: (int)Math.Ceiling((date - DateTime.UtcNow).TotalHours));
        watch.BeginRun();
        player.WakeUp();
        try
        {
            while (Clock.Unscaled < SessionSeconds && !player.IsIdle)
                player.Act();
            minutesWaited += Math.Max(0, SessionSeconds - Clock.Unscaled) / 60;
            if (player.IsIdle && StaminaManager.Instance.Stamina >= NextMission.Wanted?.FuelPrice)
                throw new DeadEndException($"with {StaminaManager.Instance.Stamina} fuel he doesn't get to {NextMission.Wanted.Id}");
            // what he is in the middle of, he ends
            while (!WholeGame.IsMapIdle)
                player.Act();
            watch.MayQuit = true;
            player.Quit();
        }
        catch (DeadEndException deadEnd)
        {
            watch.Add($"dead end: {deadEnd.Message}\n  {string.Join("\n  ", player.Diary)}");
            Game.Quit();
        }
    }

    void PassFrame()
    {
        Frame.Run(Clock.LongestFrame);
        watch.Look();
    }
}
