namespace Skelmoor;

/// <summary>Counts the gifts of one attempt, and gives them to the player.</summary>
public sealed class XmasEventCounter : CommonEventCounter
{
    public override string IconName => "bar_xmasgifts";

    public void AddGifts(int amount)
    {
        ScoreInCurrentBattle += amount;
        if (GameController.Settings.IsTestBattle)
            return;

        var score = WeeklyEventManager.Instance.SpecialScore;
        score?.ApplyScore(score.Score + amount);
        MoneyManager.Instance.AddCurrency(InGameCurrencies.XmasGifts, amount);
    }
}
