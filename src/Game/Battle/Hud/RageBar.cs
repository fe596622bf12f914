namespace Skelmoor;

/// <summary>
/// The bar of rage. Once in a fight a tap on it opens an offer to fill it, for premium currency or an advert. At other times the tap tells
/// why there is none.
/// </summary>
public sealed class RageBar : WaterBar, IFrame
{
    public const int PremPrice = 3;

    /// <summary>The names under which the publisher counts this offer.</summary>
    public const string AdPlace = "Stamina", AdButton = "StaminaButton";

    /// <summary>The key that opens the offer, and then plays its advert.</summary>
    const Key OfferKey = Key.T;

    const float SecondsToRead = 1.5f, OpacityOfLater = 0.45f;

    GreenButton more = null!;
    CanvasGroup moreGroup = null!;
    CommonMenu? pauseMenu;
    RageSure? offer;

    static WaterManager Resources => GameController.Instance.LeftTeam.WaterManager;

    static bool IsDecided => GameController.Instance.BattleState != GameController.BattleStateEnum.InProgress;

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
        moreGroup = more.Object.Add<CanvasGroup>();
        ShowOffer();
    }

    void ShowOffer()
    {
        more.Object.Active = !IsDecided && (HasOffer || ComesLater);
        moreGroup.Opacity = HasOffer ? 1 : OpacityOfLater;
    }

    /// <summary>Pauses the battle for the offer, or says why there is none now.</summary>
    public void OnClick()
    {
        var battle = GameController.Instance;
        if (battle.IsBattlePaused || IsDecided || MenuManager.Instance is not { } menus)
            return;
        if (!HasOffer)
        {
            if (DescribeWait() is { } words)
                WarningMessageManager.ShowMessage(words, SecondsToRead);
            return;
        }
        // As the back key would: it knows when a battle can't be paused.
        menus.BackKeyPressed();
        pauseMenu = menus.CurrentMenu;
        if (pauseMenu == null)
            return;
        offer = menus.Present<RageSure>(menu => menu.Init(this), MenuManager.PresentMenuOptions.RealtimeUpdate);
        // The player hasn't asked for the pause itself.
        offer?.WhenHidden(() => pauseMenu.RaiseMenuClosed(warnIfAlreadyClosed: false));
    }

    /// <returns>why there is no offer, in words; null if the player needs none now, or will never have one here</returns>
    static string? DescribeWait()
    {
        if (Resources.WasRageBought)
            return Texts.Get("gui.battle.rageOffer.taken");
        if (!ComesLater)
            return null;
        return Texts.WithTime("gui.battle.rageOffer.later", TimeSpan.FromSeconds(Math.Ceiling(Resources.SecondsUntilRageOffer)));
    }

    static bool ComesLater => Resources.SecondsUntilRageOffer is > 0 and < double.PositiveInfinity;

    /// <summary>Takes the offer for premium currency.</summary>
    public void OnClickSure()
    {
        var price = QuestRewardFactory.FromCurrency(InGameCurrencies.Prem, PremPrice);
        if (CanBeTaken && ShopUtils.TrySpendCurrency(price, nameof(RageBar), allowSpend: true))
            FillAndGoOn();
    }

    /// <summary>Takes the offer for an advert. If the player breaks the advert off, the offer stays.</summary>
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
        ShowOffer();
        if (!Input.IsPressed(OfferKey))
            return;
        if (offer is { IsShowing: true })
            OnClickvideoSure();
        else
            OnClick();
    }
}
