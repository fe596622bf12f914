namespace Skelmoor;

/// <summary>
/// A card that needs a place on the road. The player drags it there, taps first the card and then the road, or uses the keys. A marker
/// shows where the item would land.
/// </summary>
public sealed class ActionHireButton : CommonHireButton
{
    /// <summary>
    /// How the player is placing the card: by dragging it, with a tap on the road after one on the card, or with the keys. None while the
    /// card isn't in hand.
    /// </summary>
    enum HireState { None, Drag, WaitingTouchDownOnRoad, KeyboardAiming }

    DropAreaViewer dropAreaViewer = null!;
    HireState state;

    /// <summary>Raised when the player has chosen a place on the road.</summary>
    public event Action<ActionHireButton, Vector3> ActionHired = delegate { };

    // The card can be dragged even while it can't be bought. The marker is grey then.
    public ActionHireButton() => CheckInteractable = false;

    public void InitAction(
        CreatureType unitId, DropAreaViewer dropAreaViewer, CooldownManager cooldownManager, BattleHireCostManager costManager)
    {
        this.dropAreaViewer = dropAreaViewer;
        // A speech of the driver puts the card back.
        Events.Instance.TutorialUIActiveChanged += Release;

        var cost = unitId == XRayManager.Grenade
            ? new MutableCreatureCost(WaterManager.Resource.Rage, WeeklyEventManager.Instance.Config.Rage.GrenadeCost)
            : costManager.GetCost(unitId);
        InitCard(unitId, cooldownManager, cost, UnitSetManager.Instance.GetUnitSet(unitId));
    }

    protected override void OnDestroy()
    {
        Events.Instance.TutorialUIActiveChanged -= Release;
        base.OnDestroy();
    }

    /// <summary>Whether the card is dragged with the mouse. The keys can hire others meanwhile.</summary>
    public bool IsDragged => state == HireState.Drag;

    protected override bool IsInHand => state != HireState.None;

    protected override bool IsLowered => IsInHand || base.IsLowered;

    void SetState(HireState next)
    {
        if (next == state)
            return;

        state = next;
        dropAreaViewer.Scroll.BlockingSemaphore.SetBlocked(IsInHand, this);

        if (next == HireState.Drag)
            dropAreaViewer.Show(UnitId, CanBuyCard);
        else if (next == HireState.KeyboardAiming)
            dropAreaViewer.ShowForKeys(UnitId, CanBuyCard);
        else
            dropAreaViewer.Hide();

        UpdateOffset();
    }

    protected override void OnPointerUp()
    {
        base.OnPointerUp();

        switch (state)
        {
            case HireState.Drag:
                HireAction(Input.PointerPosition);
                break;
            case HireState.None when PointerInside:
                SetState(HireState.WaitingTouchDownOnRoad);
                break;
            default:
                SetState(HireState.None);
                break;
        }
    }

    // Only called while the card is pressed. A card that is in hand after a click can be dragged, too.
    protected override void OnPointerExit() => SetState(HireState.Drag);

    public override void CancelAction() => SetState(HireState.None);

    /// <summary>
    /// Picks the card up, or puts it back. Arrow keys or mouse move the marker; Enter, space bar or click drops the item.
    /// </summary>
    public override void Tap()
    {
        OnClickSound.PlaySound();
        RaisePointerDownEvent();
        SetState(IsInHand ? HireState.None : HireState.KeyboardAiming);
    }

    void Release()
    {
        // Only the base method, because this class's own would drop the item.
        if (IsPressed)
            base.OnPointerUp();

        SetState(HireState.None);
    }

    public override void OnFrame()
    {
        base.OnFrame();

        // Otherwise the click that ends the pause would place the card.
        if (GameController.Instance.IsBattlePaused && (IsInHand || IsPressed))
            Release();

        for (int i = 0; i < Input.PointerChanges.Count; i++)
        {
            var (isPress, position) = Input.PointerChanges[i];
            bool isPressOnRoad = isPress && IsInHand && !Object.Contains(PointerHit.At(position).Object);
            // After a press on the road, the item follows the pointer until it is released.
            if (isPressOnRoad)
                SetState(HireState.Drag);
            // This drag began on the road. One that began on the card has already ended in OnPointerUp.
            else if (!isPress && state == HireState.Drag)
                HireAction(position);
        }

        if (state == HireState.KeyboardAiming && TwoFingerInputModule.IsEnterOrSpacePressed)
            HireAction(Input.PointerPosition);
    }

    /// <summary>Whether the item is in hand, and the player can pay for it and drop it where the pointer is.</summary>
    public bool IsPlacingAt(Vector2 pointer)
    {
        if (!IsInHand)
            return false;

        // If the pointer has moved and been released in the same frame, the marker isn't there yet.
        dropAreaViewer.UpdatePosition(pointer);
        return dropAreaViewer.IsVisible && CanBuyCard();
    }

    /// <summary>Drops the item at the marker, if the player can pay for it.</summary>
    /// <param name="pointer">where the pointer was released; in a slow frame, it may have moved on since</param>
    void HireAction(Vector2 pointer)
    {
        bool canPlace = IsPlacingAt(pointer) && !Input.IsPressCancelled;
        var position = dropAreaViewer.GetFinalPosition();
        SetState(HireState.None);

        if (canPlace)
            ActionHired(this, position);
    }
}
