namespace Skelmoor;

/// <summary>
/// The bar of rage. A tap on it stops the battle for an offer to fill it, once a fight: for premium currency, or for an advert.
/// </summary>
public sealed class RageBar : WaterBar, IFrame
{
    public const int PremPrice = 3;

    /// <summary>The names under which the publisher counts this offer.</summary>
    public const string AdPlace = "Stamina", AdButton = "StaminaButton";

    /// <summary>Once for the offer, and once more for its advert.</summary>
    const Key OfferKey = Key.T;

    GreenButton more = null!;
    CommonMenu? pauseMenu;
    RageSure? offer;

    static WaterManager Resources => GameController.Instance.LeftTeam.WaterManager!;

    static bool HasOffer => Resources.CanBuyRage;

    static bool CanBeTaken => HasOffer && !AdvertCard.IsOpen;

    public override void Init(WaterManager.ResourceInfo resourceInfo, bool isAnimated)
    {
        base.Init(resourceInfo, isAnimated);
        // The bar is too slim for a finger; there is room below it.
        var place = Bar.Object.AddStretched("offer", new Padding(-10, -3, -10, -11)).Object;
        place.Add<RaycastableGraphic>();
        place.Add<Button>().Clicked = OnClick;
        more = Bar.Object.AddRoundButton("ui/glyph-plus", TextAnchor.MiddleRight, -4, 0.4f, 0.5f, 0.62f);
        more.Clicked = OnClick;
    }

    public void OnClick()
    {
        var battle = GameController.Instance;
        if (!HasOffer || battle.IsBattlePaused || MenuManager.Instance is not { } menus)
            return;
        // As the back key would: it knows when a battle can't be paused.
        menus.BackKeyPressed();
        pauseMenu = menus.CurrentMenu;
        if (pauseMenu == null)
            return;
        offer = menus.Present<RageSure>(menu => menu.Init(this), MenuManager.PresentMenuOptions.RealtimeUpdate);
        // nobody asked for the pause itself
        offer?.WhenHidden(() => pauseMenu.RaiseMenuClosed(warnIfAlreadyClosed: false));
    }

    public void OnClickSure()
    {
        var price = QuestRewardFactory.FromCurrency(InGameCurrencies.Prem, PremPrice);
        if (CanBeTaken && ShopUtils.TrySpendCurrency(price, nameof(RageBar), allowSpend: true))
            FillAndGoOn();
    }

    /// <summary>A player who breaks the advert off finds the offer still there.</summary>
    public void OnClickvideoSure()
    {
        if (!CanBeTaken)
            return;
        TessikAnalyticsManager.Instance.AdEvent(AdButton, "", "", "StaminaReward", "Reward");
        TKRewardAd.Instance.ShowRV(AdPlace, FillAndGoOn);
    }

    void FillAndGoOn()
    {
        Resources.FillBoughtRage();
        offer?.RaiseMenuClosed();
    }

    public void OnFrame()
    {
        more.Object.Active = HasOffer;
        if (!Input.IsPressed(OfferKey))
            return;
        if (offer is { IsShowing: true })
            OnClickvideoSure();
        else
            OnClick();
    }
}
