namespace Skelmoor.Engine;

public enum TouchPhase { Began, Moved, Ended }

/// <summary>A finger on the screen.</summary>
/// <param name="Finger">its number, constant while it is down</param>
public readonly record struct Touch(int Finger, Vector2 Position, TouchPhase Phase);

/// <summary>
/// The fingers on the screen, if there are two. The system reports a single finger as the mouse. When a second one lands, both become
/// touches until both are lifted.
/// </summary>
public static class Touches
{
    static readonly List<Touch> all = [];

    /// <summary>Where each finger was in the last update; null if it wasn't a touch.</summary>
    static readonly Vector2?[] positions = new Vector2?[2];

    public static IReadOnlyList<Touch> All => all;

    internal static void Update()
    {
        all.Clear();
        bool hadTouches = positions[0] != null || positions[1] != null;
        if (!hadTouches && Input.SecondFinger == null)
            return;

        UpdateFinger(0, Input.IsPointerDown ? Input.PointerPosition : null);
        UpdateFinger(1, Input.SecondFinger);
    }

    static void UpdateFinger(int finger, Vector2? now)
    {
        var before = positions[finger];
        positions[finger] = now;

        if (now is { } position)
            all.Add(new Touch(finger, position, before == null ? TouchPhase.Began : TouchPhase.Moved));
        else if (before is { } last)
            all.Add(new Touch(finger, last, TouchPhase.Ended));
    }

    internal static void Reset()
    {
        all.Clear();
        Array.Clear(positions);
    }
}
