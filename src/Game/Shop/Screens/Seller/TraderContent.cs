namespace Skelmoor;

/// <summary>The seller's stall at the top of the shop, where the player sells items and parts, and crafts better items.</summary>
public sealed partial class TraderContent : Component
{
    const float SwitchSeconds = 0.25f, ToastSeconds = 0.5f;
    const string FpsSender = nameof(TraderContent);

    bool isCrafting;
    Tweener? switchTween;
    Sequence? openTween;

    /// <summary>The screen with the stall. It is locked during animations.</summary>
    public required CommonMenu ParentMenu { get; init; }

    /// <summary>Whether the screen has to stay open, because a crafted item is being shown.</summary>
    public bool IsLocked => craftPanel.IsChestActive;

    static SellerManager Seller => SellerManager.Instance;

    /// <summary>The keys of the seller's text, and of the reason why he won't buy; the second is null if he will.</summary>
    static (string Balloon, string? Refusal) TextKeys
    {
        get
        {
            if (!Seller.HaveTargetsForPlayerSell)
                return ("menu.trader.noItemsBalloonText", "menu.trader.noItemsWarn");
            if (Seller.AllTargetsToPlayerSellLockedByLimit)
                return ("menu.trader.buttomCaptionLimit", "menu.trader.tradeLimitReachedSell");

            return ("menu.trader.bottomCaption", null);
        }
    }

    protected override void OnEnable()
    {
        Seller.ItemsChanged += Refresh;
        Seller.TradesChanged += Refresh;
        ItemStorage.Instance.ItemChanged += Refresh;
        CarPartsManager.Instance.PartsChanged += Refresh;
    }

    protected override void OnDisable()
    {
        Seller.ItemsChanged -= Refresh;
        Seller.TradesChanged -= Refresh;
        ItemStorage.Instance.ItemChanged -= Refresh;
        CarPartsManager.Instance.PartsChanged -= Refresh;
    }

    public void OnShow()
    {
        shutter.AnchoredPosition = new Vector2(0, Height);
        AnimateCraftModeSwitch(toCraft: false, immediate: true);
    }

    public void OnHide()
    {
        TweenUtils.KillAndNull(ref openTween);
        craftPanel.EndAnimation(immediate: true);
        AnimateCraftModeSwitch(toCraft: false, immediate: true);
    }

    public void Refresh()
    {
        bool isOpen = Seller.IsSellerUnlocked;
        var (key, refusal) = TextKeys;
        closedNote.Active = !isOpen;
        Object.Rect.SizeDelta = Object.Rect.SizeDelta with { Y = isOpen ? Height : ClosedHeight };
        balloonText.Text = Texts.Get(isCrafting ? "menu.craft.balloonCaption" : key);
        balloon.Active = isOpen && switchTween == null && openTween == null && !craftPanel.IsAnimating;
        sellerButtons.Active = isOpen && !isCrafting;
        backButton.Active = isCrafting;
        Disabler.SetUIElementGrayscale(sellButton.Object, refusal != null);
    }

    /// <summary>Shows the crafting panel or the wares.</summary>
    /// <param name="immediate">whether to skip the animation</param>
    void AnimateCraftModeSwitch(bool toCraft, bool immediate)
    {
        TweenUtils.KillAndNull(ref switchTween);
        isCrafting = toCraft;
        craftPanel.Clear(isInUse: toCraft);

        float end = toCraft ? 1 : 0;
        if (immediate)
        {
            SlideLayers(end);
        }
        else
        {
            SoundManager.TryPlayOn<SoundsCommon>(it => it.MenuShow());
            ParentMenu.Lock();
            FpsManager.Instance.PushHighFps(FpsSender);
            switchTween = Tweener.FromTo(1 - end, end, SlideLayers, SwitchSeconds).LinkedTo(Object).OnKill(OnSwitched);
        }

        Refresh();
    }

    void OnSwitched()
    {
        FpsManager.Instance.PopFps(FpsSender);
        ParentMenu.Unlock();
        switchTween = null;

        if (IsActiveInScene)
            Refresh();
    }

    void OnSellButtonPressed()
    {
        if (TextKeys.Refusal is { } refusal)
            WarningMessageManager.ShowMessage(Texts.Get(refusal), ToastSeconds);
        else
            MenuManager.Instance.Present<SellMenu>(menu => menu.Init(sellButton.Object.Rect.ToWorld(new Vector2(0, 0.5f))));
    }

    /// <summary>Closes the shutter immediately, and opens it after a moment.</summary>
    public void AnimateNewDeals()
    {
        TweenUtils.KillAndNull(ref openTween);
        shutter.AnchoredPosition = new Vector2(0, CounterHeight);

        openTween = new Sequence().AppendInterval(0.5f)
            .Append(shutter.TweenAnchoredPosition(new Vector2(0, Height), 0.5f).WithEase(Ease.InCubic))
            .Append(shutter.TweenAnchoredPosition(new Vector2(0, Height - 36), 0.1f).WithEase(Ease.InOutSine))
            .Append(shutter.TweenAnchoredPosition(new Vector2(0, Height), 0.1f).WithEase(Ease.InQuad))
            .LinkedTo(Object).OnComplete(() =>
            {
                openTween = null;
                Refresh();
            });

        Refresh();
    }
}
