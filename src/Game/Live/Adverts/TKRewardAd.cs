using Skelmoor.Services;

namespace Skelmoor;

/// <summary>The one call by which a screen offers something for an advert.</summary>
public sealed class TKRewardAd
{
    /// <summary>Set once the player has bought his first pack of premium currency.</summary>
    public const string FirstPremItem = "iaponeprem";

    public static TKRewardAd Instance { get; } = new();

    /// <param name="position">the name by which this offer is counted</param>
    /// <param name="success">the player has heard it out</param>
    /// <param name="notSuccess">there was none, or the player broke it off</param>
    /// <param name="showPop">the player is told first why there is none</param>
    public void ShowRV(string position, Action success, Action? notSuccess = null, bool showPop = false) =>
        TessikAdManager.Instance.ShowVideo(status =>
        {
            Log.Line($"TessikAdManager TKRewardAd {status}");
            if (status is TessikVideoStatus.SHOW or TessikVideoStatus.CLOSE)
                return;
            if (status == TessikVideoStatus.SUCCESS)
                success();
            else if (showPop)
                PopupView.Show(notSuccess, Texts.Get(GetFailureText(status)));
            else
                notSuccess?.Invoke();
        }, new TessikVideoPlace(position, position, position));

    /// <summary>The same for what is paid at the publisher's till in place of an advert.</summary>
    /// <param name="success">the player has agreed to the price</param>
    public void Buy(ProductCost cost, Action success) => TessikIAPManager.Instance.ApplePay(cost.MarIap, () =>
    {
        if (cost.IapProductId.StringValue.Contains(nameof(ProductId.ProductCategory.PremPack)))
            CryptoPrefs.SetInt(FirstPremItem, 1);
        success();
        TessikIAPManager.RemoveAds();
        TessikAnalyticsManager.DesignEvent("IAP", "click", cost.MarIap);
        TessikAnalyticsManager.Instance.AppIAPPurchased(cost.IapProductId.StringValue, "Shop", "Purchased", "Cash");
        if (TessikIAPManager.Instance.GetProduct(cost.MarIap) is { } sold)
            TessikAnalyticsManager.Instance.LogEventToken(cost.AttributionKey, sold.Price, sold.CurrencyISO4217);
    });

    static string GetFailureText(TessikVideoStatus status) => status switch
    {
        TessikVideoStatus.NONET => "AD/NONET",
        TessikVideoStatus.NOREADY => "AD/NOREADY",
        _ => "AD/BREAK",
    };
}
