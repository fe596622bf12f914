namespace Skelmoor;

/// <summary>Decides what a press is on, and whether a release is a click, tolerating a finger that slid slightly off the button.</summary>
public static class EventSystemUtils
{
    /// <summary>Pixels that a finger may slide, on an unscaled canvas.</summary>
    public const float ExtraClickZone = 5;

    /// <summary>Whether releasing the pointer here counts as a click.</summary>
    public static bool CanHandleAndExecuteClick(PointerData eventData) =>
        CanHandleClick(eventData, out bool inExtraZone) && CanExecuteClick(eventData, inExtraZone);

    /// <summary>Whether the pointer is still on or just outside the pressed object, or the child that was touched.</summary>
    /// <param name="inExtraZone">whether the pointer is just outside, which still counts as a click</param>
    public static bool CanHandleClick(PointerData eventData, out bool inExtraZone)
    {
        inExtraZone = false;

        var pressed = eventData.Pressed;
        if (!eventData.CanClick || !pressed.Handles<IPointerClickHandler>())
            return false;
        if (CanHandleClick(pressed?.RectOrNull, eventData, out inExtraZone))
            return true;

        // A label may be larger than its button, and an object on the road only has the rectangle of its touch area.
        var touchedObject = eventData.PressHit.Object;
        return touchedObject != pressed && CanHandleClick(touchedObject?.RectOrNull, eventData, out inExtraZone);
    }

    public static bool CanHandleClick(Rect? rect, PointerData eventData, out bool inExtraZone)
    {
        inExtraZone = false;
        if (!rect.Exists() || rect.Object.Canvas == null || !eventData.PressCamera.Exists())
            return false;

        // For a rotated button, its bounding box counts.
        var bounds = rect.Bounds.Transform(rect.Object.World);
        var low = eventData.PressCamera.ToScreen(new Vector2(bounds.Left, bounds.Bottom));
        var high = eventData.PressCamera.ToScreen(new Vector2(bounds.Right, bounds.Top));

        var position = eventData.Position;
        float margin = ExtraClickZone * EventSystem.GetPixelsPerUnit(rect.Object);
        bool isNear = position.X + margin > low.X && position.X - margin < high.X
            && position.Y + margin > low.Y && position.Y - margin < high.Y;
        inExtraZone = isNear && !new Bounds(low.X, low.Y, high.X, high.Y).Contains(position);

        return isNear;
    }

    /// <summary>Finds what a click at this position would press if no lock covered it.</summary>
    public static (SceneObject? Target, bool IsLocked) FindTarget(Vector2 position)
    {
        List<Graphic> touchedGraphics = [];
        CanvasWalk.RaycastAll(position, touchedGraphics);

        bool isLocked = touchedGraphics.Count > 0 && IsLock(touchedGraphics[0]);
        var graphicBehindLock = touchedGraphics.Find(it => !IsLock(it));
        return (graphicBehindLock?.Object.FindHandler<IPointerClickHandler>(), isLocked);
    }

    static bool IsLock(Graphic it) =>
        it is RaycastableGraphic { IsLock: true } || it.Object.Get<SceneFadeController>() is { IsFadeIn: true };

    /// <summary>Clicks the target if it can be reached there now. Used for clicks that were blocked earlier.</summary>
    /// <param name="pressedAt">the <see cref="Clock.PlayerTime"/> at which the player clicked</param>
    /// <param name="movedTo">where the clicked part of the target is now, which may be outside the screen; null if it hasn't moved</param>
    public static void Click(SceneObject target, Vector2 position, double pressedAt, Vector2? movedTo = null)
    {
        var hit = PointerHit.At(position);
        if (hit.Object.FindHandler<IPointerClickHandler>() != target)
            return;

        var pointer = new PointerData(PointerData.MouseId)
        {
            Position = movedTo ?? position,
            PressPosition = position,
            Hit = hit,
            PressHit = hit,
            PressTime = pressedAt,
            IsDelayed = true,
        };
        target.Send(EventKinds.PointerDown, pointer);
        target.Send(EventKinds.PointerUp, pointer);
        target.Send(EventKinds.PointerClick, pointer);
    }

    /// <summary>Whether the button isn't covered at the pointer. Just outside the button, this doesn't matter.</summary>
    public static bool CanExecuteClick(PointerData eventData, bool inExtraZone)
    {
        if (inExtraZone)
            return true;

        return eventData.Pressed != null && eventData.Pressed.Contains(eventData.Hit.Object);
    }
}
