using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Opens the parcels that the player has won in the Christmas event. Until he is back on the map they are kept as a currency.
/// </summary>
public static class Parcels
{
    static int Count => MoneyManager.Instance.CurrencyAmount(InGameCurrencies.XmasGifts);

    /// <summary>Shows what is in all parcels together. If the player doesn't take it, the window comes again the next time.</summary>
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
