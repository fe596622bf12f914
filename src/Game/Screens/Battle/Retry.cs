namespace Skelmoor;

/// <summary>What another try at a battle means, whichever button asks for it.</summary>
static class Retry
{
    /// <summary>The price of another try, in fuel.</summary>
    public static int Price => GameController.Instance.BattleMode.Mission?.FuelPrice ?? WebConfigParams.Instance.StaminaSpendBattle;

    public static string FuelCaption => Texts.Capitals("gui.menu.defeat.retrySmallText");

    public static string AdvertCaption => Texts.Capitals("gui.btn.retry");

    /// <summary>Begins the battle anew, and takes the price for it. The way out is taken once, so a second click pays nothing.</summary>
    public static void PayAndRestart(int price) => GameController.Instance.ExitFromBattle(restart: true, beforeFade: () =>
    {
        StaminaManager.Instance.Remove(price);
        GameController.Settings.WasFree = false;
    });

    public static void Report(bool isAfterDefeat)
    {
        var (from, action) = isAfterDefeat ? ("LevelFail", "Start") : ("Pause", "Retry");
        TessikAnalyticsManager.Instance.AppOperation("PlayGame", from, action, "", $"{GameController.Settings.MissionOrNull?.Id}");
    }
}
