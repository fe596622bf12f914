namespace Skelmoor;

/// <summary>
/// A card that can be dragged from its row to a cell. It is lowered while pressed or unavailable, and brown while its unit is being dragged
/// or can't be. The arrow keys can select it, too.
/// </summary>
public sealed class PVPHireButton : Selectable, IMoveHandler, ISubmitHandler
{
    public const float Width = CommonHireButton.Width, Height = CommonHireButton.Height;

    const float SunkenY = -5;

    Image background = null!;
    Portrait portrait = null!;
    TextV2 cost = null!;
    SceneObject placedMark = null!, swapMark = null!;
    bool isPressed;

    /// <summary>Raised when the player presses Enter on the card.</summary>
    public event Action Submitted = delegate { };

    public required SkinnedCreature Unit { get; init; }
    public required CreatureCost UnitCost { get; init; }

    /// <summary>Whether the unit (in any skin) or item has already been placed.</summary>
    public bool BlockedByCell { get; set; }

    /// <summary>Whether the player lacks the water or rage for this card.</summary>
    public bool BlockedByWater { get; set; }

    public bool Blocked => BlockedByCell || BlockedByWater;

    /// <summary>
    /// Whether the unit can replace one on the grid, because the refund would pay for it, or it is the same unit in another skin.
    /// </summary>
    public bool CanReplace { get; set; }

    public bool CanBeDragged => CanReplace || !Blocked;

    /// <summary>Whether the player is dragging the card's unit, or aiming its item with the keys.</summary>
    public bool IsPulledOut { get; set; }

    public bool IsItem => UnitsManager.IsHumanItem(Unit.CreatureType);

    protected override void OnCreate()
    {
        Object.Add<RaycastableGraphic>();
        background = Object.AddIcon("ui/hire-card", TextAnchor.MiddleCenter, 0, 0);
        var face = background.Object;
        var window = face.AddRect("window", TextAnchor.UpperLeft, 4.5f, 16, 35, 59.5f).Object;
        window.Add<ClipRect>();
        portrait = IsItem
            ? Portrait.AddItem(face, Unit.CreatureType, TextAnchor.UpperLeft, Width / 2, -41)
            : Portrait.AddPerson(window, Unit, TextAnchor.LowerLeft, 15.7f, -3.5f, scale: 1.34f);

        face.AddIcon(CostMana.GetIconName(UnitCost.Resource), TextAnchor.UpperLeft, 13, -47.9f, scale: 0.72f);
        cost = face.AddBold("", TextAnchor.UpperLeft, 27, -48.4f, size: 10);
        cost.Alignment = TextAnchor.MiddleCenter;

        var set = UnitSetManager.Instance.GetUnitSet(Unit);
        if (set != UnitSet.None)
            face.AddIcon("icons/set_" + set, TextAnchor.UpperRight, -5.5f, -36, scale: 0.6f);

        int level = UnitsManager.GetPersonOrItemLevel(Unit.CreatureType);
        if (level > 0)
            face.AddLevelBadge(level, TextAnchor.UpperLeft, 5.5f, -6, UnitBadge.GetKind(Unit.CreatureType));

        placedMark = face.AddIcon("ui/glyph-check", TextAnchor.MiddleCenter, 0, 2, scale: 1.6f).Object;
        swapMark = face.AddIcon("ui/glyph-redo", TextAnchor.UpperRight, -7, -8, scale: 0.8f).Object;
        Refresh();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        // an inactive card receives no release
        isPressed = false;
        IsPulledOut = false;
    }

    public override void OnPointerDown(PointerData pointer)
    {
        base.OnPointerDown(pointer);
        // otherwise Enter would move the unit again, although the card is no longer marked
        EventSystem.SelectDefault();
        isPressed = true;
        Refresh();
    }

    public override void OnPointerUp(PointerData pointer)
    {
        base.OnPointerUp(pointer);
        isPressed = false;
        Refresh();
    }

    /// <summary>Keeps the card selected while the arrow keys aim its item.</summary>
    void IMoveHandler.OnMove(MoveData data)
    {
        if (IsPulledOut)
            data.Use();
    }

    void ISubmitHandler.OnSubmit(EventData data)
    {
        // the mouse may be dragging a unit or an item
        if (IsInteractable && !Input.IsPointerDown)
            Submitted();
    }

    public void Refresh()
    {
        // a card in an inactive row is created when the row is first shown
        if (background == null)
            return;

        bool isBrown = IsPulledOut || !CanBeDragged;
        bool isLowered = isPressed || IsPulledOut || Blocked;
        background.Sprite = Assets.GetSprite(isBrown ? "ui/hire-card-brown" : CommonHireButton.GetBackgroundName(Unit.CreatureType));
        background.Rect.AnchoredPosition = new Vector2(0, isLowered ? SunkenY : 0);
        portrait.IsGrey = isBrown;
        placedMark.Active = BlockedByCell && !CanReplace;
        swapMark.Active = Blocked && CanReplace;

        cost.Text = $"{UnitCost.Amount}";
        cost.PaletteIndex = Colors.GetResourceColorPaletteIndex(UnitCost.Resource);
        cost.Color = Colors.GetActiveBattleButtonColors(UnitCost.Resource, !Blocked);
    }
}
