namespace Skelmoor;

/// <summary>The three item slots of a level. A tap on a slot opens a list of items, or removes its item.</summary>
public sealed class ItemSlotsRow : Component
{
    const float Gap = 10, InsertSeconds = 0.16f, SlideSeconds = 0.3f, SecondsBetweenFlights = 0.15f;

    Rect row = null!;
    ClipRect mask = null!;

    /// <summary>Raised with the slot's index as soon as the player has chosen.</summary>
    public event Action<int, CollectableItem> ItemChosen = delegate { };

    /// <summary>Raised when a filled slot is tapped.</summary>
    public event Action<int> ItemRemoved = delegate { };

    /// <summary>Raised when the list closes, with or without a choice.</summary>
    public event Action ChoiceFinished = delegate { };

    public IReadOnlyList<CollectableItemSlot> Slots { get; private set; } = [];

    /// <summary>Whether an item fits the slot with this index.</summary>
    public Func<int, CollectableItem, bool> Fits { get; set; } = (_, _) => true;

    CommonMenu Menu => Object.GetInParents<CommonMenu>()!;

    public static ItemSlotsRow Add(SceneObject parent, TextAnchor anchor, float x, float y, float slotSize)
    {
        const int count = UnitUpgradeManager.UpgradeSlotCount;
        var root = parent.AddRect("slots", anchor, x, y, count * (slotSize + Gap) + Gap, slotSize + 2 * Gap).Object;
        var it = new ItemSlotsRow { mask = root.Add(new ClipRect { Enabled = false }), row = root.AddStretched("row") };
        it.Slots =
        [
            .. Enumerable.Range(0, count)
                .Select(i => CollectableItemSlot.Add(it.row.Object, TextAnchor.MiddleLeft, Gap + i * (slotSize + Gap), 0, slotSize)),
        ];

        foreach (var slot in it.Slots)
        {
            slot.ClickedEmpty += _ => it.OnUpgradeSlotEmptyClicked(slot);
            slot.ClickedItem += _ => it.ItemRemoved(slot.SlotIndex);
        }

        return root.Add(it);
    }

    /// <summary>Shows the items. An empty slot is green if an available item fits it.</summary>
    public void Show(Func<int, CollectableItem?> getItem)
    {
        foreach (var slot in Slots)
            slot.SetItem(getItem(slot.SlotIndex), isEmptyAndGreen: GetFittingItems(slot).Any());
    }

    IEnumerable<InventoryItem> GetFittingItems(CollectableItemSlot slot) =>
        ItemStorage.Instance.AvailableInventory.Where(it => Fits(slot.SlotIndex, it.Item));

    /// <summary>Lets the player choose an item. If only one fits, it is used immediately.</summary>
    void OnUpgradeSlotEmptyClicked(CollectableItemSlot slot)
    {
        var fittingItems = GetFittingItems(slot).ToList();
        if (fittingItems.Count != 1)
        {
            OpenChooser(slot);
            return;
        }

        ItemChosen(slot.SlotIndex, fittingItems[0].Item);
        ChoiceFinished();
        slot.Object.Scale = new Vector2(1.2f);
        slot.Object.TweenScale(1, InsertSeconds).WithEase(Ease.OutBack);
    }

    void OpenChooser(CollectableItemSlot slot)
    {
        slot.HoldButton();

        MenuManager.Instance.Present<PutItemMenu>(chooser =>
        {
            bool isInUpperHalf = chooser.ToLocal(slot.Object.Rect.GetWorldCenter()).Y > 0;
            var options = new PutItemMenuOptions
            {
                Corner = isInUpperHalf ? Corners.CornerType.Top : Corners.CornerType.Bottom,
                ArrowPosition = chooser.ToLocal(slot.Object.Rect.ToWorld(new Vector2(0.5f, isInUpperHalf ? 0.1f : 0.9f))),
                IsItemFromBattleNeeded = item => Fits(slot.SlotIndex, item),
            };
            options.SetItems(GetFittingItems(slot));
            chooser.Init(options);
            chooser.ItemSelected += (_, entry, picture) => OnPutItemMenuItemSelected(slot, entry.Item!, picture, chooser);

            chooser.WhenHidden(() =>
            {
                slot.ReleaseButton();
                ChoiceFinished();
            });
        });
    }

    /// <summary>Puts the item into the slot immediately, while its picture still flies there.</summary>
    void OnPutItemMenuItemSelected(CollectableItemSlot slot, CollectableItem item, Image picture, PutItemMenu chooser)
    {
        ItemChosen(slot.SlotIndex, item);

        var flyingItem = Menu.Object.AddIcon(picture.Sprite!.Name, TextAnchor.MiddleCenter, 0, 0).Object;
        flyingItem.WorldPosition = new FlyingMoney.AnimPosition(picture).WorldPos;

        // The chooser is only hidden. It closes when the item has arrived, because closing it shows the slots again.
        chooser.Object.Active = false;
        Menu.Lock();

        flyingItem.TweenWorldPosition(slot.Middle, InsertSeconds).WithEase(Ease.OutBack).OnComplete(() =>
        {
            flyingItem.Destroy();
            Menu.Unlock();
            chooser.RaiseMenuClosed(warnIfAlreadyClosed: false);
        });
    }

    /// <summary>Animates the items flying out one by one, each to a point near the target.</summary>
    /// <param name="onLaunched">called after each has left its slot</param>
    /// <param name="onArrived">called with true for the last item</param>
    public void FlyItems(SceneObject target, bool setInvisible, Action? onLaunched, Action<bool> onArrived)
    {
        int remaining = Slots.Count;
        var launches = new Sequence().LinkedTo(Object);
        foreach (var slot in Slots)
        {
            var scatter = new Vector2(GameRandom.Shared.Next(-20, 20), GameRandom.Shared.Next(-40, 40));
            launches.InsertCallback(slot.SlotIndex * SecondsBetweenFlights, () =>
            {
                var destination = new Vector3(Vector2.Transform(scatter, target.World), target.WorldDepth);
                slot.AnimateItem(destination, setInvisible, OnItemArrived);
                onLaunched?.Invoke();
            });
        }

        void OnItemArrived()
        {
            remaining--;
            onArrived(remaining == 0);
        }
    }

    public void AnimateItemsGroupFromLeft(Action? onComplete = null)
    {
        mask.Enabled = true;

        Tweener.FromTo(-row.Size.X, 0, ShiftFaces, SlideSeconds).LinkedTo(Object).OnComplete(() =>
        {
            mask.Enabled = false;
            onComplete?.Invoke();
        });
    }

    /// <summary>Moves what is seen of the slots, but not the slots: the player may already press where they will be.</summary>
    void ShiftFaces(float x)
    {
        foreach (var slot in Slots)
            slot.ShiftFace(x);
    }
}
