using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Shows an advert or a price, and calls back when the player has earned or bought what is offered.</summary>
public sealed class TKRewardAd
{
    /// <summary>The saved item that is set once the player has bought a pack of premium currency.</summary>
    public const string BoughtPremKey = "iaponeprem";

    public static TKRewardAd Instance { get; } = new();

    /// <summary>Shows a rewarded video.</summary>
    /// <param name="position">the offer's name in analytics</param>
    /// <param name="success">called when the advert has played to the end</param>
    /// <param name="failure">called if there is no advert, or the player closes it early</param>
    /// <param name="showPop">whether to tell the player why first</param>
    public void ShowRV(string position, Action success, Action? failure = null, bool showPop = false) =>
        TessikAdManager.Instance.ShowVideo(status =>
        {
            Log.Info($"TessikAdManager TKRewardAd {status}");

            // An advert reports SHOW and CLOSE first, and then its outcome.
            if (status is TessikVideoStatus.SHOW or TessikVideoStatus.CLOSE)
                return;

            if (status == TessikVideoStatus.SUCCESS)
                success();
            else if (showPop)
                PopupView.Show(failure, Texts.Get(GetFailureKey(status)));
            else
                failure?.Invoke();
        }, new TessikVideoPlace(position));

    /// <summary>Asks the player to pay the publisher.</summary>
    /// <param name="success">called when the player has agreed to the price</param>
    public void Buy(ProductCost cost, Action success) => TessikIAPManager.Instance.ApplePay(cost.MarIap, () =>
    {
        if (cost.IapProductId.StringValue.Contains(nameof(ProductId.ProductCategory.PremPack)))
            CryptoPrefs.SetInt(BoughtPremKey, 1);

        success();

        // After any purchase, there are no adverts between scenes.
        TessikIAPManager.RemoveAds();
        TessikAnalyticsManager.DesignEvent("IAP", "click", cost.MarIap);
        TessikAnalyticsManager.Instance.AppIAPPurchased(cost.IapProductId.StringValue, "Shop", "Purchased", "Cash");

        if (TessikIAPManager.Instance.GetProduct(cost.MarIap) is { } product)
            TessikAnalyticsManager.Instance.LogEventToken(cost.AttributionKey, product.Price, product.CurrencyISO4217);
    });

    static string GetFailureKey(TessikVideoStatus status) => status switch
    {
        TessikVideoStatus.NONET => "AD/NONET",
        TessikVideoStatus.NOREADY => "AD/NOREADY",
        _ => "AD/BREAK",
    };
}
