namespace Skelmoor.Engine;

/// <summary>A press or release of the button or finger.</summary>
/// <param name="At">position of the pointer at that moment</param>
public readonly record struct PointerChange(bool IsPress, Vector2 At);

/// <summary>
/// The player's input since the last frame, recorded by the window or by tests. A click shorter than a frame includes both its press and
/// its release. Positions are in screen pixels from the lower left corner.
/// </summary>
public static class Input
{
    /// <summary>Represents the backspace key in <see cref="Letters"/>.</summary>
    public const char TakeBack = '\b';

    /// <summary>Represents Ctrl+A, which selects the whole text, in <see cref="Letters"/>.</summary>
    public const char ChooseAll = '\u0001';

    static readonly List<PointerChange> changes = [];
    static readonly List<char> letters = [];
    static readonly HashSet<Key> held = [];
    static readonly HashSet<Key> pressed = [];
    static readonly HashSet<Key> pressedWhileClaimed = [];
    static bool areKeysClaimed;
    static bool areLettersWanted;

    public static Vector2 Pointer { get; private set; }

    /// <summary>Whether the button or first finger is down now.</summary>
    public static bool IsHeld { get; private set; }

    /// <summary>Presses and releases in order.</summary>
    public static IReadOnlyList<PointerChange> Changes => changes;

    /// <summary>Wheel steps in this frame; positive is away from the player.</summary>
    public static float Wheel { get; private set; }

    /// <summary>Position of the second finger; null if fewer than two touch the screen.</summary>
    public static Vector2? SecondFinger { get; set; }

    /// <summary>The typed characters, in any language, including <see cref="TakeBack"/> and <see cref="ChooseAll"/>.</summary>
    public static IReadOnlyList<char> Letters => letters;

    /// <summary>Whether the player pressed the key that closes the current screen.</summary>
    public static bool IsBackPressed => IsPressed(Key.Escape);

    /// <summary>Reserves the keyboard for a modal window. Until it is freed, only <see cref="IsClaimedPress"/> reports keys.</summary>
    /// <param name="withLetters">whether <see cref="Letters"/> still works, for a text field</param>
    public static void ClaimKeys(bool withLetters = false)
    {
        areKeysClaimed = true;
        areLettersWanted = withLetters;
        pressed.Clear();
        pressedWhileClaimed.Clear();
        held.Clear();
        letters.Clear();
    }

    public static void FreeKeys() => areKeysClaimed = false;

    public static bool IsClaimedPress(Key key) => pressedWhileClaimed.Contains(key);

    /// <summary>Whether the key went down since the last frame.</summary>
    public static bool IsPressed(Key key) => pressed.Contains(key);

    public static bool IsDown(Key key) => held.Contains(key);

    public static void Move(Vector2 to) => Pointer = to;

    public static void Press(Vector2 at) => Change(true, at);

    public static void Release(Vector2 at) => Change(false, at);

    static void Change(bool isPress, Vector2 at)
    {
        Pointer = at;
        IsHeld = isPress;
        changes.Add(new PointerChange(isPress, at));
    }

    public static void Turn(float wheel) => Wheel += wheel;

    public static void Press(Key key)
    {
        if (areKeysClaimed)
        {
            pressedWhileClaimed.Add(key);
            return;
        }
        pressed.Add(key);
        held.Add(key);
    }

    public static void Release(Key key) => held.Remove(key);

    public static void Type(char letter)
    {
        if (!areKeysClaimed || areLettersWanted)
            letters.Add(letter);
    }

    /// <summary>Clears the input that only applies to one frame.</summary>
    internal static void EndFrame()
    {
        changes.Clear();
        letters.Clear();
        pressed.Clear();
        pressedWhileClaimed.Clear();
        Wheel = 0;
    }

    internal static void Reset()
    {
        EndFrame();
        held.Clear();
        IsHeld = false;
        areKeysClaimed = false;
        SecondFinger = null;
        Pointer = default;
    }
}
