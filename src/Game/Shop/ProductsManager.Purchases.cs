using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

public sealed partial class ProductsManager : ISaveable
{
    /// <summary>
    /// A product that was paid for, while it is handed over. The screen that shows it may give it with an animation of its own; only the
    /// first to give it does.
    /// </summary>
    public sealed class Purchase(Product product)
    {
        public Product Product => product;

        /// <summary>What the player gets. Once it is given, it holds what was drawn.</summary>
        public QuestReward Reward { get; private set; } = product.Reward.Clone();
        public bool IsGiven { get; private set; }

        public void GiveReward(bool animate) => GiveReward(Reward, animate);

        public void GiveReward(QuestReward customReward, bool animate)
        {
            if (IsGiven)
                return;
            IsGiven = true;
            Reward = customReward;
            customReward.Give(animate, markAsGiven: false, DropManager.RandomSeed.Common);
        }
    }

    const string BoughtItem = "ProductsManager.boughtProducts", LastPurchaseItem = "Shop.LastPurchaseDateTime";

    /// <summary>How often each was bought.</summary>
    readonly Dictionary<ProductId, int> boughtProducts = [];

    /// <summary>The store has told what it costs.</summary>
    public event Action<Product> PriceReceived = delegate { };

    /// <summary>Told before a product is given.</summary>
    public event Action<Purchase> PaymentReceived = delegate { };

    /// <summary>Told once the player has it, but before it counts as bought.</summary>
    public event Action<Product> ProductProvided = delegate { };

    /// <summary>When the player last paid with money.</summary>
    public DateTime LastIapPurchaseDateTime { get; set; } = DateTime.MinValue;

    /// <summary>Once at the start.</summary>
    public void Init()
    {
        SaveGameService.Instance.LoadedMultiple += _ => ConvertOldBundles();
        StoreService.Instance.PurchaseReceived += OnPurchaseReceived;
        StoreService.Instance.ProductInfoReceived += inApp => OnProductInfoReceived(inApp.ProductId);
    }

    public bool IsProductBought(ProductId id) => boughtProducts.GetValueOrDefault(id) > 0;

    public bool IsAnyProductBoughtFromCategory(ProductId.ProductCategory category) =>
        boughtProducts.Any(it => it.Key.Category == category && it.Value > 0);

    public void RequestPayment(ProductId id) => RequestPayment(GetProduct(id));

    /// <summary>What costs money is handed over when the store says so, everything else at once.</summary>
    /// <returns>false if the player can't pay</returns>
    public bool RequestPayment(Product product)
    {
        var cost = product.Cost;
        if (!cost.IapProductId.IsNone)
        {
            StoreService.Instance.RequestPayment(cost.IapProductId);
            return true;
        }
        if (cost.Cost is { IsEmpty: false } price && !ShopUtils.TrySpendCurrency(price, product.Id.ToString(), allowSpend: true))
            return false;
        ProvidePurchasedProduct(product);
        return true;
    }

    /// <summary>The store has the money.</summary>
    public void OnPurchaseReceived(StoreProductId id)
    {
        var product = GetProductForIap(id) ?? throw new KeyNotFoundException("Nothing is sold as " + id);
        LastIapPurchaseDateTime = ConfigAndDateLoader.Instance.NTPBasedDate;
        ProvidePurchasedProduct(product);
    }

    /// <summary>The store knows a price.</summary>
    public void OnProductInfoReceived(StoreProductId id)
    {
        if (GetProductForIap(id) is { } product)
            Log.Guard(PriceReceived, product);
    }

    /// <summary>Gives a product that was paid for.</summary>
    public void ProvidePurchasedProduct(Product product)
    {
        var purchase = new Purchase(product);
        Log.Guard(PaymentReceived, purchase);
        purchase.GiveReward(animate: false);
        MarkAsPurchased(product);
    }

    /// <summary>It counts as bought, however the player came by it.</summary>
    public void MarkAsPurchased(Product product)
    {
        Log.Guard(ProductProvided, product);
        if (TryGetProduct(product.Id, out _, showWarning: true))
            boughtProducts[product.Id] = boughtProducts.GetValueOrDefault(product.Id) + 1;
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        var categories = new JsonObject();
        foreach (var category in boughtProducts.GroupBy(static it => it.Key.Category))
            categories[category.Key.ToString()] =
                new JsonObject(category.Select(static it => KeyValuePair.Create(it.Key.ShortId, (JsonNode?)it.Value)));
        saverServer.SaveItem(BoughtItem, categories);
        saverServer.SaveItem(LastPurchaseItem, LastIapPurchaseDateTime);
    }

    public void CleanupBeforeOnLoad()
    {
        boughtProducts.Clear();
        oldBundles.Clear();
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        foreach (var (name, counts) in loaderServer.LoadItem(BoughtItem, (JsonObject?)null) ?? [])
        {
            if (!EnumNames.TryParseStored(name, out ProductId.ProductCategory category) || counts is not JsonObject products)
            {
                Log.Warning("Unknown category of bought products: " + name);
                continue;
            }
            foreach (var (shortId, count) in products)
                boughtProducts[new ProductId(category, shortId)] = count is JsonValue value
                    && value.TryGetValue(out int number) ? number : 0;
        }
        LastIapPurchaseDateTime = loaderServer.LoadItem(LastPurchaseItem, DateTime.MinValue);
        LoadOldBundles(loaderServer);
    }
}
