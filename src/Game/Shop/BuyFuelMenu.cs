namespace Skelmoor;

/// <summary>Sells a full tank of fuel, and gives a little for an advert. After a few adverts there is a pause.</summary>
public sealed partial class BuyFuelMenu : WindowMenu
{
    public const int FuelForVideo = 5;

    /// <summary>The price of the missing fuel; null while the tank is full or the window is closing.</summary>
    QuestReward? costForSale;

    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.FuelBar | MenuManager.Bar.PremBar | MenuManager.Bar.CoinsBar;

    /// <summary>OK once the tank is full. Fuel is only bought by a click, because the window opens after an Enter that lacked fuel.</summary>
    public override SceneObject? MainButton => Fuel.IsFull ? buttonOk.Object : null;

    static StaminaManager Fuel => StaminaManager.Instance;

    static int MissingFuel => StaminaManager.MaxStamina - Fuel.Stamina;

    public override void Show()
    {
        base.Show();
        Fuel.StaminaChanged += OnStaminaChanged;
        Refresh();
        TessikAnalyticsManager.Instance.AppFunShow("GasButton", "");
    }

    public override void Hide()
    {
        base.Hide();
        StopSelling();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        StopSelling();
    }

    void StopSelling()
    {
        Fuel.StaminaChanged -= OnStaminaChanged;
        costForSale = null;
    }

    void OnStaminaChanged(int oldValue, int newValue) => Refresh();

    void Refresh()
    {
        costForSale = Fuel.IsFull ? null : StaminaManager.OneStaminaCost * MissingFuel;
        if (costForSale is not null)
        {
            rewardPanel.Set(new QuestReward { Stamina = MissingFuel });
            buttonBuy.ShowPrice(costForSale.CurrencyType, costForSale.CurrencyAmount);
        }

        sectionSelector.ActiveSectionIndex = Fuel.IsFull ? FullTankSection : OffersSection;
        balloonText.Text = Texts.Get(Fuel.IsFull ? "gui.menu.buyFuel.fuelFull" : "gui.menu.buyFuel.fuelEmpty");
        ShowFuelLevel((float)Fuel.Stamina / StaminaManager.MaxStamina);
    }

    void Buy()
    {
        if (costForSale is null || !ShopUtils.TrySpendCurrency(costForSale, "BoughtFuel", allowSpend: true))
            return;

        // First, so that the new fuel doesn't change the window while it closes.
        StopSelling();
        GiveFuel(MissingFuel, rewardPanel.Object);
        RaiseMenuClosed();
    }

    void WatchVideo()
    {
        if (Fuel.AdvertPauseLeft > TimeSpan.Zero)
            return;

        TessikAdManager.Instance.ShowVideo(OnVideoStatus, new TessikVideoPlace("Stamina"));
        TessikAnalyticsManager.Instance.AdEvent("GasButton", "", "", "GasReward", "Reward");
    }

    void OnVideoStatus(TessikVideoStatus status)
    {
        if (status != TessikVideoStatus.SUCCESS)
            return;

        Fuel.RegisterWatchedAdvert();
        GiveFuel(FuelForVideo, buttonVideo.Object);
    }

    /// <summary>Gives the player fuel immediately. The bar shows it when the flying cans have landed.</summary>
    static void GiveFuel(int amount, SceneObject source)
    {
        var fuel = new QuestReward { Stamina = amount };
        var start = new FlyingMoney.AnimPosition(new Vector3(source.Rect.GetWorldCenter(), 0));
        fuel.Give(animate: true, markAsGiven: true, DropManager.RandomSeed.Common);
        Game.FlyingRewardAnimator.AnimateReward(fuel, (_, positions) => positions.StartPosition = start);
    }
}
