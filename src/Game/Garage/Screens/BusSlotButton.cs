using Wrapper = Skelmoor.PutItemPanel.CollectableItemsWrapper;

namespace Skelmoor;

/// <summary>One slot in the garage. Paint and wheels can only be replaced; a tap removes any other part.</summary>
public sealed partial class BusSlotButton : UpgradeItemSlot<Wrapper>
{
    public const float Size = 41;

    /// <summary>A slot whose centre is closer to the edge of the row doesn't open the chooser.</summary>
    const float EdgeMargin = 12;

    BusManager.Slot slot = null!;
    Rect viewport = null!;
    SceneObject notification = null!;
    SceneObject shieldPanel = null!;
    TextV2 shieldLabel = null!;

    public event Action BusRepainted = delegate { };

    /// <summary>Raised when a part has been removed; with true if another part replaces it.</summary>
    public event Action<OwnedPart, bool> PartRemoved = delegate { };

    public event Action<OwnedPart> PartPlaced = delegate { };

    /// <summary>Raised before the chooser opens, so that the row of slots stops scrolling under it.</summary>
    public event Action OpeningPutItemMenu = delegate { };

    public string SlotID => slot.ID;
    public bool HasNewMark => notification.Active;

    public OwnedPart? CurrentPart =>
        slot.AvailablePositionIDs.Select(position => Parts.GetPartInPosition(Bus.CurrentBus, position))
            .FirstOrDefault(part => part != null);

    static BusManager Bus => BusManager.Instance;
    static CarPartsManager Parts => CarPartsManager.Instance;
    static PaintManager Paints => PaintManager.Instance;

    bool IsPaint => slot.ButtonType == ButtonType.Paint;

    /// <param name="viewport">the visible area of the scrolling row</param>
    public static BusSlotButton Add(SceneObject row, BusManager.Slot slot, Rect viewport) =>
        row.AddRect(slot.ID, TextAnchor.MiddleLeft, 0, 0, Size, Size).Object.Add(new BusSlotButton { slot = slot, viewport = viewport });

    protected override void OnCreate()
    {
        base.OnCreate();
        shieldPanel = Face.AddImage("ui/price-tag", TextAnchor.LowerCenter, 0, -4, 38, 15).Object;
        shieldPanel.AddIcon("icons/icon_shield", TextAnchor.MiddleLeft, 8, 0, scale: 0.6f);
        shieldLabel = shieldPanel.AddBold("", TextAnchor.MiddleRight, -5, 0, size: 9, TextColorPalette.Better);
        notification = Face.AddNewMark(TextAnchor.UpperRight, -2, -2).Object;

        Init(IsPaint ? Game.RewardResources.PaintIcons : Game.RewardResources.CarPartsIcons);
        ClickedEmpty += _ => OnEmptySlotClicked();
        ClickedItem += _ => OnSlotWithItemClicked();
    }

    /// <summary>Returns the picture of a part that fits the slot; null, which shows a plus, if the player has one to fit.</summary>
    protected override Sprite? GetSpriteForEmptyItem()
    {
        if (FindFreeSuitablePartsID().Any())
            return null;

        return slot.ButtonType switch
        {
            ButtonType.Shield => Assets.GetSprite("bus/" + CarPartId.Window1),
            ButtonType.Step => Assets.GetSprite("bus/" + CarPartId.Step1),
            ButtonType.Tube => Assets.GetSprite("bus/" + CarPartId.Pipe1),
            ButtonType.TopPipe => Assets.GetSprite("bus/" + CarPartId.TopPipe1),
            _ => null,
        };
    }

    protected override string GetSpriteName() => IsPaint ? PaintManager.SpriteName(Item!.Paint) : Item!.Part.ToString();

    /// <summary>Shows the slot's contents, and hides a locked slot.</summary>
    public void InitBusButton()
    {
        notification.Active = IsPaint && Paints.HaveNewPaint;
        Object.Active = slot.IsUnlocked;

        var part = CurrentPart;
        var content = part == null ? null : new Wrapper(part.Id, 1);
        if (IsPaint)
            content = new Wrapper(Paints.Current, 1);

        SetItem(content, FindFreeSuitablePartsID().Any());
        CloseIcon.Object.Active = slot.ButtonType is not (ButtonType.Paint or ButtonType.Wheel);
        shieldPanel.Active = slot.ButtonType == ButtonType.Shield && part is { Shield: not 0 };
        shieldLabel.Text = $"+{part?.Shield}";
    }

    /// <summary>Marks the slot if there are new parts for it. Does nothing for paint.</summary>
    public void SetNewParts(IReadOnlyCollection<OwnedPart> newParts)
    {
        if (!IsPaint)
            notification.Active = newParts.Count > 0;
    }

    bool Fits(CarPartId part) => slot.AvailablePositionIDs.Any(position => IsPositionForCategory(position, part));

    static bool IsPositionForCategory(CarPartPositionId position, CarPartId part) =>
        CarPartPositionsStorage.GetPosition(position).Category == CarPartsManager.GetCategory(part);

    IEnumerable<CarPartId> FindFreeSuitablePartsID() => Parts.GetFreeParts().Select(part => part.Id).Where(Fits);

    IEnumerable<CarPartId> FindAllSuitableOwnedPartsIDs() => Parts.GetOwnedParts(part => Fits(part.Id)).Select(part => part.Id);

    bool IsButtonOnScreen() =>
        Middle.X > viewport.ToWorld(Vector2.Zero).X + EdgeMargin && Middle.X < viewport.ToWorld(Vector2.One).X - EdgeMargin;

    void OnSlotWithItemClicked()
    {
        if (slot.ButtonType is ButtonType.Paint or ButtonType.Wheel)
            OpenChooser();
        else
            UnmountPart(isReplaced: false);
    }

    /// <summary>Fits a part if the boot has only one type for this slot; otherwise lets the player choose.</summary>
    void OnEmptySlotClicked()
    {
        var fittingPartIds = IsPaint ? [] : FindFreeSuitablePartsID().Distinct().ToList();
        if (fittingPartIds.Count == 1 && IsButtonOnScreen())
        {
            SetNewPartsShowed();
            MountPart(fittingPartIds[0]);
        }
        else
        {
            OpenChooser();
        }
    }

    void OpenChooser()
    {
        if (!IsButtonOnScreen())
            return;

        SetNewPartsShowed();
        HoldButton();
        OpeningPutItemMenu();

        MenuManager.Instance.Present<PutItemMenu>(menu =>
        {
            var options = CreateOptions();
            options.ArrowPosition = menu.ToLocal(Object.Rect.ToWorld(new Vector2(0.5f, 1)));
            menu.Init(options);
            menu.ItemSelected += OnPutItemMenuItemSelected;
            menu.WhenHidden(ReleaseButton);
        });
    }

    void SetNewPartsShowed()
    {
        if (IsPaint)
            Paints.HaveNewPaint = false;

        foreach (var part in Bus.GetNewPartsInSlot(SlotID).ToList())
            part.RenoveNew();

        Bus.RaiseRequireRedMarkRefresh();
    }

    PutItemMenuOptions CreateOptions()
    {
        var options = new PutItemMenuOptions();
        if (IsPaint)
        {
            options.SetPaints();
        }
        else if (slot.ButtonType == ButtonType.Wheel)
        {
            options.SetParts(FindAllSuitableOwnedPartsIDs());
            options.IsSelected = entry => entry.Part == Item?.Part;
        }
        else
        {
            options.SetParts(FindFreeSuitablePartsID());
            options.IsRewardSuitable = reward => reward.CarPartsList.Any(Fits);
            options.DenyTimeBoxButton = true;
        }

        return options;
    }

    void OnPutItemMenuItemSelected(PutItemMenu menu, Wrapper selected, Image image)
    {
        if (IsPaint && selected.Paint != Paints.Current)
        {
            Paints.Current = selected.Paint;
            BusRepainted();
            InitBusButton();
        }
        else if (!IsPaint && selected.Part != Item?.Part)
        {
            MountPart(selected.Part);
        }

        menu.RaiseMenuClosed();
    }

    void MountPart(CarPartId id)
    {
        var part = Parts.GetFreeOwnedPart(id) ?? throw new InvalidOperationException("Part clicked but actualy not found: " + id);
        if (CurrentPart != null)
            UnmountPart(isReplaced: true);

        var position = slot.AvailablePositionIDs.First(it => IsPositionForCategory(it, id));
        Parts.EquipPart(Bus.CurrentBus, part, position);
        PartPlaced(part);
    }

    void UnmountPart(bool isReplaced)
    {
        var part = CurrentPart
            ?? throw new InvalidOperationException("Button with item clicked, but part not found. Button type: " + slot.ButtonType);
        part.SetNoCar();
        PartRemoved(part, isReplaced);
    }
}
