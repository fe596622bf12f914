namespace Skelmoor.Workbench;

/// <summary>How the player finds and touches things: by their text or pictures, and only if a finger can reach them.</summary>
sealed partial class ScriptedPlayer
{
    const int DragFrames = 8, FramesToRest = 14, MostPulls = 20;

    /// <summary>The central share of the screen that is free of the map's buttons.</summary>
    const float ClearShare = 0.45f;

    static readonly string[] waysOut = ["ui/glyph-close", "ui/glyph-back"];

    static Vector2 ScreenMiddle => new(Screen.Width / 2f, Screen.Height / 2f);

    public void TapMiddle() => Finger.Tap(ScreenMiddle);

    /// <returns>false if no finger reaches it</returns>
    public bool Press(Selectable? button)
    {
        if (button == null)
            return false;
        if (!button.IsReachable)
            Reveal(button.Object);
        if (!button.IsReachable)
            return false;
        Note(Describe(button.Object));
        Finger.Tap(Finger.MiddleOf(button.Object));
        return true;
    }

    /// <summary>Returns a thing's text, or else the name of its picture.</summary>
    public static string Describe(SceneObject thing)
    {
        string words = string.Join(' ', thing.GetInChildren<TextV2>().Select(static it => it.Text).Where(static it => it != "").Take(4));
        if (words != "")
            return words;
        var pictures = thing.GetInChildren<Image>().Select(static it => it.Sprite?.Name);
        return pictures.LastOrDefault(static it => it != null) ?? thing.Name;
    }

    /// <summary>Presses the button that the enter key would press.</summary>
    public bool PressMain(CommonMenu screen) =>
        EventSystem.Selected is { } selected && screen.Object.IsAbove(selected) && Press(selected.Get<Button>());

    /// <param name="on">the button's parent; null for any button</param>
    public bool PressWords(string key, SceneObject? on = null)
    {
        string words = Texts.Capitals(key);
        return Press(FindButton(on, it => it.GetInChildren<TextV2>().Exists(text => text.Text == words)));
    }

    public bool PressPicture(string sprite, SceneObject? on = null) => Press(FindButton(on, it => Shows(it, sprite)));

    static bool Shows(SceneObject thing, string sprite) => thing.GetInChildren<Image>().Exists(image => image.Sprite?.Name == sprite);

    /// <summary>Finds a button on the screen; the innermost one if several are nested.</summary>
    static Selectable? FindButton(SceneObject? on, Func<SceneObject, bool> isWanted) =>
        Finger.FindButtons().LastOrDefault(it => (on == null || on.IsAbove(it.Object)) && isWanted(it.Object));

    /// <summary>Presses a green button with an affordable price.</summary>
    public bool PressPrice(SceneObject on) =>
        Press(FindButton(on, static it => it.Get<GreenButton>() is { CostNameplate.HasEnoughCurrency: true, IsGray: false }));

    /// <returns>false if something else must be done before the screen can be left</returns>
    bool Leave(CommonMenu screen) =>
        Press((screen as WindowMenu)?.ButtonClose)
        || Press(FindButton(screen.Object, static it => it.Get<BackButton>() != null))
        || Press(FindSign(screen))
        || TapBeside(screen);

    /// <summary>Finds the button with a cross or a back arrow.</summary>
    static Selectable? FindSign(CommonMenu screen)
    {
        var buttons = Finger.FindButtons().Where(it => screen.Object.IsAbove(it.Object) && waysOut.Any(sign => Shows(it.Object, sign)));
        // filled slots have such a sign, too, but also other pictures
        return buttons.MinBy(static it => it.Object.GetInChildren<Image>().Count);
    }

    /// <summary>Taps next to a window, which closes most of them.</summary>
    bool TapBeside(CommonMenu screen)
    {
        const float rim = 12;
        Vector2[] places =
        [
            new(rim, ScreenMiddle.Y),
            new(Screen.Width - rim, ScreenMiddle.Y),
            new(ScreenMiddle.X, rim),
            new(ScreenMiddle.X, Screen.Height - rim),
        ];
        foreach (var place in places)
        {
            if (PointerHit.At(place).Object.FindHandler<IPointerClickHandler>() is { } beside && screen.Object.IsAbove(beside))
            {
                Note("beside it");
                Finger.Tap(place);
                return true;
            }
        }
        return false;
    }

    /// <summary>Scrolls the list that contains this thing until it is in view, or the list ends.</summary>
    public void Reveal(SceneObject thing)
    {
        if (thing.Canvas?.Camera == null || thing.GetInParents<ScrollRect>() is not { } scroll)
            return;
        var view = Finger.MiddleOf(scroll.Viewport.Object);
        var at = Finger.MiddleOf(thing);
        Vector2? before = null;
        while (at != before && !IsInView(scroll, at))
        {
            before = at;
            Pull(view, view - at);
            at = Finger.MiddleOf(thing);
        }
    }

    /// <summary>Scrolls down a list that creates its entries only when they come into view.</summary>
    /// <returns>false at its end</returns>
    public bool ScrollOn(ScrollRect list)
    {
        var before = list.Content.AnchoredPosition;
        var view = Finger.MiddleOf(list.Viewport.Object);
        Pull(view, new Vector2(0, Screen.Height));
        return Vector2.Distance(list.Content.AnchoredPosition, before) > 1;
    }

    static bool IsInView(ScrollRect scroll, Vector2 at)
    {
        var camera = scroll.Viewport.Object.CanvasCamera;
        var from = camera.ToScreen(scroll.Viewport.ToWorld(Vector2.Zero));
        var to = camera.ToScreen(scroll.Viewport.ToWorld(Vector2.One));
        var rim = (to - from) * 0.1f;
        return Vector2.Clamp(at, from + rim, to - rim) == at;
    }

    /// <summary>Drags by this distance, or as far as one drag can go.</summary>
    void Pull(Vector2 from, Vector2 way)
    {
        var room = ScreenMiddle * ClearShare;
        Finger.Drag(from, from + Vector2.Clamp(way, -room, room), DragFrames, isFlung: false);
        Finger.Wait(FramesToRest);
    }

    /// <summary>Drags the map until the tile is clear of the buttons, and taps it.</summary>
    /// <returns>always true</returns>
    public bool TapTile(Cell cell)
    {
        for (int pulls = 0; pulls < MostPulls && !IsClear(Place()); pulls++)
            Pull(ScreenMiddle, ScreenMiddle - Place());
        Note($"tile {cell.Coord}");
        Finger.Tap(Place());
        // the tile jumps before its window opens
        Finger.Wait(FramesToRest);
        return true;

        Vector2 Place() => MapController.Instance.MainCamera.ToScreen(TileUtils.MiddleOf(cell.Coord));
    }

    static bool IsClear(Vector2 place)
    {
        var room = ScreenMiddle * ClearShare;
        return Vector2.Clamp(place, ScreenMiddle - room, ScreenMiddle + room) == place;
    }

    public void Drag(SceneObject thing, SceneObject to) => Finger.Drag(Finger.MiddleOf(thing), Finger.MiddleOf(to), DragFrames);

    /// <summary>Drags a thing to the bottom of the screen.</summary>
    public void DragDown(SceneObject thing)
    {
        var start = Finger.MiddleOf(thing);
        Finger.Drag(start, start with { Y = 0 }, DragFrames);
    }
}
