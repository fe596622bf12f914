using System.Globalization;
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor.Debugging;

/// <summary>Runs the whole game with all its scenes, started like the real program and advanced frame by frame.</summary>
static class WholeGame
{
    const int MaxFrames = 60 * 60;

    /// <summary>Whether the map is ready and no screen is open.</summary>
    public static bool IsMapIdle => MapController.Instance is { MapScaleAnimationCompleted: true, PreparingForBattleLoad: false } map
        && map.MapLoader.IsShowUnlockablesFinished && map.MenuManager.AllMenusAreClosedAndNotBusy;

    /// <summary>
    /// Starts the game, and ends a previous one without saving. Returns when the player is loaded or the game has crashed.
    /// </summary>
    /// <param name="cloudFolder">the folder for the cloud's copy; null for no sync</param>
    /// <param name="hoursAhead">how far the game's clock is ahead of this machine's</param>
    /// <param name="prepare">changes further settings before the game starts</param>
    public static void Start(string? cloudFolder = null, int hoursAhead = 0, Action? prepare = null)
    {
        FreshStart.Reset();

        // A time server would answer at a different moment each time.
        SettingsFile.Set("time.ask", "no");
        SettingsFile.Set("time.hoursAhead", hoursAhead.ToString(CultureInfo.InvariantCulture));
        SettingsFile.Set("services.sync", cloudFolder == null ? "no" : "yes");

        if (cloudFolder != null)
            ServicesFolder.Path = cloudFolder;

        prepare?.Invoke();
        Launch.StartGame();

        while (!SaveGameService.Instance.IsLoaded && !Game.Instance.IsCrashed)
        {
            Frame.Run(Clock.StepLength);
            // Other threads need real time.
            Thread.Sleep(1);
        }
    }

    /// <summary>Runs frames until the condition is true.</summary>
    /// <param name="draw">draws each frame; null without a window</param>
    /// <exception cref="TimeoutException">it is still false after a minute of game time</exception>
    public static void RunUntil(Func<bool> isDone, Action? draw = null)
    {
        for (int frame = 0; !isDone(); frame++)
        {
            if (frame == MaxFrames)
            {
                string screen = MenuManager.Instance?.CurrentMenu?.MenuName ?? "no screen";
                throw new TimeoutException($"The condition was still false after {MaxFrames} frames, in scene {Scene.Name} with {screen}.");
            }

            Frame.Run(Clock.StepLength, draw);
        }
    }
}
