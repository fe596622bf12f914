namespace Skelmoor;

/// <summary>The price of a product: in one of the game's currencies, in money, or nothing.</summary>
public sealed class ProductCost
{
    const string StorePrefix = "iap ", PublisherPrefix = "mar ";

    /// <summary>The store's id for all prices that only name the publisher's. No product has such a price now.</summary>
    static readonly StoreProductId sharedStoreId = new("PremPack2");

    /// <summary>The product's id in the store; None unless it costs money.</summary>
    public StoreProductId IapProductId { get; private init; } = StoreProductId.None;

    /// <summary>The price in the game's currencies: empty if the product is free, null if it costs money.</summary>
    public QuestReward? Cost { get; private init; }

    /// <summary>Whether the product costs money, which the publisher collects. Such a product also has an id in the store.</summary>
    public bool Mar { get; private init; }

    /// <summary>The publisher's id for the product.</summary>
    public string MarIap { get; private init; } = "";

    /// <summary>The name of the purchase in the publisher's statistics.</summary>
    public string AttributionKey { get; private init; } = "";

    public bool IsFree => IapProductId.IsNone && !Mar && Cost is { IsEmpty: true };

    /// <summary>The price as a plain number, to compare packs.</summary>
    public float RawCost
    {
        get
        {
            if (IapProductId.IsNone)
                return Cost?.CurrencyAmount ?? 0;

            var inApp = StoreService.Instance.GetInAppById(IapProductId);
            return (float)(inApp?.Price ?? 0);
        }
    }

    public static ProductCost FromReward(QuestReward cost) => new() { Cost = cost };

    /// <summary>
    /// Reads a price: "Prem 12"; "iap PremPack1 com.pack1 x7k2m9" with the ids for store, publisher and optionally statistics; "mar
    /// com.pack1" with only the publisher's; or an empty text if it is free.
    /// </summary>
    /// <param name="logFail">called with errors; null writes them to the log</param>
    public static ProductCost Parse(string text, Action<string>? logFail = null)
    {
        if (text.StartsWith(PublisherPrefix, StringComparison.Ordinal))
            return new ProductCost { IapProductId = sharedStoreId, Mar = true, MarIap = text[PublisherPrefix.Length..] };
        if (!text.StartsWith(StorePrefix, StringComparison.Ordinal))
            return FromReward(QuestReward.Parse(text, logFail));

        string[] parts = text.Split(' ');
        return new ProductCost
        {
            IapProductId = new StoreProductId(parts[1]),
            Mar = true,
            MarIap = parts.ElementAtOrDefault(2) ?? "",
            // An older format has another word before this key.
            AttributionKey = parts.ElementAtOrDefault(4) ?? parts.ElementAtOrDefault(3) ?? "",
        };
    }

    public override string ToString() => IapProductId.IsNone ? $"{Cost}" : StorePrefix + IapProductId;
}
