using System.Globalization;
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor.Debugging;

/// <summary>The game with all its scenes, started on the data folder as the program starts it, and driven frame by frame.</summary>
static class WholeGame
{
    const int MostFrames = 60 * 60;

    /// <summary>Whether the map has arrived and no screen lies over it.</summary>
    public static bool IsMapIdle => MapController.Instance is { MapScaleAnimationCompleted: true, PreparingForBattleLoad: false } map
        && map.MapLoader.IsShowUnlockablesFinished && map.MenuManager.AllMenusAreClosedAndNotBusy;

    /// <summary>
    /// Starts the game; one that ran before ends without saving. Returns when the player is loaded, or the game has crashed.
    /// </summary>
    /// <param name="cloudFolder">where the game keeps a second copy; null for none</param>
    /// <param name="hoursAhead">how far the game's clock is ahead of this machine's</param>
    /// <param name="prepare">further settings, before anything runs</param>
    public static void Start(string? cloudFolder = null, int hoursAhead = 0, Action? prepare = null)
    {
        FreshStart.Reset();
        // A time server's answer would come at another moment each time.
        SettingsFile.Set("time.ask", "no");
        SettingsFile.Set("time.hoursAhead", hoursAhead.ToString(CultureInfo.InvariantCulture));
        SettingsFile.Set("services.sync", cloudFolder == null ? "no" : "yes");
        if (cloudFolder != null)
            ServicesFolder.Path = cloudFolder;
        prepare?.Invoke();
        Launch.PlayUnguarded();
        while (!SaveGameService.Instance.IsLoaded && !Game.Instance.IsCrashed)
        {
            Frame.Run(Clock.StepLength);
            // Threads of their own need real time.
            Thread.Sleep(1);
        }
    }

    /// <summary>Runs frames until the condition holds.</summary>
    /// <exception cref="TimeoutException">a minute of the game passed in vain</exception>
    public static void PlayUntil(Func<bool> isDone, Action? draw = null)
    {
        for (int frame = 0; !isDone(); frame++)
        {
            if (frame == MostFrames)
                throw new TimeoutException(
                    $"Nothing came of it in {Scene.Name}, with {MenuManager.Instance?.CurrentMenu?.MenuName ?? "no screen"}.");
            Frame.Run(Clock.StepLength, draw);
        }
    }
}
