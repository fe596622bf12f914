namespace Skelmoor.Engine;

/// <summary>
/// Runs the scene's <see cref="InputModule"/> at the start of each frame, and tracks which object has the keyboard focus.
/// </summary>
public static class EventSystem
{
    /// <summary>Pixels, on an unscaled canvas, that a pointer must move before a press becomes a drag.</summary>
    const float DragThreshold = 5;

    static readonly List<InputModule> modules = [];
    static readonly EventData selection = new();

    /// <summary>The object that has the focus unless the player chooses another.</summary>
    static SceneObject? usual;

    public static InputModule? Module { get; private set; }

    /// <summary>Whether a click or key press is being handled right now.</summary>
    public static bool IsDelivering { get; private set; }

    /// <summary>The object that has the keyboard focus.</summary>
    public static SceneObject? Selected { get; private set; }

    /// <summary>Whether the player pressed anywhere in this frame, even if already released.</summary>
    public static bool IsTouched
    {
        get
        {
            for (int i = 0; i < Input.Changes.Count; i++)
            {
                if (Input.Changes[i].IsPress)
                    return true;
            }
            return false;
        }
    }

    /// <summary>The focus at one moment. A screen saves it when it opens and restores it when it closes.</summary>
    /// <param name="Usual">the default for the scene</param>
    /// <param name="Chosen">the object that has the focus</param>
    public readonly record struct KeyHolders(SceneObject? Usual, SceneObject? Chosen);

    public static KeyHolders Holders => new(usual, Selected);

    /// <summary>Restores the focus that was saved before a screen opened.</summary>
    /// <param name="isChoiceOver">whether the player has pressed something since, which cancels his earlier choice</param>
    public static void GiveBack(KeyHolders before, bool isChoiceOver)
    {
        usual = before.Usual;
        if (!isChoiceOver && before.Chosen.Exists())
            GiveKeys(before.Chosen);
        else
            SelectUsual();
    }

    /// <summary>
    /// Gives an object the focus and makes it the scene's default, which gets the focus back when the player presses elsewhere.
    /// </summary>
    public static void Select(SceneObject? it)
    {
        usual = it;
        GiveKeys(it);
    }

    /// <summary>Gives an object the focus because the player chose it, until he presses elsewhere.</summary>
    public static void SelectForNow(SceneObject? it) => GiveKeys(it);

    /// <summary>Returns the focus to the scene's default object. If there is none, no object has the focus.</summary>
    public static void SelectUsual() => GiveKeys(usual.Exists() ? usual : null);

    static void GiveKeys(SceneObject? it)
    {
        if (Selected == it)
            return;
        var before = Selected;
        Selected = it;
        before.Send(EventKinds.Deselect, selection);
        it.Send(EventKinds.Select, selection);
    }

    internal static void Add(InputModule module) => modules.Add(module);

    internal static void Remove(InputModule module)
    {
        modules.Remove(module);
        if (Module == module)
            SwitchTo(null);
    }

    internal static void Process()
    {
        Touches.Gather();
        if (!Selected.Exists())
            Selected = null;
        Choose();
        if (Module != null)
            Deliver(static () => Module.Process());
    }

    /// <summary>
    /// Runs code that handles a click or key press, with <see cref="IsDelivering"/> set. Exceptions are logged, not thrown.
    /// </summary>
    public static void Deliver(Action events)
    {
        bool wasDelivering = IsDelivering;
        IsDelivering = true;
        Log.Guard(events);
        IsDelivering = wasDelivering;
    }

    static void Choose()
    {
        var eager = modules.Find(module => module.IsModuleSupported() && module.ShouldActivateModule());
        var wanted = eager ?? Module ?? modules.Find(module => module.IsModuleSupported());
        if (wanted != Module)
            SwitchTo(wanted);
    }

    static void SwitchTo(InputModule? to)
    {
        Module?.DeactivateModule();
        Module = to;
        Module?.ActivateModule();
    }

    /// <summary>Returns the screen pixels per unit at the object; 1 if no canvas shows it.</summary>
    public static float ScaleOf(SceneObject? it)
    {
        var canvas = it?.Canvas;
        while (canvas?.Object.ParentOrNull?.Canvas is { } outer)
            canvas = outer;
        if (canvas == null)
            return 1;
        return canvas.IsInWorld ? canvas.Camera?.Zoom ?? 1 : canvas.ScaleFactor;
    }

    /// <summary>Whether the pointer has moved far enough since its press to start a drag.</summary>
    internal static bool IsDrag(PointerData pointer)
    {
        float threshold = DragThreshold * ScaleOf(pointer.PressHit.Object);
        return !pointer.UsesDragThreshold || Vector2.Distance(pointer.PressPosition, pointer.Position) >= threshold;
    }

    internal static void Reset()
    {
        Touches.Reset();
        modules.Clear();
        Module = null;
        Selected = null;
        usual = null;
    }
}
