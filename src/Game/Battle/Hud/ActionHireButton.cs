namespace Skelmoor;

/// <summary>
/// A card for something that needs a place on the road: it is dragged there, or tapped before the road is, or steered with the
/// keys. A marker shows where it would land.
/// </summary>
public sealed class ActionHireButton : CommonHireButton
{
    enum HireState { None, Drag, WaitingTouchDownOnRoad, Steering }

    DropAreaViewer dropAreaViewer = null!;
    HireState state;

    /// <summary>The card was dropped at that place on the road.</summary>
    public event Action<ActionHireButton, Vector3> ActionHired = delegate { };

    // The button isn't greyed out: a player who drags the card too early sees that on the marker.
    public ActionHireButton() => CheckInteractable = false;

    public void InitAction(
        CreatureType unitId, DropAreaViewer dropAreaViewer, CooldownManager cooldownManager, BattleHireCostManager costManager)
    {
        this.dropAreaViewer = dropAreaViewer;
        Events.Instance.TutorialUIActiveChanged += LetGo;
        var cost = unitId == XRayManager.Grenade
            ? new MutableCreatureCost(WaterManager.Resource.Rage, WeeklyEventManager.Instance.Config.Rage.GrenadeCost)
            : costManager.GetCost(unitId);
        InitCard(unitId, cooldownManager, cost, UnitSetManager.Instance.GetUnitSet(unitId));
    }

    protected override void OnDestroy()
    {
        Events.Instance.TutorialUIActiveChanged -= LetGo;
        base.OnDestroy();
    }

    /// <summary>The mouse has it, and the keys are free for people.</summary>
    public bool IsDragged => state == HireState.Drag;

    protected override bool IsInHand => state != HireState.None;

    protected override bool IsDown => IsInHand || base.IsDown;

    void SetState(HireState next)
    {
        if (next == state)
            return;
        state = next;
        dropAreaViewer.Scroll.BlockingSemaphore.SetBlocked(IsInHand, this);
        if (next == HireState.Drag)
            dropAreaViewer.Show(UnitId, CanBuyCard);
        else if (next == HireState.Steering)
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
                HireAction();
                break;
            case HireState.None when PointerInside:
                SetState(HireState.WaitingTouchDownOnRoad);
                break;
            default:
                SetState(HireState.None);
                break;
        }
    }

    protected override void OnPointerExit()
    {
        if (state == HireState.None)
            SetState(HireState.Drag);
    }

    public override void CancelAction() => SetState(HireState.None);

    /// <summary>Arrows or mouse move the marker; Enter, the space bar or a click drops it. The same key takes it back.</summary>
    public override void Tap()
    {
        OnClickSound.PlaySound();
        RaisePointerDown();
        SetState(IsInHand ? HireState.None : HireState.Steering);
    }

    void LetGo()
    {
        if (IsPressed)
            base.OnPointerUp();
        SetState(HireState.None);
    }

    public override void OnFrame()
    {
        base.OnFrame();
        // Or the click that ends the pause would drop it.
        if (GameController.Instance.IsBattlePaused && (IsInHand || IsPressed))
            LetGo();
        for (int i = 0; i < Input.Changes.Count; i++)
        {
            var (isPress, at) = Input.Changes[i];
            if (isPress && IsInHand && !Object.IsAbove(PointerHit.At(at).Object))
                SetState(HireState.Drag);
            else if (!isPress && state == HireState.Drag)
                HireAction();
        }
        if (state == HireState.Steering && (Input.IsPressed(Key.Enter) || Input.IsPressed(Key.PadEnter) || Input.IsPressed(Key.Space)))
            HireAction();
    }

    void HireAction()
    {
        // A quick hand lets go in the frame in which it arrives.
        dropAreaViewer.Follow();
        bool isPlaced = dropAreaViewer.IsVisible && CanBuyCard();
        var place = dropAreaViewer.GetFinalPosition();
        SetState(HireState.None);
        if (isPlaced)
            ActionHired(this, place);
    }
}
