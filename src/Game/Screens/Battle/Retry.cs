namespace Skelmoor;

/// <summary>The price, captions and start of a retry, shared by all retry buttons.</summary>
static class Retry
{
    /// <summary>The price of a retry, in fuel.</summary>
    public static int Price => GameController.Instance.BattleMode.Mission?.FuelPrice ?? WebConfigParams.Instance.StaminaSpendBattle;

    public static string FuelCaption => Texts.GetUpper("gui.menu.defeat.retrySmallText");

    public static string AdvertCaption => Texts.GetUpper("gui.btn.retry");

    /// <summary>Takes the price and restarts the battle. A second click does nothing.</summary>
    public static void PayAndRestart(int price) => GameController.Instance.ExitFromBattle(restart: true, beforeFade: () =>
    {
        StaminaManager.Instance.Remove(price);
        GameController.Settings.HasNoFuelCost = false;
    });

    public static void Report(bool isAfterDefeat)
    {
        var (from, action) = isAfterDefeat ? ("LevelFail", "Start") : ("Pause", "Retry");
        TessikAnalyticsManager.Instance.AppOperation("PlayGame", from, action, "", $"{GameController.Settings.MissionOrNull?.Id}");
    }
}
