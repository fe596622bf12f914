namespace Skelmoor.Engine;

/// <summary>
/// Sends mouse events to objects: presses, clicks, drags and scrolling. The pressed object always receives the release, wherever that
/// happens. If another object's drag begins, the pressed object receives the release then, and no click.
/// </summary>
public class PointerModule : InputModule
{
    protected PointerData Mouse { get; } = new(PointerData.MouseId);

    public override void Process() => ProcessMouse();

    /// <summary>Sends events for all mouse input since the last frame, in order, so that a click within one frame counts, too.</summary>
    protected void ProcessMouse()
    {
        var position = Input.PointerPosition;
        for (int i = 0; i < Input.PointerChanges.Count; i++)
        {
            var change = Input.PointerChanges[i];
            // for handlers that ask for it: in a slow frame, the pointer may be far from there by now
            Input.Move(change.Position);
            ProcessMove(Mouse, change.Position);

            if (change.IsPress)
                Press(Mouse);
            else if (change.IsCancelled)
                Cancel(Mouse);
            else
                Release(Mouse);
        }

        Input.Move(position);
        ProcessMove(Mouse, position);
        Mouse.Wheel = new Vector2(Input.SidewaysWheel, Input.Wheel);

        if (Mouse.Wheel != default)
            Scroll(Mouse);
    }

    /// <summary>Sends a scroll event to the object under the pointer.</summary>
    protected virtual void Scroll(PointerData pointer) => pointer.Hit.Object.SendUp(EventKinds.Scroll, pointer);

    void ProcessMove(PointerData pointer, Vector2 to)
    {
        MoveTo(pointer, to);
        SetEntered(pointer, pointer.Hit.Object);
        Drag(pointer);
    }

    protected static void MoveTo(PointerData pointer, Vector2 to)
    {
        pointer.Delta = to - pointer.Position;
        pointer.Position = to;
        pointer.Hit = PointerHit.At(to);
    }

    /// <summary>Sends exit and enter events. An object stays entered while the pointer is over its children.</summary>
    protected static void SetEntered(PointerData pointer, SceneObject? to)
    {
        var from = pointer.Entered;
        if (from == to)
            return;

        pointer.Entered = to;
        for (var current = from; current != null && !current.Contains(to); current = current.ParentOrNull)
            current.Send(EventKinds.PointerExit, pointer);

        for (var current = to; current != null && !current.Contains(from); current = current.ParentOrNull)
            current.Send(EventKinds.PointerEnter, pointer);
    }

    protected virtual void Press(PointerData pointer)
    {
        var hit = pointer.Hit.Object;
        pointer.CanClick = true;
        pointer.IsDragging = false;
        pointer.UsesDragThreshold = true;
        pointer.Delta = default;
        pointer.PressPosition = pointer.Position;
        pointer.PressHit = pointer.Hit;
        SetEntered(pointer, hit);

        // Pressing anything but the focused object ends the player's choice of focus.
        if (hit.FindHandler<ISelectHandler>() != EventSystem.Selected)
            EventSystem.SelectDefault();

        pointer.Pressed = hit.SendUp(EventKinds.PointerDown, pointer) ?? hit.FindHandler<IPointerClickHandler>();
        pointer.PressTime = Clock.PlayerTime;
        pointer.DragTarget = hit.FindHandler<IDragHandler>();
        pointer.DragTarget.Send(EventKinds.InitializePotentialDrag, pointer);
    }

    protected void Release(PointerData pointer)
    {
        var pressed = pointer.Pressed;
        pressed.Send(EventKinds.PointerUp, pointer);
        bool isClick = IsClick(pointer);

        // Reset before the click is sent: it may open a screen, which cancels any press that is still held.
        pointer.Pressed = null;
        pointer.CanClick = false;

        if (isClick)
            pressed.Send(EventKinds.PointerClick, pointer);
        if (pointer.IsDragging)
            pointer.DragTarget.Send(EventKinds.EndDrag, pointer);

        pointer.IsDragging = false;
        pointer.DragTarget = null;
    }

    /// <summary>Ends the current press or drag without a click.</summary>
    protected static void Cancel(PointerData pointer)
    {
        pointer.Pressed.Send(EventKinds.PointerUp, pointer);
        if (pointer.IsDragging)
            pointer.DragTarget.Send(EventKinds.EndDrag, pointer);

        pointer.Pressed = null;
        pointer.DragTarget = null;
        pointer.IsDragging = false;
        pointer.CanClick = false;
        SetEntered(pointer, to: null);
    }

    /// <summary>Whether a release here is a click on the pressed object.</summary>
    protected virtual bool IsClick(PointerData pointer) =>
        pointer.CanClick && pointer.Pressed != null && pointer.Hit.Object.FindHandler<IPointerClickHandler>() == pointer.Pressed;

    protected static void Drag(PointerData pointer)
    {
        if (pointer.Delta == default || !pointer.DragTarget.Exists())
            return;

        if (!pointer.IsDragging)
        {
            if (!EventSystem.IsDrag(pointer))
                return;

            pointer.IsDragging = true;
            pointer.CanClick = false;
            pointer.DragStart = EventSystem.GetDragStart(pointer);
            pointer.DragTarget.Send(EventKinds.BeginDrag, pointer);
        }

        // A drag ends the press on any other object, such as a button in a scroll view.
        if (pointer.Pressed != pointer.DragTarget)
        {
            pointer.Pressed.Send(EventKinds.PointerUp, pointer);
            pointer.Pressed = null;
        }

        pointer.DragTarget.Send(EventKinds.Drag, pointer);
    }
}
