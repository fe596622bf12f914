namespace Skelmoor;

/// <summary>The seller's daily limits, by the player's rank.</summary>
public sealed class SellerLimits() : CommonReader("SellerLimit_rank_")
{
    /// <param name="CountItemsForBuy">how many items and parts the seller buys in total</param>
    /// <param name="CountItemsForSell">how often each deal can be bought</param>
    /// <param name="CoinsForBuy">the seller's coins at the start of the day</param>
    public sealed record LimitData(int CountItemsForBuy, int CountItemsForSell, int CoinsForBuy);

    readonly Dictionary<int, LimitData> limits = [];

    public static SellerLimits Instance { get; } = new();

    public LimitData GetCurrentRankLimit() => limits.GetValueOrDefault(RankStorage.Instance.PlayerLevel)
        ?? throw new InvalidOperationException("Not found seller limit. Requested rank: " + RankStorage.Instance.PlayerLevel);

    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var (rank, row) in GetValuesByIncrement(dict, startValue: 1))
        {
            var before = limits.GetValueOrDefault(rank - 1);
            limits[rank] = new LimitData(
                row.GetInt(nameof(LimitData.CountItemsForBuy), min: before?.CountItemsForBuy ?? 1),
                row.GetInt(nameof(LimitData.CountItemsForSell), min: before?.CountItemsForSell ?? 1),
                row.GetInt(nameof(LimitData.CoinsForBuy), min: before?.CoinsForBuy ?? 1, max: 100_000));
        }

        if (limits.Count < WebConfigParams.Instance.MaxPlayerRank)
            dict.ReportFault(ItemPrefix + limits.Count,
                $"limits are missing up to rank {WebConfigParams.Instance.MaxPlayerRank}", isFatal: false);

        return true;
    }

    public override void ClearLoadedItems() => limits.Clear();
}
