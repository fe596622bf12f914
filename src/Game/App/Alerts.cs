namespace Skelmoor;

/// <summary>The alert that says that this build is too old.</summary>
public static class Alerts
{
    static bool wasUpdateRequiredAlert;

    /// <summary>Once in a run, unless the caller insists.</summary>
    /// <param name="quitGame">the game can't go on</param>
    public static void ShowUpdateRequiredAlert(bool quitGame, bool canRepeat)
    {
        if (wasUpdateRequiredAlert && !quitGame && !canRepeat)
            return;
        wasUpdateRequiredAlert = true;
        ShowUpdateAlert(quitGame);
    }

    /// <summary>It comes back until the player closes the game: progress made in it would be lost.</summary>
    public static void ShowUpdateAlert(bool quitGame) => NativeAlert.Instance.Show(
        Texts.Get("alert.updateRequiredByServer"),
        _ =>
        {
            if (PlatformConstants.HaveValue(PlatformConstants.Keys.DownloadKORV))
                NativeSettings.OpenAddress(PlatformConstants.DownloadKORV);
            else if (quitGame)
                Game.QuitWithoutSaving();
            if (quitGame && !Game.IsQuitting)
                ShowUpdateAlert(quitGame: true);
        },
        Texts.Get(PlatformConstants.HaveValue(PlatformConstants.Keys.DownloadKORV) ? "gui.btn.updateConfirm"
            : quitGame ? "sync.quit" : "gui.btn.ok"));
}
