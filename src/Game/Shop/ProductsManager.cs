using System.Diagnostics.CodeAnalysis;
using static Skelmoor.ProductId;

namespace Skelmoor;

/// <summary>All products in the shop. The other parts of this class handle payments, delivery and purchase counts.</summary>
public sealed partial class ProductsManager : CommonReader
{
    /// <summary>The categories that must have products, because screens rely on them.</summary>
    static readonly ProductCategory[] requiredCategories =
    [
        ProductCategory.PremPack, ProductCategory.CoinPack, ProductCategory.UnitBundle,
        ProductCategory.ValuePack, ProductCategory.OneShopBox,
        ProductCategory.Tickets, ProductCategory.Safe,
    ];

    readonly OrderedDictionary<ProductCategory, List<Product>> productsByCategory = [];

    readonly HashSet<CreatureType> unitsInProducts = [];
    readonly HashSet<PaintManager.Paint> paintsInProducts = [];

    public static ProductsManager Instance { get; } = new();

    public IEnumerable<Product> Products => productsByCategory.Values.SelectMany(it => it);

    public ProductsManager() : base("product_") { }

    public override void ClearLoadedItems()
    {
        productsByCategory.Clear();
        unitsInProducts.Clear();
        paintsInProducts.Clear();
    }

    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var (_, row) in GetValuesByIncrement(dict, startValue: 1))
        {
            string name = row.GetString("category");
            string shortId = row.GetParsed("id", text => text, kind: "name");
            if (!EnumUtils.TryParse(name, out ProductCategory category))
            {
                row.ReportFault("category", "Unknown ProductCategory: " + name, isFatal: false);
                continue;
            }

            if (!productsByCategory.TryGetValue(category, out var categoryProducts))
            {
                categoryProducts = [];
                productsByCategory.Add(category, categoryProducts);
            }

            if (categoryProducts.Exists(it => it.ShortId == shortId))
                row.ReportFault("id", $"duplicate product: {category} {shortId}", isFatal: false);

            categoryProducts.Add(new Product(new ProductId(category, shortId), () => ReadCost(row), () => ReadReward(row, category)));
        }

        foreach (var missingCategory in requiredCategories.Except(productsByCategory.Keys))
            dict.ReportFault(ItemPrefix, $"no product of category {missingCategory}, but a screen needs one", isFatal: false);

        return true;
    }

    static ProductCost ReadCost(ConfigValues row) => row.GetParsed("cost",
        text => ProductCost.Parse(text, fault => row.ReportFault("cost", fault, isFatal: false)), kind: TextKinds.Price);

    static QuestReward ReadReward(ConfigValues row, ProductCategory category)
    {
        var reward = row.GetReward("reward");
        var currency = GetCurrencyFromCategory(category);
        // The picture and the section of such a pack show this currency.
        if (currency != InGameCurrencies.None && reward.Currencies.GetValueOrDefault(currency) == 0)
            row.ReportFault("reward", $"a {category} must contain {currency}", isFatal: false);

        return reward;
    }

    /// <summary>Reads the prices and contents, after the people, items and boxes that they refer to.</summary>
    public override void PostLoadItems()
    {
        foreach (var product in Products)
        {
            // Reading the price reports its faults now, not when the player opens the shop.
            _ = product.Cost;
            unitsInProducts.UnionWith(product.Reward.Units);
            paintsInProducts.UnionWith(product.Reward.Paints);
        }
    }

    public List<Product> GetProducts(ProductCategory category) =>
        productsByCategory.GetValueOrDefault(category) ?? throw new KeyNotFoundException("no products for category " + category);

    public Product GetProduct(ProductId id) => GetProduct(id.Category, id.ShortId);

    public Product GetProduct(ProductCategory category, string shortId) =>
        GetProducts(category).Find(product => product.ShortId == shortId)
        ?? throw new KeyNotFoundException($"Product not found: {category}+{shortId}");

    public bool TryGetProduct(ProductId id, [NotNullWhen(true)] out Product? product, bool showWarning)
    {
        product = productsByCategory.GetValueOrDefault(id.Category)?.Find(it => it.ShortId == id.ShortId);
        // The seller creates his own deals, so they aren't in the list.
        if (product == null && showWarning && id.Category != ProductCategory.Deals)
            Log.Warning("TryGetProduct: Product not found: " + id);

        return product != null;
    }

    public Product? GetProductForIap(StoreProductId id) => Products.FirstOrDefault(product => product.Cost.IapProductId == id);

    /// <param name="marIap">the publisher's id for it</param>
    public Product? GetProductForIap(string marIap) =>
        Products.FirstOrDefault(product => product.Cost.Mar && product.Cost.MarIap == marIap);

    public bool HasProductWithUnit(CreatureType unit) => unitsInProducts.Contains(unit);

    public bool HasProductWithPaint(PaintManager.Paint paint) => paintsInProducts.Contains(paint);

    public bool HasUnitSkinBundle(SkinnedCreature unit) =>
        TryGetProduct(new ProductId(ProductCategory.UnitSkinBundle, UnitsManager.GetUnitKey(unit)), out _, showWarning: false);

    /// <summary>Whether the product contains people or paints, and the player has them all. Anything else is always useful.</summary>
    public static bool ProductHasUnitsOrPaintsAndAllOwned(Product product)
    {
        var reward = product.Reward;
        return reward.Units.Count + reward.Paints.Count > 0
            && reward.Units.TrueForAll(RewardServices.Instance.HasUnit)
            && reward.Paints.TrueForAll(RewardServices.Instance.HasPaint);
    }

    /// <summary>Returns the product's id, or the id of the box if it only contains one.</summary>
    public static ProductId GetEquivalentProductId(Product product) =>
        product.Reward.IsOneShopBox() ? GetBoxProductId(product.Reward.OneShopBoxBoxType) : product.Id;

    /// <summary>
    /// Returns the id that names a single box of this type, numbered from 1. The seasonal box is sold under a different id.
    /// </summary>
    public static ProductId GetBoxProductId(Shop.Box box) => new(ProductCategory.OneShopBox, $"{(int)box + 1}");

    public static InGameCurrencies GetCurrencyFromCategory(ProductCategory category) => category switch
    {
        ProductCategory.PremPack => InGameCurrencies.Prem,
        ProductCategory.CoinPack => InGameCurrencies.Coins,
        ProductCategory.Tickets => InGameCurrencies.Tickets,
        ProductCategory.Pumpkin => InGameCurrencies.Pumpkin,
        _ => InGameCurrencies.None,
    };

    /// <summary>Returns the product's picture; null if it contains people, who are shown instead.</summary>
    public static Sprite? GetSpriteForProduct(Product product)
    {
        if (product.Reward.IsOneShopBox())
            return Game.RewardResources.GetShopBoxIcon(product.Reward.OneShopBoxBoxType);
        if (GetCurrencyFromCategory(product.Category) != InGameCurrencies.None)
            return Assets.GetSprite("shop/" + product.Id);

        return product.Reward.Units.Count == 0 ? Assets.GetSprite("icons/menu_gift") : null;
    }

    /// <summary>Returns the rays behind a product's picture; null for none.</summary>
    public static Sprite? GetLightSpriteForProduct(Product product) => Game.LightsStorage.Get(GetCurrencyFromCategory(product.Category));

    /// <summary>Returns the product's name. A seller's deal with a box has the name of that box.</summary>
    public static string GetTitleForProduct(Product product)
    {
        bool isBox = product.Category == ProductCategory.Deals && product.Reward.Packs.ContainsValue(1);
        var id = isBox ? GetBoxProductId(product.Reward.OneShopBoxBoxType) : product.Id;
        return Texts.Get(id.Category == ProductCategory.UnitBundle
            ? "gui.menu.shop.content.title." + id.ShortId
            : "gui.menu.shop.productTitle." + id);
    }
}
