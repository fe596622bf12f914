using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

public sealed partial class SellerManager : ISaveable
{
    const string TodayItem = "Seller.Today", SlotsItem = "Seller.SellSlotsV2", SellCountsItem = "Seller.SellCounts";
    const string BuyCountsItem = "Seller.BuyCounts", MoneyItem = "Seller.MoneySpent", AnimatedItem = "Seller.DidAnimateNewDeals";

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverServer.SaveItem(TodayItem, today);
        saverServer.SaveItem(SlotsItem, new JsonArray([.. sellSlots.Select(static deal => deal.ToString())]));
        saverServer.SaveItem(SellCountsItem, new JsonArray([.. sellCounts]));
        saverServer.SaveItem(BuyCountsItem,
            new JsonObject(buyCounts.Select(static it => KeyValuePair.Create(it.Key, (JsonNode?)it.Value))));
        saverServer.SaveItem(MoneyItem, moneySpentBySellerToday);
        saverServer.SaveItem(AnimatedItem, DidAnimateNewDeals);
    }

    public void CleanupBeforeOnLoad() => buyCounts.Clear();

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        today = loaderServer.LoadItem(TodayItem, DateTime.MinValue);
        var slots = loaderServer.LoadItem(SlotsItem, (JsonArray?)null) ?? [];
        sellSlots = [.. slots.OfType<JsonNode>().Select(static text => QuestReward.Parse($"{text}"))];
        if (Today < Now.Date || sellSlots.Length != SlotCount || Array.Exists(sellSlots, static deal => deal.IsEmpty))
        {
            GenerateSellSlots(Now.Date);
            return;
        }
        sellCounts = [.. (loaderServer.LoadItem(SellCountsItem, (JsonArray?)null) ?? []).Select(ReadCount)];
        if (sellCounts.Length != SlotCount)
            sellCounts = new int[SlotCount];
        foreach (var (name, count) in loaderServer.LoadItem(BuyCountsItem, (JsonObject?)null) ?? [])
            buyCounts[name] = ReadCount(count);
        moneySpentBySellerToday = loaderServer.LoadItem(MoneyItem, 0);
        DidAnimateNewDeals = loaderServer.LoadItem(AnimatedItem, false);
    }

    static int ReadCount(JsonNode? stored) => stored is JsonValue value && value.TryGetValue(out int count) ? count : 0;
}
