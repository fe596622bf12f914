namespace Skelmoor.Engine;

/// <summary>The button or finger went down or up.</summary>
/// <param name="At">where the pointer was at that moment</param>
public readonly record struct PointerChange(bool IsPress, Vector2 At);

/// <summary>
/// What the player did since the last frame. The window notes it here, and so do tests; a click shorter than a frame leaves
/// both its press and its release. Places are pixels of the picture, counted from its lower left corner.
/// </summary>
public static class Input
{
    /// <summary>Stands among the typed letters where one was taken back.</summary>
    public const char TakeBack = '\b';

    /// <summary>The same where all that was typed is chosen: Ctrl+A.</summary>
    public const char ChooseAll = '\u0001';

    static readonly List<PointerChange> changes = [];
    static readonly List<char> letters = [];
    static readonly HashSet<Key> held = [];
    static readonly HashSet<Key> pressed = [];
    static readonly HashSet<Key> pressedWhileClaimed = [];
    static bool areKeysClaimed;
    static bool areLettersWanted;

    public static Vector2 Pointer { get; private set; }

    /// <summary>The button or first finger is down now.</summary>
    public static bool IsHeld { get; private set; }

    /// <summary>Presses and releases in their order.</summary>
    public static IReadOnlyList<PointerChange> Changes => changes;

    /// <summary>Steps of the wheel; positive is away from the player.</summary>
    public static float Wheel { get; private set; }

    /// <summary>The place of the second finger; none while fewer than two touch.</summary>
    public static Vector2? SecondFinger { get; set; }

    /// <summary>Letters typed, in any language, with <see cref="TakeBack"/> for a correction.</summary>
    public static IReadOnlyList<char> Letters => letters;

    /// <summary>The player wants to leave what is open.</summary>
    public static bool IsBackPressed => IsPressed(Key.Escape);

    /// <summary>A modal window has the keyboard: only <see cref="IsClaimedPress"/> still tells of keys.</summary>
    /// <param name="withLetters">it is a field to type into, so <see cref="Letters"/> goes on</param>
    public static void ClaimKeys(bool withLetters = false)
    {
        (areKeysClaimed, areLettersWanted) = (true, withLetters);
        pressed.Clear();
        pressedWhileClaimed.Clear();
        held.Clear();
        letters.Clear();
    }

    public static void FreeKeys() => areKeysClaimed = false;

    public static bool IsClaimedPress(Key key) => pressedWhileClaimed.Contains(key);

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
        IsHeld = areKeysClaimed = false;
        SecondFinger = null;
        Pointer = default;
    }
}
