namespace Skelmoor.Workbench;

/// <summary>How the player finds and presses elements: by their text or pictures, and only if they can be clicked.</summary>
sealed partial class ScriptedPlayer
{
    /// <summary>Frames of a drag, and until a list or the map has stopped afterwards.</summary>
    const int DragFrames = 8, SettleFrames = 14;

    /// <summary>The most drags of the map towards a tile, or of a list towards an element.</summary>
    const int MaxDrags = 20;

    /// <summary>The central share of the screen that is free of the map's buttons.</summary>
    const float ClearShare = 0.45f;

    static readonly string[] closeSprites = ["ui/glyph-close", "ui/glyph-back"];

    static Vector2 ScreenCenter => new(Screen.Width / 2f, Screen.Height / 2f);

    public void TapCenter() => Finger.Tap(ScreenCenter);

    /// <returns>false if there is no button, or it can't be clicked</returns>
    public bool Press(Selectable? button)
    {
        if (button == null)
            return false;

        if (!button.IsClickable)
            ScrollIntoView(button.Object);

        if (!button.IsClickable)
            return false;

        LogAction(Describe(button.Object));
        Finger.Tap(Finger.GetCenter(button.Object));
        return true;
    }

    /// <summary>Returns an element's text, or else the name of its picture.</summary>
    public static string Describe(SceneObject item)
    {
        string text = string.Join(' ', item.GetInChildren<TextV2>().Select(it => it.Text).Where(it => it != "").Take(4));
        if (text != "")
            return text;

        var pictures = item.GetInChildren<Image>().Select(it => it.Sprite?.Name);
        return pictures.LastOrDefault(it => it != null) ?? item.Name;
    }

    /// <summary>Presses the button that the enter key would press.</summary>
    public bool PressMain(CommonMenu screen) =>
        EventSystem.Selected is { } selected && screen.Object.Contains(selected) && Press(selected.Get<Button>());

    /// <param name="on">the button's parent; null for any button</param>
    public bool PressText(string key, SceneObject? on = null)
    {
        string label = Texts.GetUpper(key);
        return Press(FindButton(on, it => it.GetInChildren<TextV2>().Exists(text => text.Text == label)));
    }

    public bool PressImage(string sprite) => Press(FindButton(on: null, it => HasSprite(it, sprite)));

    static bool HasSprite(SceneObject item, string sprite) => item.GetInChildren<Image>().Exists(image => image.Sprite?.Name == sprite);

    /// <summary>Finds a button on the screen; the innermost one if several are nested.</summary>
    static Selectable? FindButton(SceneObject? on, Func<SceneObject, bool> isWanted) =>
        Finger.FindButtons().LastOrDefault(it => (on == null || on.Contains(it.Object)) && isWanted(it.Object));

    /// <summary>Presses a green button with an affordable price.</summary>
    public bool PressPrice(SceneObject on) =>
        Press(FindButton(on, it => it.Get<GreenButton>() is { CostNameplate.HasEnoughCurrency: true, IsGray: false }));

    /// <returns>false if something else must be done before the screen can be left</returns>
    public bool Leave(CommonMenu screen) =>
        Press((screen as WindowMenu)?.ButtonClose)
        || Press(FindButton(screen.Object, it => it.Get<BackButton>() != null))
        || Press(FindCloseButton(screen))
        || TapOutside(screen);

    /// <summary>Finds the button with a cross or a back arrow.</summary>
    static Selectable? FindCloseButton(CommonMenu screen)
    {
        var buttons = Finger.FindButtons().Where(it => screen.Object.Contains(it.Object));
        var withCloseSprite = buttons.Where(it => closeSprites.Any(sprite => HasSprite(it.Object, sprite)));
        // filled slots have such a sprite, too, but also other pictures
        return withCloseSprite.MinBy(it => it.Object.GetInChildren<Image>().Count);
    }

    /// <summary>Taps next to a window, which closes most of them.</summary>
    bool TapOutside(CommonMenu screen)
    {
        const float rim = 12;
        Vector2[] positions =
        [
            new(rim, ScreenCenter.Y),
            new(Screen.Width - rim, ScreenCenter.Y),
            new(ScreenCenter.X, rim),
            new(ScreenCenter.X, Screen.Height - rim),
        ];

        foreach (var position in positions)
        {
            var clickTarget = PointerHit.At(position).Object.FindHandler<IPointerClickHandler>();
            if (clickTarget != null && screen.Object.Contains(clickTarget))
            {
                LogAction("beside it");
                Finger.Tap(position);
                return true;
            }
        }

        return false;
    }

    /// <summary>Scrolls the list that contains this element until it is in view, or the list ends.</summary>
    public void ScrollIntoView(SceneObject item)
    {
        if (item.Canvas?.Camera == null || item.GetInParents<ScrollRect>() is not { } scroll)
            return;

        var view = Finger.GetCenter(scroll.Viewport.Object);
        var position = Finger.GetCenter(item);
        Vector2? before = null;
        for (int drags = 0; drags < MaxDrags && position != before && !IsInView(scroll, position); drags++)
        {
            before = position;
            DragBy(view, view - position);
            position = Finger.GetCenter(item);
        }
    }

    /// <summary>Scrolls down a list that creates its entries only when they come into view.</summary>
    /// <returns>false at its end</returns>
    public bool ScrollDown(ScrollRect list)
    {
        var before = list.Content.AnchoredPosition;
        var view = Finger.GetCenter(list.Viewport.Object);
        DragBy(view, new Vector2(0, Screen.Height));
        return Vector2.Distance(list.Content.AnchoredPosition, before) > 1;
    }

    static bool IsInView(ScrollRect scroll, Vector2 position)
    {
        var camera = scroll.Viewport.Object.CanvasCamera;
        var from = camera.ToScreen(scroll.Viewport.ToWorld(Vector2.Zero));
        var to = camera.ToScreen(scroll.Viewport.ToWorld(Vector2.One));
        var rim = (to - from) * 0.1f;
        return Vector2.Clamp(position, from + rim, to - rim) == position;
    }

    /// <summary>Drags by this distance, or as far as one drag can go.</summary>
    void DragBy(Vector2 from, Vector2 distance)
    {
        var room = ScreenCenter * ClearShare;
        Finger.Drag(from, from + Vector2.Clamp(distance, -room, room), DragFrames, isFlung: false);
        Finger.Wait(SettleFrames);
    }

    /// <summary>Drags the map until the tile is clear of the buttons, and taps it.</summary>
    /// <returns>always true</returns>
    public bool TapTile(Cell cell)
    {
        for (int drags = 0; drags < MaxDrags && !IsClear(GetPosition()); drags++)
            DragBy(ScreenCenter, ScreenCenter - GetPosition());

        LogAction($"tile {cell.Coord}");
        Finger.Tap(GetPosition());
        // the tile jumps before its window opens
        Finger.Wait(SettleFrames);
        return true;

        Vector2 GetPosition() => MapController.Instance.MainCamera.ToScreen(TileUtils.GetCenter(cell.Coord));
    }

    static bool IsClear(Vector2 position)
    {
        var room = ScreenCenter * ClearShare;
        return Vector2.Clamp(position, ScreenCenter - room, ScreenCenter + room) == position;
    }

    public void Drag(SceneObject item, SceneObject to) => Finger.Drag(Finger.GetCenter(item), Finger.GetCenter(to), DragFrames);

    /// <summary>Drags an element to the bottom of the screen.</summary>
    public void DragDown(SceneObject item)
    {
        var start = Finger.GetCenter(item);
        Finger.Drag(start, start with { Y = 0 }, DragFrames);
    }
}
