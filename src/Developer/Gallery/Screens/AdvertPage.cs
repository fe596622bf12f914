namespace Skelmoor.Debugging;

/// <summary>All adverts, one after the other.</summary>
sealed class AdvertPage : GalleryPage
{
    public static IEnumerable<NamedPage> Pages => [new("advert", () => new AdvertPage())];

    public override double ScreenshotDelaySeconds => AdvertCard.Seconds * 0.6;

    public override IReadOnlyList<IReadOnlyList<Choice>> Rows =>
    [[
        new Choice("tune in", () => Play(0)),
        new Choice("with notices", () =>
            TKRewardAd.Instance.ShowRV("test", () => PopupView.Show(callback: null, "Paid."), showPop: true)),
        new Choice("between scenes", () =>
            TessikAdManager.Instance.ShowInterstitial(callback: null, ConstStringKey.InterstitialId, "test1")),
    ]];

    public override void Build() => Play(0);

    static void Play(int index) =>
        AdvertCard.Open(LocalAdNetwork.Sponsors[index % LocalAdNetwork.Sponsors.Length], isFinished =>
        {
            if (isFinished)
                Play(index + 1);
        });
}
