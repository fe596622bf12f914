namespace Skelmoor;

/// <summary>A section of the shop: a header with its name, and cards in rows or custom content below.</summary>
public sealed class ShopMenuSection : Component
{
    public enum SectionType { None, Deals, Boxes, Prem, Gold, Tickets, Offer, Safe, ValuePack, Skins, SeasonalEvent }

    public const float ContentWidth = 524, HidingDuration = 0.2f;

    const float HeaderHeight = 26, Gap = 6, MaxCardWidth = 168;

    readonly List<QuestRewardCard> cards = [];
    SceneObject grid = null!;
    TextV2 textTopRight = null!;
    Tweener? tweenHideOrShow;
    float contentHeight;
    int columns = 1, reservedCardCount;

    public SectionType Type { get; private init; }
    public IReadOnlyList<QuestRewardCard> Cards => cards;

    /// <summary>The badge in the header that says "new".</summary>
    public SceneObject NewBadge { get; private set; } = null!;

    int Rows => (reservedCardCount + columns - 1) / columns;
    float FullHeight => HeaderHeight + contentHeight + Rows * (Gap + QuestRewardCard.Height);

    float Height
    {
        get => Object.Rect.SizeDelta.Y;
        set => Object.Rect.SizeDelta = new Vector2(ContentWidth, value);
    }

    public static ShopMenuSection Add(SceneObject parent, SectionType type) =>
        parent.AddRect("section+" + type, TextAnchor.UpperCenter, 0, 0, ContentWidth, HeaderHeight).Object
            .Add(new ShopMenuSection { Type = type });

    static string GetTitleKey(SectionType type) => type switch
    {
        SectionType.Deals => "gui.menu.shop.titleDeals",
        SectionType.Boxes => "shop.section.title.Cases",
        SectionType.Prem => "gui.menu.shop.premPanelTitle",
        SectionType.Gold => "gui.menu.shop.goldPanelTitle",
        SectionType.Tickets => "gui.menu.shop.ticketsPanelTitle",
        SectionType.Offer or SectionType.Safe or SectionType.Skins => "shop.section.title." + type,
        SectionType.ValuePack => "gui.menu.shop.content.valuePack.labelTitle",
        SectionType.SeasonalEvent => "gui.menu.shop.title.Halloween",
        _ => throw new ArgumentOutOfRangeException(nameof(type)),
    };

    protected override void OnCreate()
    {
        bool isForCurrency = Type is SectionType.Prem or SectionType.Gold or SectionType.Tickets or SectionType.Safe;
        var header = isForCurrency
            ? Object.AddRaisedPanel(TextAnchor.UpperCenter, 0, 0, ContentWidth, HeaderHeight)
            : Object.AddImage("shop/plank", TextAnchor.UpperCenter, 0, 0, ContentWidth, HeaderHeight).Object;
        header.AddCaption(
            Texts.GetUpper(GetTitleKey(Type)), TextAnchor.MiddleCenter, 0, 1, maxWidth: 250, size: 15, TextColorPalette.Title);
        textTopRight = header.AddCaption("", TextAnchor.MiddleRight, -16, 1, maxWidth: 110, size: 12);

        NewBadge = header.AddImage("ui/button-red", TextAnchor.MiddleLeft, 14, 0, 48, 24).Object;
        NewBadge.AddCaption(Texts.GetUpper("gui.new"), TextAnchor.MiddleCenter, 0, 3, maxWidth: 38, size: 11);
        NewBadge.Active = false;
        grid = Object.AddStretched("cards").Object;
    }

    protected override void OnDisable() => TweenUtils.KillAndNull(ref tweenHideOrShow);

    /// <summary>Adds space above the cards for custom content.</summary>
    public SceneObject AddContent(float height)
    {
        var holder = Object.AddRect("content", TextAnchor.UpperCenter, 0, -HeaderHeight - contentHeight - Gap, ContentWidth, height);
        contentHeight += Gap + height;
        Height = FullHeight;
        return holder.Object;
    }

    /// <summary>Removes all cards, and reserves space for new ones: up to four in one row, more in rows of three.</summary>
    public void Clear(int reservedCardsCount)
    {
        cards.ForEach(card => card.Object.Active = false);
        cards.Clear();
        grid.DestroyChildren();
        reservedCardCount = reservedCardsCount;
        columns = reservedCardsCount < 5 ? Math.Max(1, reservedCardsCount) : 3;
        Height = FullHeight;
    }

    /// <param name="id">the seller's slot, for a deal</param>
    public QuestRewardCard AddCard(Product product, int id = 0)
    {
        var (row, column) = Math.DivRem(cards.Count, columns);
        float width = Math.Min(MaxCardWidth, (ContentWidth + Gap) / columns - Gap);
        float x = (column - (columns - 1) / 2f) * (width + Gap);
        float y = -HeaderHeight - contentHeight - Gap - row * (QuestRewardCard.Height + Gap);
        var card = QuestRewardCard.Add(grid, TextAnchor.UpperCenter, x, y, width, product, id);
        // The count on a card's right corner overlaps the next card.
        card.Object.SiblingIndex = 0;
        cards.Add(card);

        return card;
    }

    /// <summary>Adds a card from the section's custom content to its list of cards.</summary>
    public void RegisterCard(QuestRewardCard card) => cards.Add(card);

    public void SetTopRightText(string text) => textTopRight.Text = text;

    /// <summary>Shows the offer's remaining time in the header.</summary>
    public void AddTimer(Discount.ServiceType service) =>
        textTopRight.Object.Add<ShopBundleTimer>().Init(productId: null, timeOnly: true, showLastChanceWhenZero: true, service);

    public NewIndicator AddNewIndicator(string key)
    {
        var indicator = Object.Add<NewIndicator>();
        indicator.Init(NewIndicator.Mode.DisplayUntilDisabled, key, NewBadge);
        return indicator;
    }

    /// <summary>Stops any animation, and shows the section at full size.</summary>
    public void ResetAnimatedElements()
    {
        TweenUtils.KillAndNull(ref tweenHideOrShow);
        Object.Scale = Vector2.One;
        Height = FullHeight;
    }

    /// <param name="animateHeight">whether the sections below move up</param>
    public void AnimateHiding(bool animateHeight, Action onComplete)
    {
        ResetAnimatedElements();
        Animate(from: 1, to: 0, animateHeight, onComplete);
    }

    public void AnimateShowing() => Animate(Object.Scale.X, to: 1, animateHeight: false, onComplete: null);

    void Animate(float from, float to, bool animateHeight, Action? onComplete)
    {
        TweenUtils.KillAndNull(ref tweenHideOrShow);

        string sender = $"{nameof(ShopMenuSection)}+{Type}+{to}";
        FpsManager.Instance.PushHighFps(sender);
        tweenHideOrShow = Tweener.FromTo(from, to, Show, HidingDuration).WithEase(Ease.Linear).LinkedTo(Object)
            .OnComplete(() => onComplete?.Invoke()).OnKill(() => FpsManager.Instance.PopFps(sender));

        void Show(float scale)
        {
            Object.Scale = new Vector2(scale);
            if (animateHeight)
                Height = scale * FullHeight;
        }
    }
}
