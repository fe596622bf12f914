using static Skelmoor.ShopMenuSection;

namespace Skelmoor;

/// <summary>The scroll position: the shop opens at the requested section, and scrolls to a currency that the player needs.</summary>
public sealed partial class ShopMenu : ILateFrameHandler
{
    /// <summary>What the shop scrolls to when it opens.</summary>
    public enum OpenState { Seller, Items, Coins, Prem, Tickets, Bottom, ShopButton, ValuePack, Skins, SeasonalEvent, Deals }

    const float Margin = 7, SectionGap = 12;
    const float ScrollSeconds = 0.4f, TourDelay = 0.5f, TourSeconds = 2;
    const string FpsSender = "shopMenu_ScrollToPosition";

    ScrollRect scroll = null!;
    MovementGuard movementGuard = null!;
    Sequence? scrollTween;
    OpenState openState;

    float Bottom => Math.Max(0, scroll.Content.SizeDelta.Y - scroll.Viewport.Size.Y);

    float Position
    {
        get => scroll.Content.AnchoredPosition.Y;
        set => scroll.Content.AnchoredPosition = new Vector2(0, value);
    }

    /// <summary>Opens the shop at a currency, or scrolls there if it is already open.</summary>
    public static void OpenAt(InGameCurrencies currency)
    {
        var menus = MenuManager.Instance;
        var popup = IsPopup(menus.CurrentMenu) ? menus.CurrentMenu : null;
        var screen = popup == null ? menus.CurrentMenu : menus.GetMenuBelow(popup);
        if (screen is ShopMenu shop)
        {
            popup?.RaiseMenuClosed();
            shop.ScrollToCurrency(currency);
        }
        // An open shop scrolls in any case, but it only opens for a currency that can be spent now.
        else if (IsUseful(currency))
        {
            // The bars are arranged again in front of the shop, so another one may be under the pointer.
            DoubleClickGuard.IgnoreSecondPress();
            var options = popup == null ? MenuManager.PresentMenuOptions.None : MenuManager.PresentMenuOptions.HideTopMenu;
            menus.Present<ShopMenu>(it => it.Init(currency), options);
        }
    }

    /// <summary>
    /// Whether this is a popup that belongs to the screen below it. It closes before the shop comes to the top, because it would otherwise
    /// outlive its screen.
    /// </summary>
    static bool IsPopup(CommonMenu? menu) =>
        menu is BuyMenu or PlayMoneyMenu or PutItemMenu or SellMenu or SynergyInfoMenu or FullscreenBalloonMenu;

    /// <summary>Whether the currency can be spent now. Tickets and pumpkins are only useful during an event.</summary>
    static bool IsUseful(InGameCurrencies currency) => currency switch
    {
        InGameCurrencies.Tickets => WeeklyEventManager.Instance.ActiveEvent != null,
        InGameCurrencies.Pumpkin => WeeklyEventManager.Instance.IsSeasonalEventTime,
        _ => true,
    };

    public static void Open(OpenState state, MenuManager.PresentMenuOptions options = MenuManager.PresentMenuOptions.None) =>
        MenuManager.Instance.Present<ShopMenu>(shop => shop.Init(state), options);

    /// <summary>Opens the shop at one of the seller's deals, and makes it jump.</summary>
    public static void OpenAtDeal(int slot, MenuManager.PresentMenuOptions options) => MenuManager.Instance.Present<ShopMenu>(shop =>
    {
        shop.Init(OpenState.Deals);
        shop.targetDeal = slot;
    }, options);

    public void Init(OpenState state)
    {
        openState = state;
        targetDeal = null;
    }

    public void Init(InGameCurrencies currency) => Init(GetState(currency));

    static OpenState GetState(InGameCurrencies currency) => currency switch
    {
        InGameCurrencies.Coins => OpenState.Coins,
        InGameCurrencies.Prem => OpenState.Prem,
        InGameCurrencies.Tickets => OpenState.Tickets,
        InGameCurrencies.Pumpkin => OpenState.SeasonalEvent,
        _ => throw new ArgumentException("Not sold in the shop: " + currency),
    };

    ShopMenuSection GetSection(InGameCurrencies currency) => GetSection(GetState(currency));

    ShopMenuSection GetSection(OpenState state) => sections[state switch
    {
        OpenState.ShopButton when HasSeasonalBoxes => SectionType.SeasonalEvent,
        OpenState.Items or OpenState.ShopButton => SectionType.Boxes,
        OpenState.Coins => SectionType.Gold,
        OpenState.Prem => SectionType.Prem,
        OpenState.Tickets => SectionType.Tickets,
        OpenState.ValuePack => SectionType.ValuePack,
        OpenState.Skins => SectionType.Skins,
        OpenState.Deals => SectionType.Deals,
        OpenState.SeasonalEvent => SectionType.SeasonalEvent,
        _ => throw new ArgumentException("Unexpected scroll state at shop: " + state),
    }];

    public void OnLateFrame()
    {
        if (StackSections())
            movementGuard.OnMoved();
    }

    /// <summary>Stacks the sections vertically by their current heights.</summary>
    /// <returns>whether any of them has moved</returns>
    bool StackSections()
    {
        bool hasMoved = false;
        float y = Margin;
        foreach (var child in scroll.Content.Object.Children.Where(it => it.Active))
        {
            var position = new Vector2(-3, -y);
            hasMoved |= child.Rect.AnchoredPosition != position;
            child.Rect.AnchoredPosition = position;

            // A section that closes reduces its own height and scale. The gap follows the scale.
            y += child.Rect.SizeDelta.Y + SectionGap * child.Scale.Y;
        }

        scroll.Content.SizeDelta = new Vector2(0, y - SectionGap + Margin);
        return hasMoved;
    }

    /// <summary>Returns the scroll position that centres the target as far as possible.</summary>
    float GetScrollPosition(Component target)
    {
        StackSections();
        var rect = target.Object.Rect;
        float targetCenter = -rect.AnchoredPosition.Y + rect.SizeDelta.Y / 2;
        return Math.Clamp(targetCenter - scroll.Viewport.Size.Y / 2, 0, Bottom);
    }

    void ScrollToOpenState()
    {
        var shop = Shop.Instance;
        StackSections();
        scroll.StopMovement();

        if (openState == OpenState.ShopButton && !shop.IsViewedByShopButton)
        {
            shop.MarkAsViewedByShopButton();
            ScrollThroughAll(shop.HasUnopenedAssistantPacks);
            return;
        }

        // Boxes won by the player come first: the deals wait until they have been opened.
        bool isForDeals = openState == OpenState.ShopButton && !shop.HasUnopenedAssistantPacks && SellerManager.Instance.IsSellerUnlocked;
        if (isForDeals)
            AnimateNewDeals();

        if (isForDeals || openState == OpenState.Seller)
            Position = 0;
        else if (openState == OpenState.Bottom)
            Position = Bottom;
        else
            Position = GetScrollPosition(GetSection(openState));
    }

    /// <summary>Scrolls up slowly from the bottom, so that the player sees everything.</summary>
    void ScrollThroughAll(bool endsAtBoxes)
    {
        Position = Bottom;
        float end = endsAtBoxes ? GetScrollPosition(GetSection(OpenState.ShopButton)) : 0;
        var tour = ListTour.Create(scroll, CreateMovement(end, TourSeconds), TourSeconds);
        StartScrolling(new Sequence().AppendInterval(TourDelay).Append(tour), callback: null);
    }

    public void ScrollToCurrency(InGameCurrencies currency)
    {
        if (!Locked)
            ScrollToPosition(GetScrollPosition(GetSection(currency)), ScrollSeconds, callback: null);
    }

    /// <summary>Scrolls to the currency of a price that the player can't pay, and makes a sufficient pack jump.</summary>
    public void ScrollToCurrency(QuestReward cost)
    {
        float position = GetScrollPosition(GetSection(cost.CurrencyType));
        ScrollToPosition(position, ScrollSeconds, () => HighlightCurrencyPack(cost));
    }

    void ScrollToPosition(float y, float duration, Action? callback) =>
        StartScrolling(new Sequence().Append(CreateMovement(y, duration).WithEase(Ease.InOutQuart)), callback);

    Tweener CreateMovement(float y, float duration) => Tweener.To(() => Position, value => Position = value, y, duration);

    /// <summary>Plays this scroll instead of the previous one, and locks the screen until it ends.</summary>
    void StartScrolling(Sequence scrolling, Action? callback)
    {
        TweenUtils.KillAndNull(ref scrollTween);
        scroll.StopMovement();

        // If the screen closes before the end, it stays locked until it opens again.
        Lock();
        FpsManager.Instance.PushHighFps(FpsSender);

        scrollTween = scrolling.LinkedTo(Object)
            .OnComplete(OnScrolled)
            .OnKill(() => FpsManager.Instance.PopFps(FpsSender));

        void OnScrolled()
        {
            Unlock();
            callback?.Invoke();
        }
    }

    /// <summary>Makes the smallest pack jump that covers the missing amount, or else the largest.</summary>
    void HighlightCurrencyPack(QuestReward amount)
    {
        int missingAmount = amount.CurrencyAmount - MoneyManager.Instance.CurrencyAmount(amount.CurrencyType);
        var cards = GetSection(amount.CurrencyType).Cards;
        var card = cards.FirstOrDefault(card => card.Refresher.Product.Reward.CurrencyAmount >= missingAmount) ?? cards[^1];
        card.DoJumpAnimation(isBigJump: true);
        KeyboardNavigation.GoTo(card.Object);
    }
}
