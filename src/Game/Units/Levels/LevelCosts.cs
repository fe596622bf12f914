namespace Skelmoor;

/// <summary>Reads the costs of levels, in coins. Units without prices of their own use the common ones.</summary>
static class LevelCosts
{
    const string RowPrefix = "upgCost_";
    const string DefaultRow = RowPrefix + "everybody";

    /// <summary>Reads the price of each level. Reports a fault unless there are as many as the bus has levels.</summary>
    public static List<QuestReward> Read(ConfigValues dict, CreatureType unit)
    {
        string key = RowPrefix + unit;
        if (!dict.Has(key) && dict.Has(DefaultRow))
            key = DefaultRow;

        if (!dict.Has(key))
        {
            dict.ReportFault(key, "Missing webconfig key " + key);
            return [];
        }

        var costs = dict.GetParsed(key, ParsePrices, kind: "list of coins") ?? [];
        int neededCount = WebConfigParams.Instance.MaxBusLevel;
        if (costs.Count < neededCount)
            dict.ReportFault(key, "unit upgrade costs length must not be less than " + neededCount);
        if (costs.Count > neededCount)
            dict.ReportFault(
                key, $"Unit Upgrade costs contain {costs.Count} levels, but maximum player rank is {neededCount}", isFatal: false);
        if (costs.Exists(coins => coins < 1) || !LevelValues.IsAscending(costs))
            dict.ReportFault(key, "a price is 0, or lower than the one before", isFatal: false);

        return [.. costs.Select(coins => QuestRewardFactory.FromCurrency(InGameCurrencies.Coins, coins))];
    }

    static List<int> ParsePrices(string text) => [.. text.Split(',').Select(ContentNumber.ParseInt)];
}
