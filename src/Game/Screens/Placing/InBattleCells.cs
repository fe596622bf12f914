namespace Skelmoor;

/// <summary>The cells of a battle, which follow the road when the camera moves. Items need no cell, and can be placed anywhere.</summary>
public sealed class InBattleCells : PlacementGrid, ILateFrameHandler
{
    /// <summary>The button of an item that will be dropped when the wave begins. A tap takes the item back, a drag moves it.</summary>
    public sealed class HiredItemButton(PVPHireButton card, SceneObject picture)
    {
        public PVPHireButton Card => card;
        public SceneObject Picture => picture;
        public Vector3 Position { get; set; }
    }

    readonly List<HiredItemButton> itemButtons = [];
    WaveGameplayController waves = null!;
    PVPHireButton? draggedItem;

    /// <summary>The card of the item that the arrow keys aim; null if there is none.</summary>
    PVPHireButton? aimedItem;

    /// <summary>Shows where an item will land; null in a battle without a window.</summary>
    public required DropAreaViewer? DropArea { get; init; }

    /// <summary>The numbers that rise from the bars of water and rage; empty in a battle without a window.</summary>
    public required IReadOnlyDictionary<WaterManager.Resource, BarDeltaAnimation> DeltaAnimations { get; init; }

    public IReadOnlyList<HiredItemButton> ItemButtons => itemButtons;

    // Behind the pause screen, the player doesn't see where he drops a unit.
    protected override bool CanDrop => base.CanDrop && !GameController.Instance.IsBattlePaused;

    public void CreateCells(WaveGameplayController owner)
    {
        waves = owner;

        var layout = owner.Parameters;
        // a cell's depth on the road, converted to its height on the screen
        float height = ApplySpriteOffsetY.Get(layout.StepZ);
        var size = new Vector2(layout.StepX, height);
        for (int i = 0; i < layout.Columns * layout.Rows; i++)
        {
            var cell = AddCell(size);
            // each row is farther away than the previous one, and so behind it
            cell.Object.SiblingIndex = 0;
        }
    }

    public void OnLateFrame()
    {
        // without a window, there is no road to follow
        if (DropArea == null)
            return;

        // a click or Escape puts the item back
        if (aimedItem.Exists() && EventSystem.Selected != aimedItem.Object)
            FinishAiming(aimedItem);

        foreach (var cell in Cells)
            Pin(cell.Object, waves.Parameters.GetUnitPositionForSpawn(cell.Index));

        foreach (var button in itemButtons)
            Pin(button.Picture, new Vector2(button.Position.X, button.Position.Z));
    }

    /// <summary>Positions and scales an object for this place on the road.</summary>
    void Pin(SceneObject target, Vector2 place)
    {
        var canvasCamera = Object.CanvasCamera;
        var roadCamera = DropArea!.Camera;
        var worldPosition = new Vector2(place.X, ApplySpriteOffsetY.Get(place.Y));
        var position = canvasCamera.ToWorld(roadCamera.ToScreen(worldPosition));
        var nextPosition = canvasCamera.ToWorld(roadCamera.ToScreen(worldPosition + Vector2.UnitX));
        target.WorldPosition = new Vector3(position, target.WorldPosition.Z);

        float roadScale = nextPosition.X - position.X;
        // M11 is the scale of this object, which also applies to its children
        target.Scale = new Vector2(roadScale / Object.World.M11);
    }

    /// <summary>Warns the player if the unit only attacks barricades and this battle has none.</summary>
    protected override void OnPlaced(CreatureType unit)
    {
        if (GameController.Instance.RightTeam.Base == null && UnitsManager.GetTemplate(unit).Targeting.IsEnemyBaseAttacker)
            Notify(Texts.Get("placing.idle"));
    }

    public override void PlayDeltaAnimation(WaterManager.Resource resource, int delta)
    {
        if (DeltaAnimations.TryGetValue(resource, out var animation))
            animation.PlayDeltaAnimation(delta);
    }

    protected override void OnSurvivorMoved(BattleUnitCell from, BattleUnitCell to) => waves.PlaceUnitsOn(to);

    protected override void OnButtonBeginDrag(PVPHireButton card, PointerData pointer)
    {
        if (!card.IsItem)
        {
            base.OnButtonBeginDrag(card, pointer);
            return;
        }

        draggedItem = card;
        DropArea!.Show(card.Unit.CreatureType, canBuyCardFunction: () => true);
    }

    protected override void OnButtonEndDrag(PointerData pointer)
    {
        base.OnButtonEndDrag(pointer);
        if (draggedItem is { } card && FinishDrag() is { } position)
            CreateItemButton(card, position);

        draggedItem = null;
    }

    /// <summary>Takes a placed item back. Others are aimed with the arrow keys until Enter is pressed again.</summary>
    protected override void OnCardSubmitted(PVPHireButton card)
    {
        if (!card.IsItem)
            base.OnCardSubmitted(card);
        else if (itemButtons.Find(it => it.Card == card) is { } button)
            SetPlaced(button, isPlaced: false);
        else if (card.Blocked)
            Explain(card);
        else if (card != aimedItem)
            BeginAiming(card);
        else if (FinishAiming(card) is { } position)
            CreateItemButton(card, position);
    }

    void BeginAiming(PVPHireButton card)
    {
        aimedItem = card;
        card.IsPulledOut = true;
        card.Refresh();
        DropArea!.ShowForKeys(card.Unit.CreatureType, canBuyCardFunction: () => true);
    }

    /// <summary>Returns where the item lands; null if it can't be dropped there.</summary>
    Vector3? FinishAiming(PVPHireButton card)
    {
        aimedItem = null;
        card.IsPulledOut = false;
        card.Refresh();
        return FinishDrag();
    }

    /// <summary>Hides the marker, and returns where the item lands; null if it can't be dropped there.</summary>
    Vector3? FinishDrag()
    {
        DropArea!.UpdatePosition(Input.PointerPosition);
        Vector3? position = DropArea.IsVisible && CanDrop ? DropArea.GetFinalPosition() : null;
        DropArea.Hide();
        return position;
    }

    /// <summary>Places an item as if its card had been dragged onto the road. For tools.</summary>
    public void Put(PVPHireButton card, Vector3 position) => CreateItemButton(card, position);

    void CreateItemButton(PVPHireButton card, Vector3 position)
    {
        var type = card.Unit.CreatureType;
        var picture = Object.AddRect("thing", TextAnchor.MiddleCenter, 0, 0, 0, 0).Object;
        picture.AddIcon("placing/cell", TextAnchor.MiddleCenter, 0, 0, scale: 0.8f);
        Portrait.AddItem(picture, type, TextAnchor.MiddleCenter, 0, 0, scale: 0.8f);

        var button = new HiredItemButton(card, picture) { Position = position };
        var handle = picture.AddRect("handle", TextAnchor.MiddleCenter, 0, 11, 26, 32).Object;
        handle.Add<RaycastableGraphic>();

        var group = picture.Add<CanvasGroup>();
        var drags = handle.Add<DragEvents>();
        drags.BeginDrag += _ =>
        {
            DropArea!.Show(type, canBuyCardFunction: () => true);
            group.Opacity = 0.5f;
        };
        drags.EndDrag += _ =>
        {
            button.Position = FinishDrag() ?? button.Position;
            group.Opacity = 1;
        };
        handle.Add<PointerEvents>().PointerClick += _ => SetPlaced(button, isPlaced: false);
        SetPlaced(button, isPlaced: true);
    }

    void SetPlaced(HiredItemButton button, bool isPlaced)
    {
        OnClickSound.PlaySound();
        // an item has no cell, but its card is blocked in the same way
        button.Card.BlockedByCell = isPlaced;

        var type = button.Card.Unit.CreatureType;
        if (isPlaced)
        {
            ChangeResources(placed: type);
            itemButtons.Add(button);
        }
        else
        {
            ChangeResources(removed: type);
            if (itemButtons.Remove(button))
                button.Picture.Destroy();
        }

        Refresh();
    }

    /// <summary>
    /// Removes the cards of all placed units and items, and the pictures of the items. Called when the wave begins, after the items were
    /// dropped.
    /// </summary>
    public void RemovePlacedCards()
    {
        itemButtons.ForEach(button => button.Picture.Destroy());
        itemButtons.Clear();
        CardRow.StopMovement();
        CardRow.Content.AnchoredPosition = Vector2.Zero;
        CardRow.RemoveCards(card => card.BlockedByCell);
        draggedItem = null;
        DropArea?.Hide();
    }
}
