using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>
/// Carries what the window noticed into <see cref="Input"/>. The window remembers only what happened between its last two polls,
/// so this runs after each of them.
/// </summary>
static class WindowInput
{
    static readonly List<Key> down = [];
    static readonly List<PointerEvent> events = [];

    public static void Gather()
    {
        var at = PlaceOf(Raylib.GetMousePosition());
        if (PointerEvents.AreHeard)
            GatherEvents(at);
        else
            GatherButton(at);
        if (at != Input.Pointer)
            Input.Move(at);
        Input.SecondFinger = Raylib.GetTouchPointCount() > 1 ? PlaceOf(Raylib.GetTouchPosition(1)) : null;
        GatherKeys();
    }

    static void GatherEvents(Vector2 pointer)
    {
        PointerEvents.TakeInto(events);
        foreach (var (kind, at) in events)
            Note(kind, PlaceOf(at));
        events.Clear();
        if (!PointerEvents.IsWheelHeard)
            Input.Turn(Raylib.GetMouseWheelMove());
        // The release gets lost when the window is minimised under a held button.
        if (Input.IsHeld && !Raylib.IsWindowFocused() && !Raylib.IsMouseButtonDown(MouseButton.Left))
            Input.Release(pointer);
    }

    static void Note(PointerEvent.Of kind, Vector2 at)
    {
        if (kind == PointerEvent.Of.Press)
            Input.Press(at);
        else if (kind == PointerEvent.Of.WheelUp)
            Input.Turn(1);
        else if (kind == PointerEvent.Of.WheelDown)
            Input.Turn(-1);
        else if (Input.IsHeld)
            Input.Release(at);
    }

    static void GatherButton(Vector2 at)
    {
        if (Raylib.IsMouseButtonPressed(MouseButton.Left))
            Input.Press(at);
        if (Raylib.IsMouseButtonReleased(MouseButton.Left))
            Input.Release(at);
        Input.Turn(Raylib.GetMouseWheelMove());
    }

    static void GatherKeys()
    {
        for (int i = down.Count - 1; i >= 0; i--)
        {
            var key = (KeyboardKey)down[i];
            if (down[i] == Key.Backspace && Raylib.IsKeyPressedRepeat(key))
                Input.Type(Input.TakeBack);
            if (Raylib.IsKeyDown(key))
                continue;
            Input.Release(down[i]);
            down.RemoveAt(i);
        }
        for (int key = Raylib.GetKeyPressed(); key != 0; key = Raylib.GetKeyPressed())
        {
            if (IsForWindow((Key)key))
            {
                Window.SwitchFullScreen();
                continue;
            }
            Input.Press((Key)key);
            down.Add((Key)key);
            if ((Key)key == Key.Backspace)
                Input.Type(Input.TakeBack);
            else if ((Key)key == Key.A && (down.Contains(Key.LeftControl) || down.Contains(Key.RightControl)))
                Input.Type(Input.ChooseAll);
        }
        for (int letter = Raylib.GetCharPressed(); letter != 0; letter = Raylib.GetCharPressed())
        {
            if (letter <= char.MaxValue)
                Input.Type((char)letter);
        }
    }

    /// <summary>F11 and Alt+Enter, whatever the game shows. It never hears of them.</summary>
    static bool IsForWindow(Key key) => key == Key.F11 || key == Key.Enter && (down.Contains(Key.LeftAlt) || down.Contains(Key.RightAlt));

    /// <summary>The window counts from its upper left corner.</summary>
    static Vector2 PlaceOf(Vector2 window) => new(window.X - Screen.Left, Screen.WindowHeight - window.Y - Screen.Bottom);
}
