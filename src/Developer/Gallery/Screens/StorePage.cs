namespace Skelmoor.Debugging;

/// <summary>The screens of a payment with play money, and the safe while coins fly into it.</summary>
sealed class StorePage(Action open) : MapPage
{
    public static new IEnumerable<NamedPage> Pages =>
    [
        new("store:till", () => new StorePage(() =>
            // Mar marks the products that are sold for money
            TKRewardAd.Instance.Buy(ProductsManager.Instance.Products.First(it => it.Cost.Mar).Cost, () => { }))),
        new("store:waiting", () => new StorePage(() => MenuManager.Instance.Present<InAppUIBlocker>())),
        new("safe:filling", () => new StorePage(() =>
        {
            const int coins = 2400;
            SafeManager.Instance.AddToStash(coins);
            MenuManager.Instance.FlyingMoney.AnimateSafeCoins(new FlyingMoney.AnimPosition(Vector3.Zero), coins);
        })),
    ];

    public override double ScreenshotDelaySeconds => 2.4;

    protected override void Open() => open();
}
