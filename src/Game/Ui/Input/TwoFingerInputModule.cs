using static Skelmoor.ExecutePinchEvents;

namespace Skelmoor;

/// <summary>
/// Turns the mouse, the wheel, keys and up to two fingers into events for the scene. Two fingers on the same object pinch it, and drag it
/// by the point between them. Each wheel step is a complete pinch.
/// </summary>
public sealed partial class TwoFingerInputModule : PointerModule
{
    /// <summary>Pixels of pinching per wheel step.</summary>
    const float ScrollPinchSensitivity = 100;

    readonly Dictionary<int, PointerData> pointers = [];
    FingerData firstFinger = new();
    FingerData secondFinger = new();

    /// <summary>The part of a wheel step that was turned since the last pinch. A touchpad, and a slow wheel on a Mac, report only parts.</summary>
    float partOfStep;

    /// <summary>Whether <see cref="ResetFingers"/> was called since the last frame, and nothing was pressed after that.</summary>
    bool isResetRequested;

    /// <summary>Last position of the mouse or first finger.</summary>
    public Vector2 MousePosition { get; private set; }

    /// <summary>Whether the module is active even before any input.</summary>
    public bool ForceModuleActive { get; set; }

    static bool IsPointerUsed => Input.PointerChanges.Count > 0 || Input.Wheel != 0 || Touches.All.Count > 0;

    bool IsKeyUsed => IsPressed(SubmitButton) || IsPressed(CancelButton) || GetRawMoveVector() != default;

    public override bool ShouldActivateModule() => IsActiveInScene && (ForceModuleActive || IsPointerUsed || IsKeyUsed);

    public override void ActivateModule() => MousePosition = Input.PointerPosition;

    public override void DeactivateModule() => EventSystem.Select(null);

    public override void Process()
    {
        if (isResetRequested)
            CancelMousePress();

        foreach (var (isPress, position) in Input.PointerChanges)
        {
            if (isPress)
                PressSeries.OnPointerPressed(position);
        }

        bool isUsed = SendUpdateEventToSelectedObject();

        if (!ProcessTouchEvents())
        {
            MousePosition = Input.PointerPosition;
            ProcessMouse();
        }

        KeyboardNavigation.UpdateMainButton();
        if (IsEnterOrSpacePressed)
            PressSeries.OnKeyPressed();

        if (!isUsed && !SendMoveEventToSelectedObject())
            SendSubmitEventToSelectedObject();

        KeyboardNavigation.UpdateMark();
    }

    protected override void Press(PointerData pointer)
    {
        // In a slow frame, the click that closed a screen and the next press may come together. Only earlier presses are stopped.
        isResetRequested = false;
        base.Press(pointer);
    }

    protected override bool IsClick(PointerData pointer)
    {
        if (!EventSystemUtils.CanHandleAndExecuteClick(pointer))
            return false;

        bool couldSeeTarget = CommonMenu.AcceptedInputAt(pointer.Pressed, pointer.PressTime)
            && MovementGuard.AcceptsClick(pointer.Pressed, pointer.PressTime);
        if (!couldSeeTarget)
        {
            ExplainEarlyPress(pointer.Pressed);
            return false;
        }

        // A press without effect doesn't count as the first of a double press, and never pays.
        if (!HasClickEffect(pointer.Pressed))
            return true;

        bool isIgnored = DoubleClickGuard.TryIgnore(pointer.Pressed, pointer.PressPosition);
        return !isIgnored && (!GreenButton.HasPrice(pointer.Pressed) || PressSeries.TryPay());
    }

    /// <summary>Asks a player to wait who has pressed a price so soon that it was ignored, because he may have meant it.</summary>
    static void ExplainEarlyPress(SceneObject? pressed)
    {
        // A screen that still reveals its content may not show the price yet.
        bool isHidden = pressed?.GetInParents<CommonMenu>() is { IsRevealing: true };
        if (!isHidden && GreenButton.HasPrice(pressed) && HasClickEffect(pressed))
            PressSeries.AskToWait();
    }

    /// <summary>Whether a click on this object has any effect. Locks and disabled buttons receive clicks but ignore them.</summary>
    static bool HasClickEffect(SceneObject? pressed)
    {
        bool isLock = pressed?.Get<RaycastableGraphic>() is { IsLock: true };
        bool isDisabled = pressed?.Get<Selectable>() is { IsInteractable: false };
        return !isLock && !isDisabled;
    }

    protected override void Scroll(PointerData pointer)
    {
        base.Scroll(pointer);

        var target = pointer.Hit.Object.FindHandler<IPinchHandler>();
        int steps = CountWheelSteps(pointer.Wheel.Y);
        if (target == null || steps == 0)
            return;

        var pinch = new PinchEventData(pointer, pinchDistance: 0);
        target.Send(BeginPinchHandler, pinch);
        pinch.PinchDistance = steps * ScrollPinchSensitivity;
        target.Send(PinchHandler, pinch);
        target.Send(EndPinchHandler, pinch);
    }

    /// <summary>Returns the whole steps that the wheel has been turned, and keeps the rest for the next time.</summary>
    int CountWheelSteps(float turned)
    {
        bool hasTurnedBack = turned * partOfStep < 0;
        float sum = hasTurnedBack ? turned : partOfStep + turned;
        // Twelve twelfths are slightly less than 1, due to rounding.
        int steps = (int)MathF.Round(sum, 3);
        partOfStep = sum - steps;
        return steps;
    }

    /// <summary>
    /// Cancels all touches, and the mouse's press on anything that can be dragged, for example when a screen opens. Fingers must be lifted
    /// before they count again.
    /// </summary>
    public void ResetFingers()
    {
        isResetRequested = true;
        ResetTouches();
    }

    /// <summary>
    /// Cancels the mouse's press on anything that can be dragged. <see cref="ResetFingers"/> can't do this itself, because the end of a
    /// drag may have opened the screen.
    /// </summary>
    void CancelMousePress()
    {
        isResetRequested = false;

        // If the button was released in this frame, that ends the drag, too. After a slow frame, the next press may already have followed.
        if (Mouse.DragTarget != null && Input.PointerChanges.Count == 0)
            Input.CancelPress();
    }

    void ResetTouches()
    {
        ResetFinger(firstFinger);
        ResetFinger(secondFinger);
    }

    static void ResetFinger(FingerData finger)
    {
        if (finger.PinchEvent != null)
            Cancel(finger.PinchEvent.PointerData);

        finger.Reset();
    }

    bool ProcessTouchEvents()
    {
        if (Touches.All.Count == 0)
        {
            ResetTouches();
            return false;
        }

        // The first finger acted as the mouse until the second one landed.
        bool wasDragging = Mouse.IsDragging;
        Cancel(Mouse);
        UpdateTouches();

        if (!firstFinger.IsDead)
        {
            MousePosition = firstFinger.Position;

            if (secondFinger.IsDead)
                ProcessSingleFinger(firstFinger);
            else
                ProcessTwoFingers();
        }

        // Its touch has only just begun, but a drag is no tap.
        if (wasDragging && pointers.TryGetValue(firstFinger.Id, out var pointer))
            pointer.CanClick = false;

        EndPinches();
        ResetLiftedFingers();
        return true;
    }

    void UpdateTouches()
    {
        firstFinger.IsDirty = false;
        secondFinger.IsDirty = false;

        foreach (var touch in Touches.All)
        {
            if (touch.Phase == TouchPhase.Began)
                AssignFinger(touch);
            else if (touch.Finger == firstFinger.Id)
                firstFinger.UpdateDataFrom(touch);
            else if (touch.Finger == secondFinger.Id)
                secondFinger.UpdateDataFrom(touch);
        }
    }

    void AssignFinger(Touch newTouch)
    {
        if (firstFinger.IsDead)
            firstFinger.GetDataFrom(newTouch);
        else if (secondFinger.IsDead)
            secondFinger.GetDataFrom(newTouch);
    }

    void ResetLiftedFingers()
    {
        if (!firstFinger.IsDirty)
            ResetFinger(firstFinger);
        if (!secondFinger.IsDirty)
            ResetFinger(secondFinger);

        foreach (var touch in Touches.All)
        {
            if (touch.Phase == TouchPhase.Ended && pointers.Remove(touch.Finger, out var pointer))
                SetEntered(pointer, to: null);
        }
    }

    /// <summary>Returns the finger's pointer, updated to its current position.</summary>
    PointerData GetPointerData(FingerData finger)
    {
        if (!pointers.TryGetValue(finger.Touch.Finger, out var pointer))
        {
            pointer = new PointerData(finger.Touch.Finger) { Position = finger.Position, PressPosition = finger.Position };
            pointers.Add(finger.Touch.Finger, pointer);
        }

        MoveTo(pointer, finger.Position);
        return pointer;
    }

    void ProcessSingleFinger(FingerData finger)
    {
        var pointer = GetPointerData(finger);
        bool isPressed = finger.Touch.Phase == TouchPhase.Began;
        pointer.DragTarget = finger.PinchDragTarget;

        if (isPressed)
        {
            finger.PinchEvent ??= new PinchEventData(pointer, pinchDistance: 0);
            SetPinchTarget(finger, pointer);
            Press(pointer);
        }

        if (finger.Touch.Phase == TouchPhase.Ended)
        {
            Release(pointer);
            return;
        }

        SetEntered(pointer, pointer.Hit.Object);

        // A finger that landed on nothing leaves its slot to the next one.
        if (pointer.PressHit.Object == null)
            ResetFinger(finger);
        else
            Drag(pointer);
    }

    static void SetPinchTarget(FingerData finger, PointerData pointer)
    {
        if (pointer.Hit.Object is { } touchedObject)
            finger.PinchDragTarget = touchedObject.FindHandler<IDragHandler>() ?? touchedObject.FindHandler<IPinchHandler>();
    }
}
