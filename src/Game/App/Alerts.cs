namespace Skelmoor;

/// <summary>The alert that says that this build is too old.</summary>
public static class Alerts
{
    static bool wasUpdateRequiredAlert;

    /// <summary>
    /// Tells the player that he needs a newer version: once in a run, unless the game must quit or the caller allows more.
    /// </summary>
    /// <param name="quitGame">whether the game can't go on</param>
    public static void ShowUpdateRequiredAlert(bool quitGame, bool canRepeat)
    {
        if (wasUpdateRequiredAlert && !quitGame && !canRepeat)
            return;
        wasUpdateRequiredAlert = true;
        ShowUpdateAlert(quitGame);
    }

    static bool HasDownload => PlatformConstants.HaveValue(PlatformConstants.Keys.DownloadKORV);

    /// <summary>
    /// Shows the alert. If the game must quit, the alert returns after each answer: progress made in the game would be lost.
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
            NativeSettings.OpenAddress(PlatformConstants.DownloadKORV);
        else if (quitGame)
            Game.QuitWithoutSaving();
        if (quitGame && !Game.IsQuitting)
            ShowUpdateAlert(quitGame: true);
    }
}
