namespace Skelmoor;

/// <summary>The crafting machine and its slots. Items in the slots still belong to the player until they are crafted.</summary>
public sealed partial class TraderCraftPanel : Component
{
    const float InsertSeconds = 0.16f, SlotSize = 40, FirstSlotX = 262, SlotSpacing = 46;

    readonly List<(CollectableItemSlot Slot, SmallCharacteristicPanel Stat)> slots = [];
    GreenButton buttonCraft = null!;
    Image machine = null!, wheel = null!;

    public required CommonMenu ParentMenu { get; init; }

    /// <summary>The parent of the crafting button.</summary>
    public required SceneObject Counter { get; init; }

    List<CollectableItem> InsertedItems => [.. slots.Select(it => it.Slot.Item).OfType<CollectableItem>()];

    /// <summary>The items in the slots, with the number of each.</summary>
    List<InventoryItem> InsertedInventory => ItemStorage.ConvertItemListToInventory(InsertedItems);

    bool HasEmptySlot => InsertedItems.Count < slots.Count;

    /// <summary>The items for the empty slots: those that can be crafted and aren't in a slot yet.</summary>
    List<InventoryItem> AvailableInventoryForInsert
    {
        get
        {
            var available = ItemStorage.Instance.GetAvailableInventory(exclude: InsertedInventory);
            return available.FindAll(it => CraftingController.CanBeInput(it.Item));
        }
    }

    protected override void OnCreate()
    {
        var tray = Object.AddSunkenPanel(TextAnchor.LowerLeft, FirstSlotX - 6, 47, 2 * SlotSpacing + SlotSize + 12, 68);
        for (int i = 0; i < CraftingController.InputItemsCount; i++)
        {
            var slot = CollectableItemSlot.Add(tray, TextAnchor.UpperLeft, 6 + i * SlotSpacing, -7, SlotSize);
            slot.InitCollectableItemSlot(i, balloonHolder: null, isCraft: true);
            slot.ClickedEmpty += _ => OpenChooser(slot);
            slot.ClickedItem += _ => SetSlotItem(slot, item: null);
            slots.Add((slot, SmallCharacteristicPanel.Add(tray, TextAnchor.LowerLeft, 10 + i * SlotSpacing, 6)));
        }

        machine = Object.AddIcon("stall/mangle", TextAnchor.LowerLeft, 454, 76, scale: 0.8f);
        machine.Object.Add<Blinker>();
        wheel = machine.Object.AddIcon("stall/wheel", TextAnchor.MiddleCenter, 34, -2, scale: 0.8f);

        buttonCraft = Counter.AddPriceButton(InGameCurrencies.Coins, 0,
            TextAnchor.LowerLeft, FirstSlotX - 6, 3, 2 * SlotSpacing + SlotSize + 12, 32, size: 15);
        buttonCraft.Clicked = OnCraftPressed;
    }

    /// <summary>Empties the slots.</summary>
    /// <param name="isInUse">whether the crafting button is visible</param>
    public void Clear(bool isInUse)
    {
        buttonCraft.Object.Active = isInUse;
        slots.ForEach(it => it.Slot.SetItem(null, isEmptyAndGreen: false));
        Refresh();
    }

    void Refresh()
    {
        bool isGreen = AvailableInventoryForInsert.Count > 0;
        foreach (var (slot, statPanel) in slots)
        {
            statPanel.Object.Active = slot.Item != null;

            if (slot.Item is { } item)
                statPanel.Init(item.GetPrimaryStat(), item);
            else
                slot.SetEmpty(isGreen);
        }

        var insertedItems = InsertedItems;
        if (insertedItems.Count > 0)
            buttonCraft.ShowPrice(InGameCurrencies.Coins, CraftingController.GetCraftCost(insertedItems).CurrencyAmount);
        else
            buttonCraft.ShowText(Texts.GetUpper("menu.craft.craft"));

        buttonCraft.RequireGlow = !HasEmptySlot;
        Disabler.SetUIElementGrayscale(buttonCraft.Object, HasEmptySlot);
    }

    void SetSlotItem(CollectableItemSlot slot, CollectableItem? item)
    {
        ClearIfItemsMissing();
        slot.SetItem(item, isEmptyAndGreen: false);
        Refresh();
    }

    void OpenChooser(CollectableItemSlot slot) => MenuManager.Instance.Present<PutItemMenu>(chooser =>
    {
        ClearIfItemsMissing();

        var options = new PutItemMenuOptions
        {
            ArrowPosition = chooser.ToLocal(slot.Object.Rect.ToWorld(new Vector2(0.5f, 0))) + new Vector2(0, 5),
            Corner = Corners.CornerType.Top,
            DenySellerButton = true,
        };
        options.SetItems(AvailableInventoryForInsert);
        chooser.Init(options);
        slot.HoldButton();
        chooser.WhenHidden(slot.ReleaseButton);

        chooser.ItemSelected += (_, entry, icon) =>
        {
            Insert(slot, entry.Item!, icon);
            chooser.RaiseMenuClosed();
        };
    });

    void Insert(CollectableItemSlot slot, CollectableItem item, Image icon)
    {
        SoundManager.TryPlayOn<SoundsCommon>(it => it.MenuShow());

        var copy = ParentMenu.Object.AddFittedImage(icon.Sprite, TextAnchor.MiddleCenter, 0, 0, size: 28).Object;
        var from = icon.Object.WorldPosition with { Z = slot.Middle.Z };
        copy.WorldPosition = from;
        ParentMenu.Lock();

        Tweener.FromTo(0, 1, progress => copy.WorldPosition = Vector3.Lerp(from, slot.Middle, progress), InsertSeconds)
            .WithEase(Ease.OutBack).LinkedTo(copy)
            .OnComplete(() =>
            {
                SetSlotItem(slot, item);
                ParentMenu.Unlock();
                copy.Destroy();
            });
    }

    /// <summary>Empties the slots if the player no longer has their items, because a card opened over the shop can use items.</summary>
    void ClearIfItemsMissing()
    {
        if (InsertedInventory.Exists(IsMissing))
            Clear(isInUse: true);

        static bool IsMissing(InventoryItem neededItem) =>
            ItemStorage.Instance.GetAvailableInventoryItem(neededItem.Item.Id).Count < neededItem.Count;
    }

    void OnCraftPressed()
    {
        ClearIfItemsMissing();

        if (HasEmptySlot)
            WarningMessageManager.ShowMessage(Texts.Get("gui.menu.upgrade.needItems"), showTime: 0.5f);
        else if (ShopUtils.CheckCanPay(CraftingController.GetCraftCost(InsertedItems)))
            StartAnimation();
    }
}
