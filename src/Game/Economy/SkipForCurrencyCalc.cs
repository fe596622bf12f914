namespace Skelmoor;

/// <summary>The price of skipping a wait. It depends on the remaining time, interpolated between configured points.</summary>
public sealed class SkipForCurrencyCalc(string configPrefix) : CommonReader(configPrefix)
{
    /// <param name="Counter">the remaining seconds</param>
    readonly record struct Point(int Counter, QuestReward Cost);

    List<Point> points = [];

    /// <summary>Prices for opening a time box at once.</summary>
    public static SkipForCurrencyCalc TimeBoxes { get; } = new("timeBoxes_buffSkipForPrem_");

    public override bool LoadItems(ConfigValues dict)
    {
        var all = GetValuesByIncrement(dict, startValue: 0).Select(it =>
            new Point(it.Row.GetInt("Counter", min: 0, max: 7 * 86400), it.Row.GetReward("Cost", kind: TextKinds.Price)));
        points = [.. all.OrderBy(point => point.Counter)];

        var prices = points.ConvertAll(point => point.Cost.CurrencyAmount);
        if (prices.Count > 0 && !LevelValues.IsAscending(prices))
            dict.ReportFault(ItemPrefix + "0", "a longer wait should cost more", isFatal: false);

        return true;
    }

    public override void ClearLoadedItems() => points = [];

    /// <summary>Returns the price of skipping this wait; null if it is over or no prices are configured.</summary>
    public QuestReward? Calculate(int remainingSeconds)
    {
        if (remainingSeconds < 1 || points.Count == 0)
            return null;

        int next = points.FindIndex(point => remainingSeconds < point.Counter);
        if (next < 0)
            return points[^1].Cost.Clone();

        // Before the first point, the line starts at 0.
        var start = next > 0 ? points[next - 1] : new Point(0, new QuestReward());
        var end = points[next];
        double progress = (double)(remainingSeconds - start.Counter) / (end.Counter - start.Counter);
        double price = double.Lerp(start.Cost.CurrencyAmount, end.Cost.CurrencyAmount, progress);
        int roundedPrice = (int)Math.Round(price, MidpointRounding.AwayFromZero);
        return QuestRewardFactory.FromCurrency(end.Cost.CurrencyType, Math.Max(1, roundedPrice));
    }
}
