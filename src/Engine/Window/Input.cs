namespace Skelmoor.Engine;

/// <summary>A press or release of the button or finger.</summary>
/// <param name="Position">position of the pointer at that moment</param>
public readonly record struct PointerChange(bool IsPress, Vector2 Position)
{
    /// <summary>
    /// Whether this release only ends the press because another window or screen has come to the front. It is no click, and drops nothing.
    /// </summary>
    public bool IsCancelled { get; init; }
}

/// <summary>
/// The player's input since the last frame, recorded by the window or by tests. A click shorter than a frame includes both its press and
/// its release. Positions are in screen pixels from the lower left corner.
/// </summary>
public static class Input
{
    /// <summary>Represents the backspace key in <see cref="Characters"/>.</summary>
    public const char Backspace = '\b';

    /// <summary>Represents Ctrl+A, which selects the whole text, in <see cref="Characters"/>.</summary>
    public const char SelectAll = '\u0001';

    static readonly List<PointerChange> changes = [];
    static readonly List<char> characters = [];
    static readonly HashSet<Key> held = [];
    static readonly HashSet<Key> pressed = [];
    static readonly HashSet<Key> capturedPresses = [];
    static bool areKeysCaptured;
    static bool isTypingAllowed;

    public static Vector2 PointerPosition { get; private set; }

    /// <summary>Whether the button or first finger is down now.</summary>
    public static bool IsPointerDown { get; private set; }

    /// <summary>Presses and releases in order.</summary>
    public static IReadOnlyList<PointerChange> PointerChanges => changes;

    /// <summary>Whether a press was cancelled in this frame.</summary>
    public static bool IsPressCancelled => changes.Exists(it => it.IsCancelled);

    /// <summary>Wheel steps in this frame; positive is away from the player.</summary>
    public static float Wheel { get; private set; }

    /// <summary>Steps to the side in this frame, which only a Mac's touchpad reports; positive is to the right.</summary>
    public static float SidewaysWheel { get; private set; }

    /// <summary>Position of the second finger; null if fewer than two touch the screen.</summary>
    public static Vector2? SecondFinger { get; set; }

    /// <summary>The typed characters, in any language, including <see cref="Backspace"/> and <see cref="SelectAll"/>.</summary>
    public static IReadOnlyList<char> Characters => characters;

    /// <summary>Whether a text field has reserved the keyboard.</summary>
    internal static bool IsEditingText => areKeysCaptured && isTypingAllowed;

    /// <summary>Whether the player pressed the key that closes the current screen.</summary>
    public static bool IsBackPressed => IsPressed(Key.Escape);

    /// <summary>
    /// Reserves the keyboard for a modal window. Until <see cref="StopCapturingKeys"/>, only <see cref="IsCapturedPress"/> reports keys.
    /// </summary>
    /// <param name="allowTyping">whether <see cref="Characters"/> still works, for a text field</param>
    public static void CaptureKeys(bool allowTyping = false)
    {
        areKeysCaptured = true;
        isTypingAllowed = allowTyping;
        pressed.Clear();
        capturedPresses.Clear();
        held.Clear();
        characters.Clear();
    }

    public static void StopCapturingKeys() => areKeysCaptured = false;

    public static bool IsCapturedPress(Key key) => capturedPresses.Contains(key);

    /// <summary>Whether the key went down since the last frame.</summary>
    public static bool IsPressed(Key key) => pressed.Contains(key);

    /// <summary>Whether the key is down, or was pressed and released since the last frame.</summary>
    public static bool IsDown(Key key) => held.Contains(key) || pressed.Contains(key);

    /// <summary>Returns -1 or 1 if only this one of two opposite keys is down; otherwise 0.</summary>
    public static int GetAxis(Key negative, Key positive) => (IsDown(positive) ? 1 : 0) - (IsDown(negative) ? 1 : 0);

    public static void Move(Vector2 to) => PointerPosition = to;

    public static void Press(Vector2 position) => Add(new PointerChange(IsPress: true, position));

    public static void Release(Vector2 position) => Add(new PointerChange(IsPress: false, position));

    /// <summary>Ends a press without a click, because another window or screen has come to the front.</summary>
    public static void CancelPress() => Add(new PointerChange(IsPress: false, PointerPosition) { IsCancelled = true });

    static void Add(PointerChange change)
    {
        PointerPosition = change.Position;
        IsPointerDown = change.IsPress;
        changes.Add(change);
    }

    public static void Scroll(float wheel, float sideways = 0)
    {
        Wheel += wheel;
        SidewaysWheel += sideways;
    }

    public static void Press(Key key)
    {
        if (areKeysCaptured)
        {
            capturedPresses.Add(key);
            return;
        }

        pressed.Add(key);
        held.Add(key);
    }

    public static void Release(Key key) => held.Remove(key);

    public static void Type(char character)
    {
        if (!areKeysCaptured || isTypingAllowed)
            characters.Add(character);
    }

    /// <summary>Clears the input that only applies to one frame.</summary>
    internal static void EndFrame()
    {
        changes.Clear();
        characters.Clear();
        pressed.Clear();
        capturedPresses.Clear();
        Wheel = 0;
        SidewaysWheel = 0;
    }

    internal static void Reset()
    {
        EndFrame();
        held.Clear();
        IsPointerDown = false;
        areKeysCaptured = false;
        SecondFinger = null;
        PointerPosition = default;
    }
}
