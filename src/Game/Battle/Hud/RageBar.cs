namespace Skelmoor;

/// <summary>
/// The bar of rage. Once per fight a tap on it opens an offer to fill it, for premium currency or an advert. At other times the tap
/// explains why there is no offer.
/// </summary>
public sealed class RageBar : WaterBar, IFrameHandler
{
    public const int PremPrice = 3;

    /// <summary>The names of this offer in the publisher's statistics, where rage is called stamina.</summary>
    public const string AdPlacement = "Stamina", AdButton = "StaminaButton";

    /// <summary>The key that opens the offer, and then plays its advert.</summary>
    const Key OfferKey = Key.T;

    const float MessageSeconds = 1.5f, UpcomingOpacity = 0.45f;

    GreenButton offerButton = null!;
    CanvasGroup offerButtonGroup = null!;
    CommonMenu? pauseMenu;
    RageSure? offerMenu;

    static WaterManager Resources => GameController.Instance.LeftTeam.WaterManager;

    static bool HasOffer => Resources.CanBuyRage;

    static bool CanTakeOffer => HasOffer && !AdvertCard.IsOpen;

    public override void Init(WaterManager.ResourceInfo resourceInfo, bool isAnimated)
    {
        base.Init(resourceInfo, isAnimated);

        // The bar is too thin for a finger, but there is room below it.
        var container = Bar.Object.AddStretched("offer", new Padding(-10, -3, -10, -11)).Object;
        container.Add<RaycastableGraphic>();
        container.Add<Button>().Clicked = OnClick;
        offerButton = Bar.Object.AddRoundButton("ui/glyph-plus", TextAnchor.MiddleRight, -4, 0.4f, scale: 0.5f, iconScale: 0.62f);
        offerButton.Clicked = OnClick;
        offerButtonGroup = offerButton.Object.Add<CanvasGroup>();
        UpdateOfferButton();
    }

    void UpdateOfferButton()
    {
        offerButton.Object.Active = GameController.Instance.IsInProgress && (HasOffer || IsOfferUpcoming);
        offerButtonGroup.Opacity = HasOffer ? 1 : UpcomingOpacity;
    }

    /// <summary>Pauses the battle for the offer, or explains why there is none now.</summary>
    public void OnClick()
    {
        var battle = GameController.Instance;
        if (battle.IsBattlePaused || !battle.IsInProgress || !MenuManager.Instance.Exists())
            return;

        if (!HasOffer)
        {
            if (GetNoOfferText() is { } message)
                WarningMessageManager.ShowMessage(message, MessageSeconds);

            return;
        }

        OpenOffer();
    }

    /// <summary>Pauses the battle, and shows the offer instead of the pause window.</summary>
    public void OpenOffer()
    {
        var menus = MenuManager.Instance;
        // Pauses the battle as the back key does. If it can't be paused at the moment, no screen opens.
        menus.BackKeyPressed();
        pauseMenu = menus.CurrentMenu;
        if (pauseMenu == null)
            return;

        // The pause is under the offer, and it and its fuel bar would be visible while the offer fades in and out.
        pauseMenu.IsRendering = false;
        menus.DisableBar(MenuManager.Bar.FuelBar);
        offerMenu = menus.Present<RageSure>(menu => menu.Init(this), MenuManager.PresentMenuOptions.RealtimeUpdate);

        // The player didn't ask for the pause itself.
        offerMenu?.WhenHidden(() => pauseMenu.RaiseMenuClosed(warnIfAlreadyClosed: false));
    }

    /// <returns>a text that explains why there is no offer; null if the player needs none now, or if this battle has no offers</returns>
    static string? GetNoOfferText()
    {
        if (Resources.WasRageBought)
            return Texts.Get("gui.battle.rageOffer.taken");
        if (!IsOfferUpcoming)
            return null;

        return Texts.FormatDuration("gui.battle.rageOffer.later", TimeSpan.FromSeconds(Math.Ceiling(Resources.SecondsUntilRageOffer)));
    }

    /// <summary>Whether there will be an offer after some time. While units are being placed, no time passes.</summary>
    static bool IsOfferUpcoming =>
        GameController.Instance.BattleSpeed > 0 && Resources.SecondsUntilRageOffer is > 0 and < double.PositiveInfinity;

    /// <summary>Buys the offer with premium currency.</summary>
    public void OnClickSure()
    {
        var price = QuestRewardFactory.FromCurrency(InGameCurrencies.Prem, PremPrice);
        if (CanTakeOffer && ShopUtils.TrySpendCurrency(price, nameof(RageBar), allowSpend: true))
            FillAndResume();
    }

    /// <summary>Plays an advert for the offer. If the player stops it early, the offer stays.</summary>
    public void OnClickvideoSure()
    {
        if (!CanTakeOffer)
            return;

        TessikAnalyticsManager.Instance.AdEvent(
            AdButton, extras: "", from: "", adsShowCome: "StaminaReward", adsShowAdType: "Reward");
        TKRewardAd.Instance.ShowRV(AdPlacement, FillAndResume);
    }

    void FillAndResume()
    {
        Resources.FillBoughtRage();
        offerMenu?.RaiseMenuClosed();
    }

    public void OnFrame()
    {
        UpdateOfferButton();
        var openOffer = offerMenu is { IsShowing: true } ? offerMenu : null;
        if (!Input.IsPressed(OfferKey) || DoubleClickGuard.TryIgnore(openOffer?.Object, position: null))
            return;

        if (openOffer != null)
            OnClickvideoSure();
        else
            EventSystem.Dispatch(OnClick);
    }
}
