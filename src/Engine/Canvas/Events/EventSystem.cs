namespace Skelmoor.Engine;

/// <summary>
/// Runs the scene's <see cref="InputModule"/> at the start of each frame, and tracks which object has the keyboard focus.
/// </summary>
public static class EventSystem
{
    /// <summary>Pixels, on an unscaled canvas, that a pointer must move before a press becomes a drag.</summary>
    const float DragThreshold = 5;

    static readonly List<InputModule> modules = [];

    /// <summary>Sent with every change of the focus, which has no details.</summary>
    static readonly EventData focusEvent = new();

    /// <summary>The object that has the focus unless the player chooses another.</summary>
    static SceneObject? defaultSelection;

    public static InputModule? Module { get; private set; }

    /// <summary>Whether a click or key press is being handled right now.</summary>
    public static bool IsDispatching { get; private set; }

    /// <summary>The object that has the keyboard focus.</summary>
    public static SceneObject? Selected { get; private set; }

    /// <summary>Whether the player pressed anywhere in this frame, even if already released.</summary>
    public static bool WasPointerPressed
    {
        get
        {
            for (int i = 0; i < Input.PointerChanges.Count; i++)
            {
                if (Input.PointerChanges[i].IsPress)
                    return true;
            }

            return false;
        }
    }

    /// <summary>The focus at one moment. A screen saves it when it opens and restores it when it closes.</summary>
    /// <param name="Default">the default for the scene</param>
    /// <param name="Selected">the object that has the focus</param>
    public readonly record struct FocusState(SceneObject? Default, SceneObject? Selected);

    public static FocusState Focus => new(defaultSelection, Selected);

    /// <summary>Restores the focus that was saved before a screen opened.</summary>
    /// <param name="useDefault">
    /// whether the player has pressed elsewhere since, which cancels his earlier choice; the scene's default then gets the focus
    /// </param>
    public static void RestoreFocus(FocusState before, bool useDefault)
    {
        defaultSelection = before.Default;

        if (!useDefault && before.Selected.Exists())
            SetSelected(before.Selected);
        else
            SelectDefault();
    }

    /// <summary>
    /// Gives an object the focus and makes it the scene's default, which gets the focus back when the player presses elsewhere.
    /// </summary>
    public static void Select(SceneObject? it)
    {
        defaultSelection = it;
        SetSelected(it);
    }

    /// <summary>Gives an object the focus because the player chose it, until he presses elsewhere.</summary>
    public static void SelectTemporarily(SceneObject? it) => SetSelected(it);

    /// <summary>Returns the focus to the scene's default object. If there is none, no object has the focus.</summary>
    public static void SelectDefault() => SetSelected(defaultSelection.Exists() ? defaultSelection : null);

    static void SetSelected(SceneObject? it)
    {
        if (Selected == it)
            return;

        var before = Selected;
        Selected = it;
        before.Send(EventKinds.Deselect, focusEvent);
        it.Send(EventKinds.Select, focusEvent);
    }

    internal static void Add(InputModule module) => modules.Add(module);

    internal static void Remove(InputModule module)
    {
        modules.Remove(module);
        if (Module == module)
            SetModule(null);
    }

    internal static void Process()
    {
        Touches.Update();
        if (!Selected.Exists())
            Selected = null;

        ChooseModule();
        if (Module != null)
            Dispatch(() => Module.Process());
    }

    /// <summary>
    /// Runs code that handles a click or key press, with <see cref="IsDispatching"/> set. Exceptions are logged, not thrown.
    /// </summary>
    public static void Dispatch(Action events)
    {
        bool wasDispatching = IsDispatching;
        IsDispatching = true;
        Log.SafeInvoke(events);
        IsDispatching = wasDispatching;
    }

    static void ChooseModule()
    {
        var requesting = modules.Find(module => module.IsModuleSupported() && module.ShouldActivateModule());
        var chosen = requesting ?? Module ?? modules.Find(module => module.IsModuleSupported());
        if (chosen != Module)
            SetModule(chosen);
    }

    static void SetModule(InputModule? to)
    {
        Module?.DeactivateModule();
        Module = to;
        Module?.ActivateModule();
    }

    /// <summary>Returns the screen pixels per unit at the object; 1 if no canvas shows it.</summary>
    public static float GetPixelsPerUnit(SceneObject? it)
    {
        var canvas = it?.Canvas;
        // Only the outermost canvas has a scale.
        while (canvas?.Object.ParentOrNull?.Canvas is { } outer)
            canvas = outer;

        if (canvas == null)
            return 1;
        if (!canvas.IsWorldSpace)
            return canvas.ScaleFactor;

        return canvas.Camera?.Zoom ?? 1;
    }

    /// <summary>Whether the pointer has moved far enough since its press to start a drag.</summary>
    internal static bool IsDrag(PointerData pointer)
    {
        if (!pointer.UsesDragThreshold)
            return true;

        return Vector2.Distance(pointer.PressPosition, pointer.Position) >= GetDragThreshold(pointer);
    }

    /// <summary>Returns where on its latest way the pointer has moved far enough to start a drag.</summary>
    internal static Vector2 GetDragStart(PointerData pointer)
    {
        var wayStart = pointer.Position - pointer.Delta;
        float threshold = GetDragThreshold(pointer);
        if (!pointer.UsesDragThreshold || Vector2.Distance(pointer.PressPosition, wayStart) >= threshold)
            return wayStart;

        return pointer.PressPosition + Vector2.Normalize(pointer.Position - pointer.PressPosition) * threshold;
    }

    /// <summary>Returns the distance from its press, in pixels, at which a pointer starts a drag.</summary>
    static float GetDragThreshold(PointerData pointer) => DragThreshold * GetPixelsPerUnit(pointer.PressHit.Object);

    internal static void Reset()
    {
        Touches.Reset();
        modules.Clear();
        Module = null;
        Selected = null;
        defaultSelection = null;
    }
}
