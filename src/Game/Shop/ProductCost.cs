namespace Skelmoor;

/// <summary>How a product is paid for: in one of the game's currencies, for money in a store, or not at all.</summary>
public sealed class ProductCost
{
    const string StoreWord = "iap ", PublisherWord = "mar ";

    /// <summary>The store's name for all products that only the publisher has names for.</summary>
    static readonly StoreProductId ofPublisher = new("PremPack2");

    /// <summary>What the store calls the product; None unless it costs money.</summary>
    public StoreProductId IapProductId { get; private init; } = StoreProductId.None;

    /// <summary>The price in the game's currencies: empty if the product is free, null if it costs money.</summary>
    public QuestReward? Cost { get; private init; }

    /// <summary>Whether it is paid through the publisher, as all that costs money is.</summary>
    public bool Mar { get; private init; }

    /// <summary>The publisher's name for the product.</summary>
    public string MarIap { get; private init; } = "";

    /// <summary>The name under which the publisher counts the purchase.</summary>
    public string AttributionKey { get; private init; } = "";

    public bool IsFree => IapProductId.IsNone && !Mar && Cost is { IsEmpty: true };

    /// <summary>The price as a bare number, to compare packs by.</summary>
    public float RawCost => IapProductId.IsNone
        ? Cost?.CurrencyAmount ?? 0
        : (float)(StoreService.Instance.GetInAppById(IapProductId)?.Price ?? 0);

    public static ProductCost InGame(QuestReward cost) => new() { Cost = cost };

    /// <summary>
    /// Reads a price: "Prem 12"; "iap PremPack1 com.pack1 x7k2m9" with the names for store, publisher and maybe statistics; "mar com.pack1"
    /// with the publisher's alone; or nothing if it is free.
    /// </summary>
    /// <param name="logFail">takes what is wrong in the price; else the log does</param>
    public static ProductCost Parse(string text, Action<string>? logFail = null)
    {
        if (text.StartsWith(PublisherWord, StringComparison.Ordinal))
            return new ProductCost { IapProductId = ofPublisher, Mar = true, MarIap = text[PublisherWord.Length..] };
        if (!text.StartsWith(StoreWord, StringComparison.Ordinal))
            return InGame(QuestReward.Parse(text, logFail));
        string[] words = text.Split(' ');
        return new ProductCost
        {
            IapProductId = new StoreProductId(words[1]),
            Mar = true,
            MarIap = words.ElementAtOrDefault(2) ?? "",
            // an older form has another word before it
            AttributionKey = words.Skip(3).Take(2).LastOrDefault() ?? "",
        };
    }

    public override string ToString() => IapProductId.IsNone ? $"{Cost}" : StoreWord + IapProductId;
}
