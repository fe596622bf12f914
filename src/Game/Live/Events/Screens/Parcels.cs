using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>What Carol Night has brought waits in the wallet, and is opened back on the map.</summary>
public static class Parcels
{
    static int Count => MoneyManager.Instance.CurrencyAmount(InGameCurrencies.XmasGifts);

    /// <summary>All at once. If the window is closed in another way, they come again the next time.</summary>
    public static IEnumerator<float> CoOpen()
    {
        int count = Count;
        var one = QuestReward.Parse(WeeklyEventManager.Instance.Config.Xmas.GiftReward);
        if (count == 0 || one.IsEmpty)
            yield break;
        var contents = Enumerable.Repeat(one, count).Aggregate(static (sum, next) => sum + next);
        yield return Timing.WaitFor(MenuManager.Instance.CoPresentMenuAndWaitUntilFinished<CompensationMenu>(menu => menu.Init(
            contents, "gui.menu.XmasGifts", "gui.menu.Currencies.XmasGifts.description",
            () => MoneyManager.Instance.RemoveCurrency(InGameCurrencies.XmasGifts, count))));
    }
}
