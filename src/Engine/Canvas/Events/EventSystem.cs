namespace Skelmoor.Engine;

/// <summary>Runs the scene's <see cref="InputModule"/> before the work of each frame, and remembers which object gets the keys.</summary>
public static class EventSystem
{
    /// <summary>After this many pixels, on a canvas that isn't enlarged, a press is a drag, not a click: fingers tremble.</summary>
    const float DragThreshold = 5;

    static readonly List<InputModule> modules = [];
    static readonly EventData selection = new();

    /// <summary>The object that gets the keys while the player has chosen no other.</summary>
    static SceneObject? usual;

    public static InputModule? Module { get; private set; }

    /// <summary>Whether a click or key is being answered right now.</summary>
    public static bool IsDelivering { get; private set; }

    /// <summary>The object that gets the keys now.</summary>
    public static SceneObject? Selected { get; private set; }

    /// <summary>Whether the player pressed anywhere in this frame, even if the press has ended already.</summary>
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

    /// <summary>Who has the keys. A screen notes this as it opens, and gives the keys back as it closes.</summary>
    /// <param name="Usual">has them for the scene</param>
    /// <param name="Chosen">gets them now</param>
    public readonly record struct KeyHolders(SceneObject? Usual, SceneObject? Chosen);

    public static KeyHolders Holders => new(usual, Selected);

    /// <summary>Gives the keys back to those who had them before a screen opened.</summary>
    /// <param name="isChoiceOver">whether the player has touched something since, so that what he chose before counts no more</param>
    public static void GiveBack(KeyHolders before, bool isChoiceOver)
    {
        usual = before.Usual;
        if (!isChoiceOver && before.Chosen.Exists())
            GiveKeys(before.Chosen);
        else
            SelectUsual();
    }

    /// <summary>Gives an object the keys for the scene. When the player touches something else they come back to it.</summary>
    public static void Select(SceneObject? it)
    {
        usual = it;
        GiveKeys(it);
    }

    /// <summary>Gives an object the keys because the player chose it, until he touches something else.</summary>
    public static void SelectForNow(SceneObject? it) => GiveKeys(it);

    /// <summary>Ends the player's own choice: the keys go back to the object that has them for the scene.</summary>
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

    /// <summary>Runs code that answers a click or key, with <see cref="IsDelivering"/> on. Errors are logged, not thrown.</summary>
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

    /// <summary>Returns how many pixels of the screen a unit takes where the object lies; 1 if no canvas shows it.</summary>
    public static float ScaleOf(SceneObject? it)
    {
        var canvas = it?.Canvas;
        while (canvas?.Object.ParentOrNull?.Canvas is { } outer)
            canvas = outer;
        if (canvas == null)
            return 1;
        return canvas.IsInWorld ? canvas.Camera?.Zoom ?? 1 : canvas.ScaleFactor;
    }

    /// <summary>Whether a pointer went far enough from its press to mean a drag.</summary>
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
