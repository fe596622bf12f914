using System.Globalization;

namespace Skelmoor;

/// <summary>Something that a store sells, with the last price that it named.</summary>
public sealed class InApp(StoreProductId productId, StoreSpecificId storeSpecificId)
{
    public StoreProductId ProductId => productId;
    public StoreSpecificId StoreSpecificId => storeSpecificId;

    /// <summary>The currency of the price; null until a price arrives.</summary>
    public string? CurrencyISO4217 { get; internal set; }

    public double Price { get; internal set; }

    /// <summary>Returns the currency of this machine's region, or dollars if it has none.</summary>
    public static string GetPlaceholderISO4217()
    {
        // the name of the region of a machine that has none
        const string nowhere = "IV";
        var region = RegionInfo.CurrentRegion;
        return region.Name == nowhere || region.ISOCurrencySymbol == "" ? "USD" : region.ISOCurrencySymbol;
    }

    /// <summary>Returns the price as its currency is written, or a word in place of an unknown one.</summary>
    public string GetPriceString()
    {
        if (string.IsNullOrEmpty(CurrencyISO4217) || Price <= 0)
        {
            if (StoreService.Instance.DidReceiveAnyPrice)
                Log.Warning($"Failed to get price for {ProductId}; Price {Price}");
            return Price < 0 ? "?" + ProductId : Texts.Get("iap.buy");
        }
        if (InAppPriceFormatter.GetGeneratedCultureByISO4217(CurrencyISO4217) is { } culture)
            return Price.ToString("C", culture);
        Log.Warning($"Failed to get culture for currency {CurrencyISO4217}; Product: {ProductId}");
        return $"{Price} {CurrencyISO4217}";
    }

    public override string ToString() => $"{ProductId} {StoreSpecificId} {Price} {CurrencyISO4217}";
}
