namespace Skelmoor;

/// <summary>
/// Lets keys do what a pointer can. The arrow keys go from button to button in a screen, or turn its pages where no button lies that way.
/// Until the next press of a pointer, what Enter would press is marked.
/// </summary>
public static class KeyWalk
{
    const float Rim = 5, LargestMark = 560;

    static SceneObject? mark;

    /// <summary>Whether the walk is among the buttons round the scene, and not in a screen.</summary>
    static bool isAmongHud;

    public static bool IsOn { get; private set; }

    static CommonMenu? Menu
    {
        get
        {
            var menus = MenuManager.Instance;
            return menus.Exists() ? menus.GetCurrentMenu(MenuManager.MenuPriority.High) ?? menus.CurrentMenu : null;
        }
    }

    /// <summary>Begins a walk among the buttons round the scene, whose own keys rest until it ends.</summary>
    public static void BeginAmongHud()
    {
        IsOn = true;
        isAmongHud = true;
        Select(Neighbours.Find(from: null, default));
    }

    public static void End()
    {
        if (Menu == null)
            EventSystem.SelectUsual();
        IsOn = false;
        isAmongHud = false;
    }

    /// <summary>Selects the next button in the direction of an arrow key, or turns a page.</summary>
    internal static void Go(MoveData data)
    {
        // Without a screen the arrows look along the road and over the map.
        if (Menu is { Locked: true } || Menu == null && !IsOn)
            return;
        if (IsOn && Neighbours.Find(EventSystem.Selected, data.Direction) is { } next)
        {
            Select(next);
            data.Use();
            return;
        }
        Menu?.Object.Send(EventKinds.Move, data);
        if (data.IsUsed || IsOn)
            return;
        IsOn = true;
        data.Use();
        // The first key press only shows the player what Enter would press.
        if (EventSystem.Selected?.Get<Selectable>() is not { IsReachable: true })
            Select(Neighbours.Find(from: null, data.Direction));
    }

    static void Select(Selectable? button)
    {
        if (button == null)
            return;
        if (!button.IsReachable)
            button.Object.GetInParents<ScrollRect>()?.Reveal(button.Object.Rect);
        EventSystem.SelectForNow(button.Object);
    }

    /// <summary>Marks what Enter would press. Called last in a frame, for others may select something else.</summary>
    internal static void Mark()
    {
        if (IsOn && (EventSystem.IsTouched || Menu == null && !isAmongHud))
            End();
        var marked = FindMarked();
        var markedBefore = mark.Exists() ? mark.Parent : null;
        if (marked == markedBefore)
            return;
        if (mark.Exists())
            mark.Destroy();
        mark = marked == null ? null : AddMark(marked);
    }

    static SceneObject? FindMarked()
    {
        if (!IsOn || EventSystem.Selected is not { ActiveInTree: true, RectOrNull: { } rect } selected)
            return null;
        return Math.Max(rect.Size.X, rect.Size.Y) <= LargestMark ? selected : null;
    }

    static SceneObject AddMark(SceneObject button)
    {
        var mark = button.AddStretched("key mark", new Padding(-Rim)).Object;
        mark.Add(new LayoutElement { IgnoresLayout = true });
        mark.Add(new Image { Sprite = Assets.GetSprite("ui/key-mark"), CatchesPointer = false });
        return mark;
    }
}
