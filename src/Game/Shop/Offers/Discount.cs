namespace Skelmoor;

/// <summary>The types that the three kinds of timed offers share.</summary>
public static class Discount
{
    public enum ServiceType { None, ShopBundle, ValuePack, Skin }

    /// <summary>Saved by name.</summary>
    public enum ElementType { None, ShopBundle, ValuePack, Simple }

    public enum ProcessReasons { None, MapLoader, ShopBundleBought, SkinBought, LevelUp, Debug, CheckTimer }

    public enum SelectNextReasons { None, Default, Purchase, CooldownComplete }

    /// <summary>What an offer sells.</summary>
    public interface IElement
    {
        ElementType DiscountType { get; }
        ProductId ProductId { get; }

        /// <summary>A bundle's step on the ladder; a value pack's worth, in percent of its price.</summary>
        int Tier { get; }

        bool IsAvailable { get; }

        string Serialize();
    }
}

/// <summary>
/// A bundle of units, some with a paint. Not offered to a player who has bought it, or who owns all units and paints in it.
/// </summary>
public sealed record DiscountElementShopBundle(Product Product, int Tier) : Discount.IElement
{
    public Discount.ElementType DiscountType => Discount.ElementType.ShopBundle;
    public ProductId ProductId => Product.Id;

    public bool IsAvailable => !ProductsManager.Instance.IsProductBought(ProductId)
        && !ProductsManager.ProductHasUnitsOrPaintsAndAllOwned(Product) && Product.Category != ProductId.ProductCategory.CoinBundle;

    public string Serialize() => $"{ProductId};{Tier}";
}

/// <param name="RequiredLevel">the player's rank from which it is offered</param>
public sealed record DiscountElementValuePack(ProductId ProductId, int Tier, int RequiredLevel) : Discount.IElement
{
    public Discount.ElementType DiscountType => Discount.ElementType.ValuePack;
    public bool IsAvailable => DiscountsManager.Instance.ValuePackService.CanBuyProduct(ProductId);

    public string Serialize() => ProductId.ToString();
}

/// <summary>A product and no more, as a skin is.</summary>
public sealed record DiscountElementSimple(ProductId ProductId) : Discount.IElement
{
    public Discount.ElementType DiscountType => Discount.ElementType.Simple;
    public int Tier => 0;
    public bool IsAvailable => true;

    public string Serialize() => ProductId.ToString();
}
