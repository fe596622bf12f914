using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Opens the gifts won in the Xmas event. They are stored as a currency until the player is back on the map.</summary>
public static class XmasGifts
{
    static int Count => MoneyManager.Instance.CurrencyAmount(InGameCurrencies.XmasGifts);

    /// <summary>Shows the contents of all gifts together. If the player doesn't take them, the window opens again next time.</summary>
    public static IEnumerator<float> CoOpen()
    {
        int count = Count;
        var giftReward = QuestReward.Parse(WeeklyEventManager.Instance.Config.Xmas.GiftReward);
        if (count == 0 || giftReward.IsEmpty)
            yield break;

        var contents = Enumerable.Repeat(giftReward, count).Aggregate((sum, next) => sum + next);
        yield return Timing.WaitFor(MenuManager.Instance.CoPresentMenuAndWaitUntilFinished<CompensationMenu>(Show));

        void Show(CompensationMenu menu) =>
            menu.Init(contents, "gui.menu.XmasGifts", "gui.menu.Currencies.XmasGifts.description", RemoveGifts);

        void RemoveGifts() => MoneyManager.Instance.RemoveCurrency(InGameCurrencies.XmasGifts, count);
    }
}
