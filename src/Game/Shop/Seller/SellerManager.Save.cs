using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

public sealed partial class SellerManager : ISaveable
{
    const string TodayKey = "Seller.Today", SlotsKey = "Seller.SellSlotsV2", SellCountsKey = "Seller.SellCounts";
    const string BuyCountsKey = "Seller.BuyCounts", MoneyKey = "Seller.MoneySpent", AnimatedKey = "Seller.DidAnimateNewDeals";

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverServer.SaveItem(TodayKey, today);
        saverServer.SaveItem(SlotsKey, new JsonArray([.. sellSlots.Select(deal => deal.ToString())]));
        saverServer.SaveItem(SellCountsKey, new JsonArray([.. sellCounts]));
        saverServer.SaveItem(BuyCountsKey,
            new JsonObject(buyCounts.Select(it => KeyValuePair.Create(it.Key, (JsonNode?)it.Value))));
        saverServer.SaveItem(MoneyKey, moneySpentBySellerToday);
        saverServer.SaveItem(AnimatedKey, DidAnimateNewDeals);
    }

    public void CleanupBeforeOnLoad() => buyCounts.Clear();

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        today = loaderServer.LoadItem(TodayKey, DateTime.MinValue);

        var slots = loaderServer.LoadItem(SlotsKey, (JsonArray?)null) ?? [];
        sellSlots = [.. slots.OfType<JsonNode>().Select(text => QuestReward.Parse($"{text}"))];
        bool areDealsComplete = sellSlots.Length == SlotCount && !Array.Exists(sellSlots, deal => deal.IsEmpty);
        if (Today < Now.Date || !areDealsComplete)
        {
            GenerateSellSlots(Now.Date);
            return;
        }

        sellCounts = [.. (loaderServer.LoadItem(SellCountsKey, (JsonArray?)null) ?? []).Select(ReadCount)];
        if (sellCounts.Length != SlotCount)
            sellCounts = new int[SlotCount];

        foreach (var (name, count) in loaderServer.LoadItem(BuyCountsKey, (JsonObject?)null) ?? [])
            buyCounts[name] = ReadCount(count);

        moneySpentBySellerToday = loaderServer.LoadItem(MoneyKey, 0);
        DidAnimateNewDeals = loaderServer.LoadItem(AnimatedKey, false);
    }

    static int ReadCount(JsonNode? storedCount) => storedCount is JsonValue value && value.TryGetValue(out int count) ? count : 0;
}
