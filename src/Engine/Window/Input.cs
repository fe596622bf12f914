namespace Skelmoor.Engine;

/// <summary>One time that the button or finger went down or up.</summary>
/// <param name="At">where the pointer was at that moment</param>
public readonly record struct PointerChange(bool IsPress, Vector2 At);

/// <summary>
/// What the player did since the last frame. The window notes it here, and so do tests; a click shorter than a frame leaves
/// both its press and its release. Places are pixels of the picture, counted from its lower left corner.
/// </summary>
public static class Input
{
    /// <summary>Stands among the typed letters for the backspace key.</summary>
    public const char TakeBack = '\b';

    /// <summary>Stands among the typed letters for Ctrl+A, which chooses the whole text.</summary>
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

    /// <summary>Presses and releases in their order.</summary>
    public static IReadOnlyList<PointerChange> Changes => changes;

    /// <summary>How many steps the wheel turned; positive is away from the player.</summary>
    public static float Wheel { get; private set; }

    /// <summary>Where the second finger is; null while fewer than two touch.</summary>
    public static Vector2? SecondFinger { get; set; }

    /// <summary>What was typed, in any language, with <see cref="TakeBack"/> and <see cref="ChooseAll"/> between the letters.</summary>
    public static IReadOnlyList<char> Letters => letters;

    /// <summary>Whether the player pressed the key that leaves what is open.</summary>
    public static bool IsBackPressed => IsPressed(Key.Escape);

    /// <summary>Gives the keyboard to a modal window: until it is freed, only <see cref="IsClaimedPress"/> tells of keys.</summary>
    /// <param name="withLetters">whether <see cref="Letters"/> goes on, for a field to type into</param>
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

    /// <summary>Forgets what counts for one frame only.</summary>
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
