namespace Skelmoor;

/// <summary>
/// Cells and a row of cards, with dragging between them: units are placed, moved, replaced and taken back, and paid for or refunded at
/// once. Nothing changes until the pointer is released.
/// </summary>
public class PlacementGrid : Component
{
    /// <summary>A unit that is dragged less than this stays on its cell.</summary>
    const float MinDragLength = 8;

    readonly List<BattleUnitCell> cells = [];

    /// <summary>Refunds that a full tank had no room for. They pay for what is placed next.</summary>
    readonly Dictionary<WaterManager.Resource, int> excessRefunds = [];

    Func<WaterManager.Resource, WaterManager.ResourceInfo> resources = null!;
    Func<CreatureType, CreatureCost> getCost = null!;
    UnitAnimatedImage draggedFigure = null!;
    SkinnedCreature draggedUnit;

    /// <summary>The cell from which the dragged unit was taken; null if it came from a card.</summary>
    BattleUnitCell? originCell;

    public event Action UnitsOnBattleChanged = delegate { };

    public IReadOnlyList<BattleUnitCell> Cells => cells;
    public AvailableUnitsScrollRect CardRow { get; private set; } = null!;

    /// <summary>The units on the grid, in the order of the cells.</summary>
    public IEnumerable<SkinnedCreature> Units => cells.Select(it => it.Unit).Where(it => !it.IsNone);

    /// <param name="dragLayer">the parent of the dragged unit, in front of everything else</param>
    public void Init(
        AvailableUnitsScrollRect row, SceneObject dragLayer, Func<WaterManager.Resource, WaterManager.ResourceInfo> resources,
        Func<CreatureType, CreatureCost> getCost)
    {
        CardRow = row;
        this.resources = resources;
        this.getCost = getCost;

        row.CardPulled += OnButtonBeginDrag;
        row.CardMoved += OnDrag;
        row.CardDropped += OnButtonEndDrag;
        row.CardInfoRequested += Explain;
        row.CardSubmitted += OnCardSubmitted;

        draggedFigure = UnitAnimatedImage.Add(dragLayer, TextAnchor.MiddleCenter, 0, feetY: 0, scale: 1.15f);
        draggedFigure.Object.Active = false;
    }

    /// <summary>Adds a cell in front of the existing ones.</summary>
    public BattleUnitCell AddCell(Vector2 size)
    {
        var cell = BattleUnitCell.Add(Object, cells.Count, size);
        var drags = cell.Object.Add<DragEvents>();
        drags.BeginDrag += pointer => StartDrag(cell.Unit, cell, pointer);
        drags.Drag += OnDrag;
        drags.EndDrag += Drop;
        cell.Object.Add<PointerEvents>().PointerClick += _ => OnCellClick(cell);
        cells.Add(cell);

        return cell;
    }

    /// <summary>Whether the end of a drag has an effect now. If not, the dragged unit or item stays where it was.</summary>
    protected virtual bool CanDrop => !Input.IsPressCancelled;

    protected override void OnDisable() => Release();

    protected virtual void OnButtonBeginDrag(PVPHireButton card, PointerData pointer) => StartDrag(card.Unit, from: null, pointer);

    protected virtual void OnButtonEndDrag(PointerData pointer) => Drop(pointer);

    /// <summary>
    /// Called when the player presses Enter on a card. Moves its unit to the next free cell, and from the last one back to the card. A unit
    /// that is too expensive for a free cell replaces the first one whose refund is enough.
    /// </summary>
    protected virtual void OnCardSubmitted(PVPHireButton card)
    {
        var from = cells.Find(cell => cell.Unit == card.Unit && !cell.Blocked);
        var target = from == null ? FindCellFor(card) : cells.Find(cell => cell.Unit.IsNone && cell.Index > from.Index);

        if (target == from)
            Explain(card);
        else
            Move(card.Unit, from, target);
    }

    /// <summary>Returns the first free cell, or else the first whose unit can be replaced; null if there is neither.</summary>
    BattleUnitCell? FindCellFor(PVPHireButton card)
    {
        var freeCell = cells.Find(cell => cell.Unit.IsNone && CanPlace(card.Unit, cell));
        return freeCell ?? cells.Find(cell => CanReplaceUnit(card, cell));
    }

    /// <summary>Called when a unit was placed from its card.</summary>
    protected virtual void OnPlaced(CreatureType unit) { }

    /// <summary>Called when a survivor of the last wave was moved to another cell.</summary>
    protected virtual void OnSurvivorMoved(BattleUnitCell from, BattleUnitCell to) { }

    /// <summary>Shows how much water or rage was gained or spent. Only battles have bars for them.</summary>
    public virtual void PlayDeltaAnimation(WaterManager.Resource resource, int delta) { }

    void StartDrag(SkinnedCreature unit, BattleUnitCell? from, PointerData pointer)
    {
        if (unit.IsNone)
            return;

        draggedUnit = unit;
        originCell = from;
        OnClickSound.PlaySound();
        draggedFigure.Object.Active = true;
        draggedFigure.SetUnit(unit);
        OnDrag(pointer);
    }

    void OnDrag(PointerData pointer)
    {
        if (draggedUnit.IsNone)
            return;

        if (pointer.ToLocal(draggedFigure.Object.Parent) is { } position)
            draggedFigure.Object.Rect.AnchoredPosition = position + new Vector2(0, 2);

        var target = FindTarget(pointer);
        foreach (var cell in cells)
            cell.UpdateSprites(GetMark(cell, cell == target), isLifted: cell == originCell);
    }

    BattleUnitCell.Mark GetMark(BattleUnitCell cell, bool isTarget)
    {
        if (originCell == null && !CanPlace(draggedUnit, cell))
            return BattleUnitCell.Mark.Refuses;
        if (!isTarget)
            return BattleUnitCell.Mark.Invites;

        return cell.Unit.IsNone || cell == originCell ? BattleUnitCell.Mark.Takes : BattleUnitCell.Mark.Replaces;
    }

    /// <summary>Whether a card's unit can be placed on this cell. Each unit can only be on one cell.</summary>
    bool CanPlace(SkinnedCreature unit, BattleUnitCell cell) => GetMissingAmount(unit, cell) <= 0
        && !cells.Exists(other => other != cell && other.Unit.CreatureType == unit.CreatureType);

    /// <summary>
    /// Returns how much the player lacks to place a unit on this cell, after the refund for the unit there; 0 or less if he can pay.
    /// </summary>
    int GetMissingAmount(SkinnedCreature unit, BattleUnitCell? cell)
    {
        var cost = getCost(unit.CreatureType);
        int missingAmount = cost.Amount - resources(cost.Resource).Resource;
        if (cell == null || cell.Unit.IsNone)
            return missingAmount;

        var refund = getCost(cell.Unit.CreatureType);
        return refund.Resource == cost.Resource ? missingAmount - refund.Amount : missingAmount;
    }

    /// <summary>Returns the reason why the unit can't be placed: it is too expensive, or already on the grid.</summary>
    string GetRefusalReason(SkinnedCreature unit, BattleUnitCell? cell)
    {
        int missingAmount = GetMissingAmount(unit, cell);
        return missingAmount > 0
            ? Texts.Format("placing.missing." + getCost(unit.CreatureType).Resource, missingAmount)
            : Texts.Get("placing.placed");
    }

    protected void Explain(PVPHireButton card)
    {
        if (!card.Blocked)
            return;

        if (card.CanReplace)
            Notify(Texts.Get("placing.replaces"));
        else
            Notify(card.BlockedByCell ? Texts.Get("placing.placed") : GetRefusalReason(card.Unit, cell: null));
    }

    protected static void Notify(string text) => WarningMessageManager.ShowMessage(text, showTime: 1);

    /// <summary>
    /// Returns the cell under the pointer that can take the dragged unit, or null. A unit that was hardly moved stays on its cell, even if
    /// the pointer isn't over the cell, because units are grabbed by the head, which may be in front of another cell.
    /// </summary>
    BattleUnitCell? FindTarget(PointerData pointer)
    {
        if (originCell != null)
        {
            var drag = pointer.ToLocal(originCell.Object) - pointer.ToLocal(originCell.Object, pointer.PressPosition);
            if (drag?.Length() < MinDragLength)
                return originCell;
        }

        return cells.Find(cell => CanTakeUnit(cell) && IsUnderPointer(cell));

        bool CanTakeUnit(BattleUnitCell cell) => !cell.Blocked || cell == originCell;

        bool IsUnderPointer(BattleUnitCell cell)
        {
            if (pointer.ToLocal(cell.Object) is not { } position)
                return false;

            var halfSize = cell.Object.Rect.Size / 2;
            return MathF.Abs(position.X) <= halfSize.X && MathF.Abs(position.Y) <= halfSize.Y;
        }
    }

    void Drop(PointerData pointer)
    {
        if (draggedUnit.IsNone)
            return;

        var unit = draggedUnit;
        var from = originCell;
        var target = CanDrop ? FindTarget(pointer) : from;
        Release();

        // nothing has changed, or a card was dropped beside the cells, where both are null
        if (target != from)
            Move(unit, from, target);
    }

    /// <summary>Places a unit, moves it to another cell, or takes it back, unless that isn't allowed.</summary>
    /// <param name="from">null for a unit from a card</param>
    /// <param name="target">null to take the unit back</param>
    void Move(SkinnedCreature unit, BattleUnitCell? from, BattleUnitCell? target)
    {
        bool isSurvivor = from is { Blocked: true };
        if (target == null && isSurvivor)
            return;

        if (target == null)
            RemoveAndRefund(from!);
        else if (from == null && !CanPlace(unit, target))
            Notify(GetRefusalReason(unit, target));
        else
            Put(unit, from, target);

        OnClickSound.PlaySound();
        Refresh();
    }

    /// <summary>Places a card's unit on a cell, as if it had been dragged there. For tools.</summary>
    /// <returns>false if it can't be placed</returns>
    public bool Put(PVPHireButton card, BattleUnitCell cell)
    {
        if (card.Blocked || card.IsItem || cell.Blocked)
            return false;

        Put(card.Unit, from: null, cell);
        Refresh();
        return true;
    }

    void Put(SkinnedCreature unit, BattleUnitCell? from, BattleUnitCell target)
    {
        ChangeResources(placed: from == null ? unit.CreatureType : CreatureType.None, removed: target.Unit.CreatureType);

        bool isSurvivor = from is { Blocked: true };
        target.SetUnit(unit, isBlocked: isSurvivor);
        target.Bounce();
        from?.SetUnit(SkinnedCreature.None);

        if (isSurvivor)
            OnSurvivorMoved(from!, target);
        if (from == null)
            OnPlaced(unit.CreatureType);
    }

    void Release()
    {
        draggedUnit = SkinnedCreature.None;
        originCell = null;
        draggedFigure?.Object.Active = false;
        cells.ForEach(cell => cell.UpdateSprites(BattleUnitCell.Mark.None, isLifted: false));
    }

    void OnCellClick(BattleUnitCell cell)
    {
        if (cell.Unit.IsNone || cell.Blocked)
            return;

        OnClickSound.PlaySound();
        RemoveAndRefund(cell);
        Refresh();
    }

    void RemoveAndRefund(BattleUnitCell cell)
    {
        ChangeResources(removed: cell.Unit.CreatureType);
        cell.SetUnit(SkinnedCreature.None);
    }

    /// <summary>Pays for a unit or item that is placed, and refunds one that is removed.</summary>
    protected void ChangeResources(CreatureType placed = CreatureType.None, CreatureType removed = CreatureType.None)
    {
        foreach (var resource in (WaterManager.Resource[])[WaterManager.Resource.Water, WaterManager.Resource.Rage])
        {
            int delta = GetPrice(removed, resource) - GetPrice(placed, resource);
            var tank = resources(resource);

            // The player may have filled up the tank since he paid.
            int amount = tank.Resource + excessRefunds.GetValueOrDefault(resource) + delta;
            excessRefunds[resource] = Math.Max(0, amount - tank.MaxValue);
            tank.Resource = amount;
            PlayDeltaAnimation(resource, delta);
        }
    }

    /// <summary>Returns how much of this resource a unit or item costs; 0 for None.</summary>
    int GetPrice(CreatureType unit, WaterManager.Resource resource)
    {
        if (unit == CreatureType.None)
            return 0;

        var cost = getCost(unit);
        return cost.Resource == resource ? cost.Amount : 0;
    }

    /// <summary>Updates which cards can be placed, after a change of cells or resources.</summary>
    public void Refresh()
    {
        foreach (var card in CardRow.Buttons)
        {
            if (!card.IsItem)
                card.BlockedByCell = cells.Exists(cell => cell.Unit.CreatureType == card.Unit.CreatureType);

            card.BlockedByWater = !resources(card.UnitCost.Resource).CanSpendResource(card.UnitCost.Amount);
            card.CanReplace = !card.IsItem && cells.Exists(cell => CanReplaceUnit(card, cell));
            card.Refresh();
        }

        UnitsOnBattleChanged();
    }

    bool CanReplaceUnit(PVPHireButton card, BattleUnitCell cell)
    {
        bool hasReplaceableUnit = !cell.Unit.IsNone && !cell.Blocked && cell.Unit != card.Unit;
        return hasReplaceableUnit && CanPlace(card.Unit, cell);
    }
}
