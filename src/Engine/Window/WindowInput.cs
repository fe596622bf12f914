using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>
/// Copies the window library's input to <see cref="Input"/>. The library only remembers what happened between its last two polls, so this
/// runs after each of them.
/// </summary>
static class WindowInput
{
    static readonly List<Key> down = [];

    /// <summary>The keys that were released since the last poll.</summary>
    static readonly List<Key> released = [];

    static readonly List<MouseEvent> events = [];

    /// <summary>Whether the window had the focus at the last poll.</summary>
    static bool wasFocused;

    public static void Read()
    {
        var position = ToScreen(Raylib.GetMousePosition());
        // The polled state misses a quick tap. It is only used where MouseEvents can't listen.
        if (MouseEvents.IsListening)
            ReadMouseEvents();
        else
            ReadMouseState(position);

        if (!MouseEvents.IncludeWheel)
        {
            // A touchpad's sideways swipes move lists and the view along the road, but must not zoom the map.
            var wheel = Raylib.GetMouseWheelMoveV();
            Input.Scroll(wheel.Y, sideways: wheel.X);
        }

        if (position != Input.PointerPosition)
            Input.Move(position);

        Input.SecondFinger = Raylib.GetTouchPointCount() > 1 ? ToScreen(Raylib.GetTouchPosition(1)) : null;
        InputMethod.Set(on: Input.IsEditingText);
        ReadHeldKeys();
        ReadPressedKeys();
        ReadCharacters();
    }

    static void ReadMouseEvents()
    {
        MouseEvents.DrainTo(events);
        foreach (var mouseEvent in events)
            Report(mouseEvent);

        events.Clear();

        // When the player switches to another window, he releases the button there.
        bool isFocused = Raylib.IsWindowFocused();
        if (wasFocused && !isFocused && Input.IsPointerDown)
            Input.CancelPress();

        wasFocused = isFocused;
    }

    static void Report(MouseEvent mouseEvent)
    {
        if (mouseEvent.Kind == MouseEvent.EventType.Press)
            Input.Press(ToScreen(mouseEvent.Position));
        else if (mouseEvent.Kind == MouseEvent.EventType.Wheel)
            Input.Scroll(mouseEvent.WheelSteps);
        else if (Input.IsPointerDown)
            Input.Release(ToScreen(mouseEvent.Position));
    }

    static void ReadMouseState(Vector2 position)
    {
        if (Raylib.IsMouseButtonPressed(MouseButton.Left))
            Input.Press(position);
        if (Raylib.IsMouseButtonReleased(MouseButton.Left))
            ReportRelease(position);
    }

    /// <summary>Ends the press. The window library also reports a release when the player switches to another window.</summary>
    static void ReportRelease(Vector2 position)
    {
        if (Raylib.IsWindowFocused())
            Input.Release(position);
        else
            Input.CancelPress();
    }

    static void ReadHeldKeys()
    {
        released.Clear();
        for (int i = down.Count - 1; i >= 0; i--)
        {
            var key = (KeyboardKey)down[i];
            if (down[i] == Key.Backspace && Raylib.IsKeyPressedRepeat(key))
                Input.Type(Input.Backspace);

            if (Raylib.IsKeyDown(key))
                continue;

            Input.Release(down[i]);
            released.Add(down[i]);
            down.RemoveAt(i);
        }
    }

    static void ReadPressedKeys()
    {
        for (var key = (Key)Raylib.GetKeyPressed(); key != Key.None; key = (Key)Raylib.GetKeyPressed())
        {
            // These keys are never passed to the game.
            if (IsFullScreenKey(key))
            {
                Window.ToggleFullScreen();
                continue;
            }

            Input.Press(key);
            down.Add(key);

            if (key == Key.Backspace)
                Input.Type(Input.Backspace);
            else if (WasEitherDown(Key.LeftControl, Key.RightControl) && KeyboardLayout.IsLetterA(key))
                Input.Type(Input.SelectAll);
        }
    }

    static void ReadCharacters()
    {
        for (int code = Raylib.GetCharPressed(); code != 0; code = Raylib.GetCharPressed())
        {
            if (code <= char.MaxValue)
                Input.Type((char)code);
        }
    }

    static bool IsFullScreenKey(Key key) => key == Key.F11 || key is Key.Enter or Key.PadEnter && WasEitherDown(Key.LeftAlt, Key.RightAlt);

    /// <summary>
    /// Whether one of these keys was down since the last poll. In a slow frame, both keys of Alt+Enter may be released before the poll, and
    /// Enter alone would press a button of the game.
    /// </summary>
    static bool WasEitherDown(Key left, Key right) => down.Concat(released).Any(key => key == left || key == right);

    /// <summary>Converts a position in the window, from its upper left corner, to one in the picture.</summary>
    static Vector2 ToScreen(Vector2 windowPosition)
    {
        var pixel = windowPosition * Window.GetPixelsPerUnit();
        return new(pixel.X - Screen.Left, Screen.WindowHeight - pixel.Y - Screen.Bottom);
    }
}
