namespace Skelmoor.Debugging;

/// <summary>The map's currency bars over the start picture, and the window that sells fuel.</summary>
/// <param name="missingFuel">the amount of fuel missing from the tank</param>
/// <param name="isOpen">whether the window that sells fuel is open at the start</param>
/// <param name="watchedAdvertCount">the number of adverts watched for fuel; after three, none are available for a while</param>
sealed class BuyFuelPage(int missingFuel, bool isOpen, int watchedAdvertCount = 0) : GalleryPage
{
    const MenuManager.Bar Bars = MenuManager.Bar.RankBar | MenuManager.Bar.CoinsBar | MenuManager.Bar.PremBar | MenuManager.Bar.FuelBar;

    MenuManager screens = null!;

    public static IEnumerable<NamedPage> Pages =>
    [
        new("amounts", () => new BuyFuelPage(missingFuel: 46, isOpen: false)),
        new("fuel", () => new BuyFuelPage(missingFuel: 114, isOpen: true)),
        new("fuel:resting", () => new BuyFuelPage(missingFuel: 84, isOpen: true, watchedAdvertCount: 3)),
        new("fuel:full", () => new BuyFuelPage(missingFuel: 0, isOpen: true)),
    ];

    public override double ScreenshotDelaySeconds => 1.2;

    public override void Build()
    {
        LoadConfig();
        LoadDefaults(StaminaManager.Instance);
        StaminaManager.Instance.Remove(missingFuel);

        for (int i = 0; i < watchedAdvertCount; i++)
            StaminaManager.Instance.RegisterWatchedAdvert();

        Give("Coins 12450;Prem 86;xp 640");

        var stop = new SceneObject("dusk stop", Root).Add(new StartBackdrop { Camera = Camera });
        screens = stop.Object.AddStretched("screens").Object.Add(new MenuManager { IsMap = true, Cameras = [Camera] });
        screens.AddBars(Bars);
        WarningMessageManager.Add(stop.Object);

        if (isOpen)
            screens.Present<BuyFuelMenu>();
    }

    static void Give(string reward) => QuestReward.Parse(reward).Give(animate: false, markAsGiven: true, DropManager.RandomSeed.Common);

    public override IReadOnlyList<IReadOnlyList<Choice>> Rows =>
    [
        [
            new Choice("Earn", () => Give("Coins 1250;Prem 5;xp 300")),
            new Choice("Spend", () => MoneyManager.Instance.RemoveCurrency(InGameCurrencies.Coins, MoneyManager.Instance.Coins / 2)),
            new Choice("Drive", () => StaminaManager.Instance.Remove(Math.Min(10, StaminaManager.Instance.Stamina))),
        ],
    ];

    public override void ReserveSpace(float topPixels, float bottomPixels) =>
        // from pixels to the units of the backdrop
        screens.Object.Rect.Stretch(new Padding(0, topPixels * StartBackdrop.Height / Screen.Height, 0, 0));
}
