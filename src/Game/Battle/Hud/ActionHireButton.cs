namespace Skelmoor;

/// <summary>
/// A card for something that needs a place on the road: it is dragged there, or tapped before the road is. A marker shows where it
/// would land.
/// </summary>
public sealed class ActionHireButton : CommonHireButton
{
    enum HireState { None, Drag, WaitingTouchDownOnRoad }

    HireState state;

    public required DropAreaViewer DropAreaViewer { get; init; }
    public required ScrollBattle Scroll { get; init; }

    /// <summary>With the place on the road.</summary>
    public event Action<ActionHireButton, Vector3> ActionHired = delegate { };

    // The marker tells who drags a card too early that it is too early.
    public ActionHireButton() => CheckInteractable = false;

    protected override void OnCreate()
    {
        base.OnCreate();
        Events.Instance.TutorialUIActiveChanged += LetGo;
    }

    protected override void OnDestroy()
    {
        Events.Instance.TutorialUIActiveChanged -= LetGo;
        base.OnDestroy();
    }

    protected override bool IsDown => state != HireState.None || base.IsDown;

    void SetState(HireState next)
    {
        if (next == state)
            return;
        state = next;
        Scroll.BlockingSemaphore.SetBlocked(next != HireState.None, this);
        if (next == HireState.Drag)
            DropAreaViewer.Show(UnitId, CanBuyCard);
        else
            DropAreaViewer.Hide();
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

    /// <summary>The next touch of the road places it; another tap takes that back.</summary>
    public override void Tap()
    {
        OnClickSound.PlaySound();
        RaisePointerDown();
        SetState(state == HireState.None ? HireState.WaitingTouchDownOnRoad : HireState.None);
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
        for (int i = 0; i < Input.Changes.Count; i++)
        {
            var (isPress, at) = Input.Changes[i];
            if (isPress && state == HireState.WaitingTouchDownOnRoad && !Object.IsAbove(PointerHit.At(at).Object))
                SetState(HireState.Drag);
            else if (!isPress && state == HireState.Drag)
                HireAction();
        }
    }

    void HireAction()
    {
        bool isPlaced = DropAreaViewer.IsVisible && CanBuyCard();
        var place = DropAreaViewer.GetFinalPosition();
        SetState(HireState.None);
        if (isPlaced)
            ActionHired(this, place);
    }
}
