namespace Skelmoor;

/// <summary>Sells a full tank of fuel, and gives a little for an advert. After a few adverts there is a pause.</summary>
public sealed partial class BuyFuelMenu : WindowMenu
{
    public const int FuelForVideo = 5;

    /// <summary>The price of the missing fuel; null while the tank is full or the window is closing.</summary>
    QuestReward? costForSale;

    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.FuelBar | MenuManager.Bar.PremBar | MenuManager.Bar.CoinsBar;

    static StaminaManager Tank => StaminaManager.Instance;

    static int Missing => StaminaManager.MaxStamina - Tank.Stamina;

    public override void Show()
    {
        base.Show();
        Tank.StaminaChanged += OnStaminaChanged;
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
        Tank.StaminaChanged -= OnStaminaChanged;
        costForSale = null;
    }

    void OnStaminaChanged(int oldValue, int newValue) => Refresh();

    void Refresh()
    {
        costForSale = Tank.IsFull ? null : StaminaManager.OneStaminaCost * Missing;
        if (costForSale is not null)
        {
            rewardPanel.Set(new QuestReward { Stamina = Missing });
            buttonBuy.ShowPrice(costForSale.CurrencyType, costForSale.CurrencyAmount);
        }
        sectionSelector.ActiveSectionIndex = Tank.IsFull ? 0 : 1;
        balloonText.Text = Texts.Get(Tank.IsFull ? "gui.menu.buyFuel.fuelFull" : "gui.menu.buyFuel.fuelEmpty");
        ShowLevel((float)Tank.Stamina / StaminaManager.MaxStamina);
    }

    void Buy()
    {
        if (costForSale is null || !ShopUtils.TrySpendCurrency(costForSale, "BoughtFuel", allowSpend: true))
            return;
        StopSelling();
        Pour(Missing, rewardPanel.Object);
        RaiseMenuClosed();
    }

    void OfferVideo()
    {
        if (Tank.AdvertPauseLeft > TimeSpan.Zero)
            return;
        TessikAdManager.Instance.ShowVideo(OnVideoStatus, new TessikVideoPlace("Stamina", "Stamina", "Stamina"));
        TessikAnalyticsManager.Instance.AdEvent("GasButton", "", "", "GasReward", "Reward");
    }

    void OnVideoStatus(TessikVideoStatus status)
    {
        if (status != TessikVideoStatus.SUCCESS)
            return;
        Tank.CountAdvert();
        Pour(FuelForVideo, buttonVideo.Object);
    }

    /// <summary>Gives the player fuel immediately. The bar shows it when the flying cans have landed.</summary>
    static void Pour(int amount, SceneObject source)
    {
        var fuel = new QuestReward { Stamina = amount };
        var start = new FlyingMoney.AnimPosition(new Vector3(source.Rect.ToWorld(new Vector2(0.5f)), 0));
        fuel.Give(animate: true, markAsGiven: true, DropManager.RandomSeed.Common);
        Game.FlyingRewardAnimator.AnimateReward(fuel, (_, positions) => positions.StartPosition = start);
    }
}
