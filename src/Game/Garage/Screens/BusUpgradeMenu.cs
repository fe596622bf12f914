namespace Skelmoor;

/// <summary>The garage: the bus, the price of its next level, and a row of slots for its paint and parts.</summary>
[BundleMenu]
public sealed partial class BusUpgradeMenu : WindowMenu
{
    readonly List<BusSlotButton> slotButtons = [];
    CommonMenu? previousMenu;
    BalloonMessage? plateBalloon;

    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.CoinsBar;

    public override SceneObject MainButton => buttonUpgrade.Object;

    public IReadOnlyList<BusSlotButton> SlotButtons => slotButtons;

    static BusManager Bus => BusManager.Instance;

    /// <param name="topMenu">the screen below, which isn't drawn while the garage covers it</param>
    public void Init(CommonMenu? topMenu) => previousMenu = topMenu;

    protected override void OnCreate()
    {
        base.OnCreate();
        // the wheels that every bus begins with have no position yet
        CarPartsManager.Instance.EquipPartsWithoutPosition(Bus.CurrentBus, CarPartPositionsStorage.Positions);

        foreach (var slot in Bus.Slots.Values)
            CreateSlotButton(slot);

        UpdateSlotButtons();
    }

    protected override void OnEnable()
    {
        MoneyManager.Instance.CurrencyChanged[InGameCurrencies.Coins] += OnCoinsChanged;
        RankStorage.Instance.LevelGained += UpdateInterface;
        CarPartsManager.Instance.PartsChanged += UpdateSlotButtons;
        PaintManager.Instance.PaintsChanged += UpdateSlotButtons;
        Bus.BusUpgraded += UpdateSlotButtons;
        Bus.RequireRedMarkRefresh += UpdateSlotButtons;
    }

    protected override void OnDisable()
    {
        MoneyManager.Instance.CurrencyChanged[InGameCurrencies.Coins] -= OnCoinsChanged;
        RankStorage.Instance.LevelGained -= UpdateInterface;
        CarPartsManager.Instance.PartsChanged -= UpdateSlotButtons;
        PaintManager.Instance.PaintsChanged -= UpdateSlotButtons;
        Bus.BusUpgraded -= UpdateSlotButtons;
        Bus.RequireRedMarkRefresh -= UpdateSlotButtons;
    }

    protected override void OnDestroy()
    {
        SoundManager.Instance?.UnLoad(SoundManager.SoundBundle.SoundsBusUpgrade);
        base.OnDestroy();
    }

    public override void Show()
    {
        base.Show();
        UpdateInterface();
        garageBay.ShowBus();
        ScrollToNewPart();
    }

    /// <summary>Scrolls to the beginning of the row, or just far enough to show the first slot with a mark.</summary>
    void ScrollToNewPart()
    {
        slotButtonsScroll.Content.AnchoredPosition = Vector2.Zero;
        if (slotButtons.Find(it => it.HasNewMark) is { } slot)
            slotButtonsScroll.ScrollTo(slot.Object.Rect, SlotMargin);
    }

    protected override void ShowCompleted()
    {
        base.ShowCompleted();
        previousMenu?.IsRendering = false;
        garageBay.Jump();
    }

    public override void Hide()
    {
        previousMenu?.IsRendering = true;
        base.Hide();
        garageBay.Bus.StopSmokeRolling();
        buttonUpgrade.RequireGlow = false;
    }

    void CreateSlotButton(BusManager.Slot slot)
    {
        var button = BusSlotButton.Add(slotButtonsScroll.Content.Object, slot, slotButtonsScroll.Viewport);
        button.BusRepainted += OnBusRepainted;
        button.PartRemoved += OnPartRemoved;
        button.PartPlaced += OnPartPlaced;
        button.OpeningPutItemMenu += slotButtonsScroll.StopMovement;
        slotButtons.Add(button);
    }

    /// <summary>Shows the slots' contents. A new part that fits several slots only marks the first.</summary>
    void UpdateSlotButtons()
    {
        HashSet<OwnedPart> markedParts = [];
        foreach (var button in slotButtons)
        {
            button.InitBusButton();
            button.SetNewParts([.. Bus.GetNewPartsInSlot(button.SlotID).Where(markedParts.Add)]);
        }

        ArrangeSlots();
    }

    void OnPartPlaced(OwnedPart part)
    {
        garageBay.Bus.SpawnPart(part);
        OnPartChanged(isMounted: true);

        // Only the first plate is explained.
        var slotsWithPlate = slotButtons.FindAll(it => it.CurrentPart is { Shield: > 0 });
        if (part.Shield > 0 && slotsWithPlate.Count == 1)
            ExplainPlate(slotsWithPlate[0]);
    }

    /// <summary>Says that a plate takes the first hits, and may be lost.</summary>
    void ExplainPlate(BusSlotButton slot) => plateBalloon = BalloonMessageManager.SpawnBalloon(
        Texts.Get("shop.productInfo.CarParts.plate"), slot.Object, Object, Corners.CornerType.Bottom,
        closeOnClick: true, BalloonMessage.DefaultOverlap, closeOnScroll: false);

    void OnPartRemoved(OwnedPart part, bool replacing)
    {
        garageBay.Bus.RemovePart(part);
        if (!replacing)
            OnPartChanged(isMounted: false);
    }

    void OnPartChanged(bool isMounted)
    {
        NeedSyncOnHide = true;
        plateBalloon?.Close();
        plateBalloon = null;
        SoundManager.TryPlayOn<SoundsBusUpgrade>(it => it.PlayBusPartMount(isMounted));
        garageBay.Bounce();
        UpdateInterface();
        UpdateSlotButtons();
    }

    void OnBusRepainted()
    {
        NeedSyncOnHide = true;
        SoundManager.TryPlayOn<SoundsBusUpgrade>(it => it.PlayBusSpray());
        garageBay.ShowBus();
        garageBay.Bounce();
    }

    void OnCoinsChanged(int current, int delta) => UpdateInterface();

    static string GetNextLevelText(string key) => Texts.Format(key, Bus.Level + 1);

    void UpdateInterface()
    {
        levelBadge.Level = Bus.Level;
        textCurrentLevel.Text = Texts.Format("gui.menu.levelNumber", Bus.Level).ToLocalUpper();

        foreach (var (feature, panel) in panels)
            panel.Init(feature);

        nextLevel.Object.Active = panels.Values.Any(panel => panel.HaveNextLevelText);
        buttonUpgrade.Object.Active = !Bus.MaxLevelReached;
        levelWindow.Rect.SizeDelta = new Vector2(Width, Bus.MaxLevelReached ? HeightWithoutButton : Height);

        bool lacksRank = !Bus.MaxLevelReached && !Bus.UpgradeAvailableByRank;
        upgradeText.PaletteIndex = lacksRank ? TextColorPalette.BadNote : TextColorPalette.GoodNote;

        string remarkKey = lacksRank ? "gui.menu.bus.needRank" : "gui.menu.bus.upgradeText";
        upgradeText.Text = GetNextLevelText(Bus.MaxLevelReached ? "gui.menu.upgrade.maxLevelReached" : remarkKey);

        if (Bus.MaxLevelReached)
            return;

        buttonUpgrade.ShowPrice(Bus.UpgradeCost.CurrencyType, Bus.UpgradeCost.CurrencyAmount);
        buttonUpgrade.IsGray = lacksRank;
        buttonUpgrade.RequireGlow = Bus.UpgradeAvailable;
    }

    void OnButtonUpgradeClicked()
    {
        if (!Bus.UpgradeAvailableByRank)
        {
            WarningMessageManager.ShowMessage(GetNextLevelText("gui.menu.upgrade.needRank"), showTime: 0.5f);
        }
        else if (ShopUtils.CheckCanPay(Bus.UpgradeCost))
        {
            SoundManager.TryPlayOn<SoundsMap>(it => it.Upgrade());
            Bus.Upgrade();
            NeedSyncOnHide = true;
            garageBay.Jump();
            UpdateInterface();
        }
    }
}
