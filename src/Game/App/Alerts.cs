namespace Skelmoor;

/// <summary>The alert that the game must be updated.</summary>
public static class Alerts
{
    static bool wasUpdateRequiredAlert;

    /// <summary>
    /// Tells the player to update the game. Does so only once per run, unless the game must quit or <paramref name="canRepeat"/> is true.
    /// </summary>
    /// <param name="quitGame">whether the game can't continue</param>
    public static void ShowUpdateRequiredAlert(bool quitGame, bool canRepeat)
    {
        if (wasUpdateRequiredAlert && !quitGame && !canRepeat)
            return;

        wasUpdateRequiredAlert = true;
        ShowUpdateAlert(quitGame);
    }

    static bool HasDownload => PlatformConstants.HaveValue(PlatformConstants.Keys.DownloadKORV);

    /// <summary>
    /// Shows the alert, whose button opens the download page if there is one. If the game must quit, because any progress would be lost,
    /// the alert then returns; without a page, the button quits.
    /// </summary>
    public static void ShowUpdateAlert(bool quitGame)
    {
        string button = quitGame ? "sync.quit" : "gui.btn.ok";
        if (HasDownload)
            button = "gui.btn.updateConfirm";

        NativeAlert.Instance.Show(Texts.Get("alert.updateRequiredByServer"), _ => OnAnswered(quitGame), Texts.Get(button));
    }

    static void OnAnswered(bool quitGame)
    {
        if (HasDownload)
            NativeSettings.OpenUrl(PlatformConstants.DownloadKORV);
        else if (quitGame)
            Game.QuitWithoutSaving();

        if (quitGame && !Game.IsQuitting)
            ShowUpdateAlert(quitGame: true);
    }
}
