namespace Skelmoor;

/// <summary>
/// One of a person's levels, with the items used for it. The player can replace these with three others by paying for the level again. The
/// old items are lost.
/// </summary>
public sealed class UnitUpgradePanel : Component
{
    public const float Height = 68;

    const float SlotSize = 30, ButtonWidth = 64, ButtonHeight = 36;

    readonly CollectableItem?[] items = new CollectableItem?[UnitUpgradeManager.UpgradeSlotCount];
    ItemSlotsRow slots = null!;
    SmallCharacteristicPanel[] smallCharPanels = [];
    Caption lvlText = null!;
    GreenButton editButton = null!, setUpgradeButton = null!;

    public event Action<UnitUpgradePanel> EditButtonClicked = delegate { };

    /// <summary>Raised when the level has received its new items.</summary>
    public event Action<UnitUpgradePanel> SetUpgradeButtonClicked = delegate { };

    public event Action ItemHasReachedPosition = delegate { };
    public event Action ItemInSlotChanged = delegate { };

    public required CreatureTemplate Creature { get; init; }
    public required int Level { get; init; }

    /// <summary>Where used items fly to.</summary>
    public required SceneObject ItemsTarget { get; init; }

    QuestReward Cost => UnitUpgradeManager.Instance.GetRequirement(Creature.UnitId, Level).UpgradeCostQR;

    bool WouldChangeLevel => UnitUpgradeManager.Instance.WouldChangeLevel(Creature.UnitId, Level, items);

    public CollectableItem? GetItem(int slotIndex) => items[slotIndex];

    UnitUpgradeManager.UpgradeType GetStat(int slotIndex) => UnitUpgradeManager.GetUpgradeTypeForSlot(slotIndex, Creature);

    protected override void OnCreate()
    {
        lvlText = Object.AddCaption("", TextAnchor.UpperLeft, 8, -10, maxWidth: 180, size: 11, TextColorPalette.Title);
        slots = ItemSlotsRow.Add(Object, TextAnchor.UpperLeft, -1, -9, SlotSize);
        slots.Fits = (slot, item) => item.GetValue(GetStat(slot)) != 0;
        slots.ItemChosen += SetItemToSlot;
        slots.ChoiceFinished += RefreshSlots;

        slots.ItemRemoved += slot =>
        {
            SetItemToSlot(slot, item: null);
            RefreshSlots();
        };

        foreach (var (index, slot) in slots.Slots.Index())
            slot.InitCollectableItemSlot(index, balloonHolder: null, isCraft: true);

        smallCharPanels = [.. slots.Slots.Select(slot => SmallCharacteristicPanel.Add(slot.Object, TextAnchor.LowerLeft, 0, -14))];

        string caption = Texts.GetUpper("gui.menu.upgrade.clear");
        editButton = Object.AddBlueButton(caption, TextAnchor.MiddleRight, -6, -3, ButtonWidth, ButtonHeight, size: 13);
        editButton.Clicked = BeginEditMode;
        setUpgradeButton = Object.AddPriceButton(
            Cost.CurrencyType, Cost.CurrencyAmount, TextAnchor.MiddleRight, -6, -3, ButtonWidth, ButtonHeight, size: 13);
        setUpgradeButton.Clicked = Confirm;
        CancelEditMode();
    }

    /// <summary>Cancels an edit, and shows the level's current items.</summary>
    public void CancelEditMode()
    {
        var record = UnitUpgradeManager.Instance.GetRecord(Creature.UnitId)!;
        for (int slot = 0; slot < items.Length; slot++)
        {
            var stat = GetStat(slot);
            items[slot] = ItemStorage.Instance.GetAbstractItem(stat, record.GetUpgrade(stat, Level), throwIfUnknown: false);
        }

        ShowMode(isEditing: false);
    }

    /// <summary>
    /// Empties the slots whose items the player no longer has. During an edit, he may have sold them in the shop, which opens above the card.
    /// </summary>
    public void RemoveMissingItems()
    {
        for (int slot = 0; slot < items.Length; slot++)
        {
            if (items[slot] is not { } item)
                continue;

            int neededCount = items.Count(it => it == item);
            if (ItemStorage.Instance.GetAvailableInventoryItem(item.Id).Count < neededCount)
                items[slot] = null;
        }

        RefreshSlots();
    }

    void BeginEditMode()
    {
        Array.Clear(items);
        ShowMode(isEditing: true);
        slots.AnimateItemsGroupFromLeft();
        EditButtonClicked(this);
    }

    void ShowMode(bool isEditing)
    {
        string format = Texts.Get(isEditing ? "gui.menu.editLevelNumber" : "gui.menu.levelNumber");
        lvlText.Text = string.Format(format, Level).ToLocalUpper();
        editButton.Object.Active = !isEditing;
        setUpgradeButton.Object.Active = isEditing;

        foreach (var slot in slots.Slots)
        {
            if (isEditing)
                slot.Unlock();
            else
                slot.Lock();
        }

        RefreshSlots();
    }

    void SetItemToSlot(int slotIndex, CollectableItem? item)
    {
        items[slotIndex] = item;
        ItemInSlotChanged();
    }

    void RefreshSlots()
    {
        setUpgradeButton.IsGray = items.Contains(null) || !WouldChangeLevel;
        slots.Show(GetItem);
        foreach (var (slot, panel) in smallCharPanels.Index())
            panel.Init(GetStat(slot), items[slot]);
    }

    void Confirm()
    {
        // Only a check. TryRedoLevel takes the price.
        if (!ShopUtils.CheckCanPay(Cost))
            return;

        if (!UnitUpgradeManager.Instance.TryRedoLevel(Creature.UnitId, Level, items))
        {
            string reason = WouldChangeLevel ? "needItems" : "sameItems";
            WarningMessageManager.ShowMessage(Texts.Get("gui.menu.upgrade." + reason));
            return;
        }

        ShowMode(isEditing: false);

        var menu = Object.GetInParents<CommonMenu>()!;
        menu.Lock();

        slots.FlyItems(ItemsTarget, setInvisible: false, onLaunched: RefreshSlots, onArrived: wasLast =>
        {
            ItemHasReachedPosition();
            if (wasLast)
                menu.Unlock();
        });

        SetUpgradeButtonClicked(this);
    }
}
