namespace Skelmoor;

/// <summary>
/// The bar of rage. A tap on it stops the battle for an offer to fill it, once a fight: for premium currency, or for an advert. Before and
/// after that the tap says when there is one.
/// </summary>
public sealed class RageBar : WaterBar, IFrame
{
    public const int PremPrice = 3;

    /// <summary>The names under which the publisher counts this offer.</summary>
    public const string AdPlace = "Stamina", AdButton = "StaminaButton";

    /// <summary>Once for the offer, and once more for its advert.</summary>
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
        more.Object.Active = !IsDecided && (HasOffer || IsLater);
        moreGroup.Opacity = HasOffer ? 1 : OpacityOfLater;
    }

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
        // nobody asked for the pause itself
        offer?.WhenHidden(() => pauseMenu.RaiseMenuClosed(warnIfAlreadyClosed: false));
    }

    /// <returns>none if the player needs no offer now, or will never have one here</returns>
    static string? DescribeWait() =>
        Resources.WasRageBought ? Texts.Get("gui.battle.rageOffer.taken")
            : IsLater ? Texts.WithTime("gui.battle.rageOffer.later", TimeSpan.FromSeconds(Math.Ceiling(Resources.SecondsUntilRageOffer)))
            : null;

    static bool IsLater => Resources.SecondsUntilRageOffer is > 0 and < double.PositiveInfinity;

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
        ShowOffer();
        if (!Input.IsPressed(OfferKey))
            return;
        if (offer is { IsShowing: true })
            OnClickvideoSure();
        else
            OnClick();
    }
}
