using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

public sealed partial class ProductsManager : ISaveable
{
    /// <summary>
    /// A paid product that is being delivered. The screen that shows it may give it with its own animation; only the first call gives
    /// anything.
    /// </summary>
    public sealed class Purchase(Product product)
    {
        public Product Product => product;

        /// <summary>What the player gets. Once given, it contains its random parts as they were decided.</summary>
        public QuestReward Reward { get; private set; } = product.Reward.Clone();
        public bool IsGiven { get; private set; }

        /// <summary>Gives the player the reward, unless it was already given.</summary>
        /// <param name="animate">whether bars and counters wait for flying icons, which the caller has to start</param>
        public void GiveReward(bool animate) => GiveReward(Reward, animate);

        /// <summary>Gives the player this instead of the reward, unless one was already given.</summary>
        public void GiveReward(QuestReward customReward, bool animate)
        {
            if (IsGiven)
                return;

            IsGiven = true;
            Reward = customReward;
            customReward.Give(animate, markAsGiven: false, DropManager.RandomSeed.Common);
        }
    }

    const string BoughtKey = "ProductsManager.boughtProducts", LastPurchaseKey = "Shop.LastPurchaseDateTime";

    /// <summary>The number of purchases of each product.</summary>
    readonly Dictionary<ProductId, int> boughtProducts = [];

    /// <summary>Raised when the store has reported a product's price.</summary>
    public event Action<Product> PriceReceived = delegate { };

    /// <summary>Raised before a product is given, so that a listener can give it with its own animation.</summary>
    public event Action<Purchase> PaymentReceived = delegate { };

    /// <summary>Raised when the player has received a product, but before it counts as bought.</summary>
    public event Action<Product> ProductProvided = delegate { };

    /// <summary>The time of the player's last purchase in the store.</summary>
    public DateTime LastIapPurchaseDateTime { get; set; } = DateTime.MinValue;

    /// <summary>Starts delivering products from the store, and converting old bundles after a save has loaded.</summary>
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

    /// <summary>Takes the price and gives the product. Products from the store are given when it confirms the payment.</summary>
    /// <returns>false if the player can't pay</returns>
    public bool RequestPayment(Product product)
    {
        var cost = product.Cost;
        if (!cost.IapProductId.IsNone)
        {
            StoreService.Instance.RequestPayment(cost.IapProductId);
            return true;
        }

        // Only products from the store have no price in the game's currencies.
        if (!cost.IsFree && !ShopUtils.TrySpendCurrency(cost.Cost!, product.Id.ToString(), allowSpend: true))
            return false;

        ProvidePurchasedProduct(product);
        return true;
    }

    /// <summary>Gives the product that was paid for in the store.</summary>
    public void OnPurchaseReceived(StoreProductId id)
    {
        var product = GetProductForIap(id) ?? throw new KeyNotFoundException("No product has the store id " + id);
        LastIapPurchaseDateTime = ConfigAndDateLoader.Instance.NTPBasedDate;
        ProvidePurchasedProduct(product);
    }

    public void OnProductInfoReceived(StoreProductId id)
    {
        if (GetProductForIap(id) is { } product)
            Log.SafeInvoke(PriceReceived, product);
    }

    /// <summary>Gives a paid product, and marks it as bought.</summary>
    public void ProvidePurchasedProduct(Product product)
    {
        var purchase = new Purchase(product);
        Log.SafeInvoke(PaymentReceived, purchase);
        // Does nothing if a screen has just given the reward with its own animation.
        purchase.GiveReward(animate: false);
        MarkAsPurchased(product);
    }

    /// <summary>Marks the product as bought, without giving it.</summary>
    public void MarkAsPurchased(Product product)
    {
        Log.SafeInvoke(ProductProvided, product);
        if (TryGetProduct(product.Id, out _, showWarning: true))
            boughtProducts[product.Id] = boughtProducts.GetValueOrDefault(product.Id) + 1;
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        // for example {"UnitBundle": {"Heist": 1}}
        var categories = new JsonObject();
        foreach (var category in boughtProducts.GroupBy(it => it.Key.Category))
            categories[category.Key.ToString()] =
                new JsonObject(category.Select(it => KeyValuePair.Create(it.Key.ShortId, (JsonNode?)it.Value)));

        saverServer.SaveItem(BoughtKey, categories);
        saverServer.SaveItem(LastPurchaseKey, LastIapPurchaseDateTime);
    }

    public void CleanupBeforeOnLoad()
    {
        boughtProducts.Clear();
        oldBundles.Clear();
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        foreach (var (name, counts) in loaderServer.LoadItem(BoughtKey, (JsonObject?)null) ?? [])
        {
            if (!EnumUtils.TryParseStored(name, out ProductId.ProductCategory category) || counts is not JsonObject products)
            {
                Log.Warning("Unknown category of bought products: " + name);
                continue;
            }

            foreach (var (shortId, countNode) in products)
            {
                int number = countNode is JsonValue value && value.TryGetValue(out int storedCount) ? storedCount : 0;
                boughtProducts[new ProductId(category, shortId)] = number;
            }
        }

        LastIapPurchaseDateTime = loaderServer.LoadItem(LastPurchaseKey, DateTime.MinValue);
        LoadOldBundles(loaderServer);
    }
}
