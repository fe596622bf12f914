using System.Text.Json.Nodes;
using Skelmoor.SaveGame;
using Skelmoor.Skedra;
using static Skelmoor.ProductId;
using static Skelmoor.ShopMenuSection;
using Bar = Skelmoor.MenuManager.Bar;

namespace Skelmoor;

/// <summary>The shop: a long list of sections, which are created once and shown while they have something to offer.</summary>
public sealed partial class ShopMenu : WindowMenu
{
    /// <summary>The smallest discount with a badge, in percent: only a pack that is nearly free has one.</summary>
    const int MinDiscountShown = 99;

    const float Width = 566, Height = 310, Border = 12;

    /// <summary>The sections from top to bottom, with the product category of each.</summary>
    static readonly (SectionType Type, ProductCategory Category)[] sectionLayout =
    [
        (SectionType.SeasonalEvent, ProductCategory.None),
        (SectionType.Offer, ProductCategory.None),
        (SectionType.ValuePack, ProductCategory.None),
        (SectionType.Skins, ProductCategory.None),
        (SectionType.Deals, ProductCategory.None),
        (SectionType.Boxes, ProductCategory.OneShopBox),
        (SectionType.Safe, ProductCategory.None),
        (SectionType.Tickets, ProductCategory.Tickets),
        (SectionType.Prem, ProductCategory.PremPack),
        (SectionType.Gold, ProductCategory.CoinPack),
    ];

    readonly Dictionary<SectionType, ShopMenuSection> sections = [];

    /// <summary>Whether all cards and offers have been added, which takes two frames.</summary>
    bool isFilled;

    /// <summary>
    /// The progress when the shop was opened. If the player has gained or spent something since, closing the shop synchronizes the game.
    /// </summary>
    JsonObject progressWhenShown = [];

    public override Bar RequiredFrontBars => Bar.CoinsBar | Bar.PremBar | Bar.TicketBar | Bar.SeasonalCurrencyBar;

    public override bool RequireSeasonalEventBar => IsSeasonalCurrencyUseful;

    /// <summary>
    /// Whether pumpkins buy something. If the season ends while the shop is open, those that are left still buy boxes until it closes.
    /// </summary>
    bool IsSeasonalCurrencyUseful => WeeklyEventManager.Instance.IsSeasonalEventTime
        || sections[SectionType.SeasonalEvent].Object.Active
        && MoneyManager.Instance.CanPayCost(SeasonalEventShopContentController.BoxProduct.Cost.Cost!);

    static ProductsManager Products => ProductsManager.Instance;

    static Dictionary<FeaturesLocker.FeatureTypes, Action<string>?> LockingChanged => FeaturesLocker.Instance.FeatureLockingChanged;

    /// <summary>Whether the player has unopened seasonal boxes. They can still be opened after the season.</summary>
    static bool HasSeasonalBoxes => Shop.Instance.GetUnopenedAssistantPacksCount(Shop.Box.HWBox) > 0;

    public ShopMenuSection GetSection(SectionType type) =>
        sections.GetValueOrDefault(type) ?? throw new KeyNotFoundException("Shop section not found: " + type);

    protected override void Build(SceneObject content)
    {
        Object.Add<CostNameplate.CoinShopMarker>();

        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -21, Width, Height);
        var tray = window.AddSunkenPanel(TextAnchor.LowerCenter, 0, Border + 1, Width - 2 * Border, Height - 2 * Border - 7);
        scroll = tray.AddVerticalList(new Padding(2));
        scroll.AddScrollbar();
        movementGuard = scroll.Content.Object.Add<MovementGuard>();

        foreach (var (type, _) in sectionLayout)
            sections[type] = ShopMenuSection.Add(scroll.Content.Object, type);

        // The contents of these sections are created when they are first on offer.
        sections[SectionType.Skins].Object.Active = false;
        sections[SectionType.SeasonalEvent].Object.Active = false;

        AddContents();

        // Only reserves the space: CoFillSections adds the cards.
        foreach (var (type, category) in sectionLayout)
        {
            if (category != ProductCategory.None)
                sections[type].Clear(GetProducts(category).Count);
        }

        window.AddTitle(Texts.GetUpper("gui.menu.shop.title"));
        ButtonClose = window.AddCloseButton();
        FullscreenCloseButtonClicked = RaiseMenuClosed;
    }

    void AddContents()
    {
        AddSeller();
        SeasonalEventShopContentController.AddTo(sections[SectionType.SeasonalEvent]);
        SafeMenu.Add(sections[SectionType.Safe].AddContent(SafeMenu.Height), ContentWidth);
        AddOffers();
        ShopVideo.Add(sections[SectionType.Prem].AddContent(ShopVideo.Height), ContentWidth);
        sections[SectionType.Tickets].AddNewIndicator(NewIndicatorsManager.KeyTickets);
    }

    /// <summary>Adds the cards, and the offers a frame later, so that the window opens smoothly.</summary>
    IEnumerator<float> CoFillSections()
    {
        yield return Timing.WaitForFrame;

        foreach (var (type, category) in sectionLayout)
        {
            if (category == ProductCategory.None)
                continue;

            var products = GetProducts(category);
            // There may be cards already, if the window was closed before it was filled.
            sections[type].Clear(products.Count);
            products.ForEach(product => sections[type].AddCard(product));
        }

        const int mostPopularPackIndex = 2;
        sections[SectionType.Prem].Cards[mostPopularPackIndex].SetActiveImageHit(true);
        DisplayDiscounts();

        yield return Timing.WaitForFrame;

        isFilled = true;
        ShowOffers();

        // The list has its full height only now.
        if (openState is OpenState.Skins or OpenState.ValuePack or OpenState.SeasonalEvent or OpenState.Deals)
            Position = GetScrollPosition(GetSection(openState));
    }

    /// <summary>Returns the products with cards in the list. Seasonal boxes have their own section.</summary>
    static List<Product> GetProducts(ProductCategory category)
    {
        var products = Products.GetProducts(category);
        return category == ProductCategory.OneShopBox ? products.FindAll(IsRegularBox) : products;

        static bool IsRegularBox(Product product) =>
            product.Reward.IsOneShopBox() && product.Reward.OneShopBoxBoxType is (Shop.Box.Shop_Box1 or Shop.Box.LegBox);
    }

    protected override void OnEnable()
    {
        Products.PriceReceived += OnPriceReceived;
        Game.Instance?.ApplicationResumed += StoreService.Instance.RequestPrices;
        StoreService.Instance.RequestPrices();
        Products.ProductProvided += OnProductProvided;
        Discounts.ValuePackService.Changed += OnValuePackChanged;
        LockingChanged[FeaturesLocker.FeatureTypes.Seller] += OnSellerLockingChanged;
        DisplayDiscounts();

        foreach (var (type, _) in sectionLayout)
            UpdateSectionState(type);

        TessikAnalyticsManager.DesignEvent("Ad", "impression", "MoneyPacks");
    }

    protected override void OnDisable()
    {
        Products.PriceReceived -= OnPriceReceived;
        Game.Instance?.ApplicationResumed -= StoreService.Instance.RequestPrices;
        Products.ProductProvided -= OnProductProvided;
        Discounts.ValuePackService.Changed -= OnValuePackChanged;
        LockingChanged[FeaturesLocker.FeatureTypes.Seller] -= OnSellerLockingChanged;
    }

    public override void Focus()
    {
        UpdateSnow();
        HideFinishedSeason();
        if (isFilled)
            ShowOffers();
    }

    public override void Show()
    {
        base.Show();
        progressWhenShown = SaveGameService.Instance.CollectProgress();
        trader.OnShow();
        dealsUI.OnShow();

        if (!isFilled)
            this.RunRoutineOnSceneObject(CoFillSections());

        ScrollToOpenState();
    }

    public override void Hide()
    {
        TweenUtils.KillAndNull(ref scrollTween);
        trader.OnHide();
        NeedSyncOnHide = SaveGameService.Instance.HasChangedSince(progressWhenShown);
        base.Hide();
    }

    /// <summary>Shows a section if it has something to offer now, otherwise hides it.</summary>
    public void UpdateSectionState(SectionType type)
    {
        var section = sections[type];
        section.Object.Active = type switch
        {
            SectionType.SeasonalEvent => WeeklyEventManager.Instance.IsSeasonalEventTime || HasSeasonalBoxes,
            SectionType.Tickets => WeeklyEventManager.Instance.IsFeatureAvailable,
            SectionType.Offer => Discounts.ShopBundleService.Current != null,
            SectionType.ValuePack => TryShowValuePack(),
            SectionType.Skins => Discounts.SkinService.Current != null,
            SectionType.Deals => SellerManager.Instance.IsSellerUnlocked,
            SectionType.Boxes or SectionType.Safe or SectionType.Prem or SectionType.Gold => true,
            _ => throw new NotImplementedException($"Invalid section update :{type}"),
        };

        section.ResetAnimatedElements();
    }

    /// <summary>
    /// Hides the season's section after the season, once the player has opened his last box and can't pay for another.
    /// </summary>
    void HideFinishedSeason()
    {
        if (!IsSeasonalCurrencyUseful && !HasSeasonalBoxes)
            HideSection(sections[SectionType.SeasonalEvent], animate: true);
    }

    public static void HideSection(ShopMenuSection section, bool animate)
    {
        if (animate && section.IsActiveInScene)
            section.AnimateHiding(animateHeight: true, () => section.Object.Active = false);
        else
            section.Object.Active = false;
    }

    void OnPriceReceived(Product product) => DisplayDiscounts();

    /// <summary>Shows each pack's discount compared to the first of its section.</summary>
    void DisplayDiscounts()
    {
        foreach (var type in (SectionType[])[SectionType.Tickets, SectionType.Gold, SectionType.Prem])
        {
            var packs = sections[type].Cards.Select(card => card.Refresher).OfType<ShopCardRefresher>().ToList();
            foreach (var pack in packs.Skip(1))
                pack.SetDiscount(GetDiscount(pack.Product, packs[0].Product));
        }
    }

    /// <returns>in percent; 0 if it isn't worth a badge or a price is unknown</returns>
    internal static double GetDiscount(Product pack, Product first)
    {
        if (pack.Cost.RawCost <= 0 || first.Cost.RawCost <= 0 || first.Reward.CurrencyAmount <= 0)
            return 0;

        double normalCost = (double)pack.Reward.CurrencyAmount * first.Cost.RawCost / first.Reward.CurrencyAmount;
        double discount = 100 * (1 - pack.Cost.RawCost / normalCost);
        return discount < MinDiscountShown ? 0 : discount;
    }
}
