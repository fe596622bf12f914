using System.Globalization;

namespace Skelmoor;

/// <summary>A product in a store, with its last known price.</summary>
public sealed class InApp(StoreProductId productId, StoreSpecificId storeSpecificId)
{
    public StoreProductId ProductId => productId;
    public StoreSpecificId StoreSpecificId => storeSpecificId;

    /// <summary>The currency of the price; null until the price is known.</summary>
    public string? CurrencyISO4217 { get; internal set; }

    public double Price { get; internal set; }

    /// <summary>Returns the currency of this machine's region, or dollars if it has none.</summary>
    public static string GetPlaceholderISO4217()
    {
        // RegionInfo.CurrentRegion has this name on a machine without a region.
        const string invariantRegion = "IV";
        var region = RegionInfo.CurrentRegion;
        return region.Name == invariantRegion || region.ISOCurrencySymbol == "" ? "USD" : region.ISOCurrencySymbol;
    }

    /// <summary>Returns the formatted price, or a placeholder for an unknown one.</summary>
    public string GetPriceString()
    {
        if (string.IsNullOrEmpty(CurrencyISO4217) || Price <= 0)
        {
            if (StoreService.Instance.DidReceiveAnyPrice)
                Log.Warning($"Failed to get price for {ProductId}; Price {Price}");

            // Only a faulty store reports a negative price.
            return Price < 0 ? "?" + ProductId : Texts.Get("iap.buy");
        }

        string plainPrice = $"{Price} {CurrencyISO4217}";
        if (InAppPriceFormatter.GetGeneratedCultureByISO4217(CurrencyISO4217) is not { } culture)
        {
            Log.Warning($"Failed to get culture for currency {CurrencyISO4217}; Product: {ProductId}");
            return plainPrice;
        }

        // The fonts don't have every currency sign.
        string price = Price.ToString("C", culture);
        return FontsController.Instance.CanShow(price) ? price : plainPrice;
    }

    public override string ToString() => $"{ProductId} {StoreSpecificId} {Price} {CurrencyISO4217}";
}
