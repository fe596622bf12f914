namespace Skelmoor;

/// <summary>The types shared by all timed offers.</summary>
public static class Discount
{
    public enum ServiceType { None, ShopBundle, ValuePack, Skin }

    /// <summary>The kinds of contents, saved by name.</summary>
    public enum ElementType { None, ShopBundle, ValuePack, Simple }

    /// <summary>Why offers are checked for their end or the start of the next.</summary>
    public enum ProcessReasons { None, MapLoader, ShopBundleBought, SkinBought, LevelUp, Debug, CheckTimer }

    /// <summary>Why the next bundle is chosen.</summary>
    public enum SelectNextReasons { None, Default, Purchase, CooldownComplete }

    /// <summary>The contents of an offer.</summary>
    public interface IElement
    {
        ElementType DiscountType { get; }
        ProductId ProductId { get; }

        /// <summary>The tier of a bundle, or the value of a value pack in percent of its price.</summary>
        int Tier { get; }

        bool IsAvailable { get; }

        string Serialize();
    }
}

/// <summary>A bundle of units, some with a paint. Not offered if the player has bought it, or owns all its units and paints.</summary>
public sealed record DiscountElementShopBundle(Product Product, int Tier) : Discount.IElement
{
    public Discount.ElementType DiscountType => Discount.ElementType.ShopBundle;
    public ProductId ProductId => Product.Id;

    public bool IsAvailable => !ProductsManager.Instance.IsProductBought(ProductId)
        && !ProductsManager.ProductHasUnitsOrPaintsAndAllOwned(Product) && Product.Category != ProductId.ProductCategory.CoinBundle;

    public string Serialize() => $"{ProductId};{Tier}";
}

/// <param name="Tier">the value in percent of the price</param>
/// <param name="RequiredLevel">the minimum rank of the player</param>
public sealed record DiscountElementValuePack(ProductId ProductId, int Tier, int RequiredLevel) : Discount.IElement
{
    public Discount.ElementType DiscountType => Discount.ElementType.ValuePack;
    public bool IsAvailable => DiscountsManager.Instance.ValuePackService.CanBuyProduct(ProductId);

    public string Serialize() => ProductId.ToString();
}

/// <summary>A single product, such as a skin.</summary>
public sealed record DiscountElementSimple(ProductId ProductId) : Discount.IElement
{
    public Discount.ElementType DiscountType => Discount.ElementType.Simple;
    public int Tier => 0;
    public bool IsAvailable => true;

    public string Serialize() => ProductId.ToString();
}
