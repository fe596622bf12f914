using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>
/// Copies the window library's input to <see cref="Input"/>. The library only remembers what happened between its last two polls, so this
/// runs after each of them.
/// </summary>
static class WindowInput
{
    static readonly List<Key> down = [];
    static readonly List<MouseEvent> events = [];

    public static void Gather()
    {
        var at = PlaceOf(Raylib.GetMousePosition());
        if (MouseEvents.AreHeard)
            GatherMouseEvents(at);
        else
            GatherMouseState(at);
        if (at != Input.Pointer)
            Input.Move(at);
        Input.SecondFinger = Raylib.GetTouchPointCount() > 1 ? PlaceOf(Raylib.GetTouchPosition(1)) : null;
        GatherHeldKeys();
        GatherPressedKeys();
        GatherLetters();
    }

    static void GatherMouseEvents(Vector2 pointer)
    {
        MouseEvents.TakeInto(events);
        foreach (var (kind, at) in events)
            Note(kind, PlaceOf(at));
        events.Clear();
        if (!MouseEvents.IsWheelHeard)
            Input.Turn(Raylib.GetMouseWheelMove());
        // The release is lost if the window is minimised while the button is held.
        if (Input.IsHeld && !Raylib.IsWindowFocused() && !Raylib.IsMouseButtonDown(MouseButton.Left))
            Input.Release(pointer);
    }

    static void Note(MouseEvent.Of kind, Vector2 at)
    {
        if (kind == MouseEvent.Of.Press)
            Input.Press(at);
        else if (kind == MouseEvent.Of.WheelUp)
            Input.Turn(1);
        else if (kind == MouseEvent.Of.WheelDown)
            Input.Turn(-1);
        else if (Input.IsHeld)
            Input.Release(at);
    }

    static void GatherMouseState(Vector2 at)
    {
        if (Raylib.IsMouseButtonPressed(MouseButton.Left))
            Input.Press(at);
        if (Raylib.IsMouseButtonReleased(MouseButton.Left))
            Input.Release(at);
        Input.Turn(Raylib.GetMouseWheelMove());
    }

    static void GatherHeldKeys()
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
    }

    static void GatherPressedKeys()
    {
        while ((Key)Raylib.GetKeyPressed() is not Key.None and var key)
        {
            // These keys are never passed to the game.
            if (SwitchesFullScreen(key))
            {
                Window.SwitchFullScreen();
                continue;
            }
            Input.Press(key);
            down.Add(key);
            if (key == Key.Backspace)
                Input.Type(Input.TakeBack);
            else if (key == Key.A && IsEitherDown(Key.LeftControl, Key.RightControl))
                Input.Type(Input.ChooseAll);
        }
    }

    static void GatherLetters()
    {
        for (int letter = Raylib.GetCharPressed(); letter != 0; letter = Raylib.GetCharPressed())
        {
            if (letter <= char.MaxValue)
                Input.Type((char)letter);
        }
    }

    static bool SwitchesFullScreen(Key key) => key == Key.F11 || key == Key.Enter && IsEitherDown(Key.LeftAlt, Key.RightAlt);

    static bool IsEitherDown(Key left, Key right) => down.Contains(left) || down.Contains(right);

    /// <summary>Converts a position in the window, from its upper left corner, to one in the picture.</summary>
    static Vector2 PlaceOf(Vector2 window) => new(window.X - Screen.Left, Screen.WindowHeight - window.Y - Screen.Bottom);
}
