namespace Skelmoor.Engine;

/// <summary>
/// Runs the scene's <see cref="InputModule"/> before the work of each frame, and remembers the one object that gets the keys.
/// </summary>
public static class EventSystem
{
    /// <summary>Fingers tremble: a drag begins and a click ends after this many pixels of a canvas that isn't enlarged.</summary>
    const float DragThreshold = 5;

    static readonly List<InputModule> modules = [];
    static readonly EventData selection = new();

    /// <summary>Whom the scene gave the keys.</summary>
    static SceneObject? usual;

    public static InputModule? Module { get; private set; }

    /// <summary>What happens now is the answer to a click or key.</summary>
    public static bool IsDelivering { get; private set; }

    /// <summary>Gets the keys.</summary>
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

    /// <summary>What a screen takes from those below it, and gives back as it goes.</summary>
    /// <param name="Usual">has the keys for the scene</param>
    /// <param name="Chosen">has them for now</param>
    public readonly record struct KeyHolders(SceneObject? Usual, SceneObject? Chosen);

    public static KeyHolders Holders => new(usual, Selected);

    /// <param name="isChoiceOver">the player has touched something since, so what he chose before counts no more</param>
    public static void GiveBack(KeyHolders before, bool isChoiceOver)
    {
        usual = before.Usual;
        if (!isChoiceOver && before.Chosen.Exists())
            GiveKeys(before.Chosen);
        else
            SelectUsual();
    }

    /// <summary>For the scene: it gets the keys until another is named, whatever the player touches in between.</summary>
    public static void Select(SceneObject? it)
    {
        usual = it;
        GiveKeys(it);
    }

    /// <summary>For a choice of the player's, which lasts until he touches something else.</summary>
    public static void SelectForNow(SceneObject? it) => GiveKeys(it);

    /// <summary>The player touched something else, so the keys go back to whom the scene gave them.</summary>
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
            Change(null);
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

    /// <summary>For code that brings a click or key later than it was made.</summary>
    public static void Deliver(Action events)
    {
        IsDelivering = true;
        Log.Guard(events);
        IsDelivering = false;
    }

    static void Choose()
    {
        var wanted = modules.Find(module => module.IsModuleSupported() && module.ShouldActivateModule())
            ?? Module ?? modules.Find(module => module.IsModuleSupported());
        if (wanted != Module)
            Change(wanted);
    }

    static void Change(InputModule? to)
    {
        Module?.DeactivateModule();
        Module = to;
        Module?.ActivateModule();
    }

    /// <summary>How many pixels of the screen a unit takes where the object lies.</summary>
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
        Selected = usual = null;
    }
}
