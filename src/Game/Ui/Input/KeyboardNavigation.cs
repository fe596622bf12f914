namespace Skelmoor;

/// <summary>
/// Keyboard navigation. The arrow keys move from button to button in a screen. If there is no button in that direction, they turn the
/// screen's pages or scroll its lists. Until the next pointer press, the button that Enter would press is marked.
/// </summary>
public static class KeyboardNavigation
{
    /// <summary>Space between a button and its mark.</summary>
    const float Margin = 5;

    /// <summary>Larger elements, such as those that fill the screen, aren't marked.</summary>
    const float MaxMarkSize = 560;

    static SceneObject? mark;

    /// <summary>Whether the navigation is among the HUD buttons instead of in a screen.</summary>
    static bool isInHud;

    public static bool IsOn { get; private set; }

    /// <summary>The screen that receives the keys.</summary>
    internal static CommonMenu? Menu
    {
        get
        {
            var menus = MenuManager.Instance;
            if (!menus.Exists())
                return null;

            return menus.GetCurrentMenu(MenuManager.MenuPriority.High) ?? menus.CurrentMenu;
        }
    }

    /// <summary>Starts navigating the HUD buttons. The scene's own keys are disabled until this ends.</summary>
    /// <param name="start">null begins at the button nearest to the middle of the screen</param>
    public static void BeginInHud(Selectable? start = null)
    {
        IsOn = true;
        isInHud = true;
        Select(start ?? ButtonNavigation.Find(from: null, direction: default));
    }

    public static void End()
    {
        // A HUD button doesn't stay selected, or Enter would still press it.
        if (Menu == null)
            EventSystem.SelectDefault();

        IsOn = false;
        isInHud = false;
    }

    /// <summary>Selects the button again that the player had chosen before another screen covered it.</summary>
    internal static void ContinueFrom(EventSystem.FocusState focus)
    {
        bool hasPlayerChosen = focus.Selected != focus.Default;
        if (IsOn && hasPlayerChosen && focus.Selected is { ActiveInTree: true })
            EventSystem.SelectTemporarily(focus.Selected);
    }

    /// <summary>Selects the next button in the direction of an arrow key, turns a page, or scrolls a list.</summary>
    internal static void Move(MoveData data)
    {
        PressSeries.OnArrowPressed();
        if (Menu is { Locked: true })
            return;

        // Without a screen, the arrow keys scroll the road and the map.
        if (Menu == null && !IsOn)
            return;

        if (IsOn && ButtonNavigation.Find(EventSystem.Selected, data.Direction) is { } next)
        {
            Select(next);
            data.Use();
            return;
        }

        Menu?.Object.Send(EventKinds.Move, data);
        if (data.IsUsed)
            return;

        if (IsOn)
        {
            Scroll(data.Direction);
            return;
        }

        IsOn = true;
        data.Use();

        // The first key press starts at the button that Enter would press, and marks it if there is none in that direction.
        bool canEnterPressButton = EventSystem.Selected?.Get<Selectable>() is { IsClickable: true };
        Select(ButtonNavigation.Find(from: canEnterPressButton ? EventSystem.Selected : null, data.Direction));
    }

    /// <summary>Scrolls the screen's lists by half a page. Some have no buttons, and some create theirs when they come into view.</summary>
    static void Scroll(Vector2 direction)
    {
        foreach (var list in Menu?.Object.GetInChildren<ScrollRect>() ?? [])
        {
            var distance = -direction * list.Viewport.Size / 2;
            list.ScrollBy(distance + list.CalculateOffset(distance));
        }
    }

    /// <summary>Selects the button of something that the screen shows the player, if he uses keys.</summary>
    public static void GoTo(SceneObject container)
    {
        if (IsOn)
            Select(container.GetInChildren<GreenButton>().Find(it => it.IsActiveInScene));
    }

    static void Select(Selectable? button)
    {
        if (button == null)
            return;

        // The button may be partly or completely scrolled out of view.
        button.Object.GetInParents<ScrollRect>()?.ScrollTo(button.Object.Rect, Margin);

        EventSystem.SelectTemporarily(button.Object);
    }

    /// <summary>Keeps the screen's main button selected, which may change, unless the player has chosen another button.</summary>
    internal static void UpdateMainButton()
    {
        if (Menu is not { } menu || Overlay.IsOpen)
            return;

        var (previousButton, selected) = EventSystem.Focus;
        var chosenButton = selected == previousButton ? null : selected;
        if (chosenButton is { ActiveInTree: true })
            return;

        // A choice ends when its button disappears. But if an animation hides all buttons, the chosen one returns.
        var button = menu.MainButton;
        if (chosenButton != null && button == null)
            return;

        if (button != selected)
            EventSystem.Select(button);
    }

    /// <summary>Marks the button that Enter would press. Called last in a frame, because other code may change the selection.</summary>
    internal static void UpdateMark()
    {
        // Some buttons beside the map disappear once they have been used.
        bool hasNoButton = Menu == null && (!isInHud || EventSystem.Selected is not { ActiveInTree: true });
        if (IsOn && (EventSystem.WasPointerPressed || hasNoButton))
            End();

        var buttonToMark = FindButtonToMark();
        var markedButton = mark.Exists() ? mark.Parent : null;
        if (buttonToMark == markedButton)
            return;

        if (mark.Exists())
            mark.Destroy();

        mark = buttonToMark == null ? null : AddMark(buttonToMark);
    }

    static SceneObject? FindButtonToMark()
    {
        if (!IsOn || EventSystem.Selected is not { ActiveInTree: true } selected || selected.RectOrNull is not { } rect)
            return null;

        bool isTooLarge = Math.Max(rect.Size.X, rect.Size.Y) > MaxMarkSize;
        return isTooLarge ? null : selected;
    }

    static SceneObject AddMark(SceneObject button)
    {
        var newMark = button.AddStretched("key mark", new Padding(-GetMargin(button))).Object;
        newMark.Add(new LayoutElement { IgnoresLayout = true });
        newMark.Add(new Image { Sprite = Assets.GetSprite("ui/key-mark"), IsRaycastTarget = false });
        return newMark;
    }

    /// <summary>Returns the space for a button's mark: less than usual near the edge of a list, which would cut it off.</summary>
    static float GetMargin(SceneObject button)
    {
        if (button.GetInParents<ClipRect>()?.Object is not { } list || !Matrix3x2.Invert(list.World, out var toList))
            return Margin;

        var view = list.Rect.Bounds;
        var area = button.Rect.Bounds.Transform(button.World * toList);
        float spaceX = Math.Min(area.Left - view.Left, view.Right - area.Right);
        float spaceY = Math.Min(area.Bottom - view.Bottom, view.Top - area.Top);
        return Math.Clamp(Math.Min(spaceX, spaceY), 0, Margin);
    }
}
