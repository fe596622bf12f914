using Skelmoor.Plugins;

namespace Skelmoor;

/// <summary>
/// Counts locks on the edges of the screen, where a telephone's system would take a swipe as meant for it. A desktop has no
/// such gestures, so the counts are all there is.
/// </summary>
public sealed class GestureManager
{
    public const int UpGesture = 1, DownLeftRightGestures = 14;

    readonly Dictionary<int, int> enabledCount = [];

    public static GestureManager Instance { get; } = new();

    /// <summary>How many locks there are, by the edges that they hold.</summary>
    public IReadOnlyDictionary<int, int> EnabledCount => enabledCount;

    /// <summary>Locks the lower edge and both sides if the system keeps a strip below: it would take fingers meant for cards.</summary>
    public void Init()
    {
        if (Game.Instance.IOSMyAppController.GetSafeAreaInset(IOSMyAppController.Edge.Bottom) > 0)
            Lock(DownLeftRightGestures);
    }

    public void Lock(int gesture) => enabledCount[gesture] = enabledCount.GetValueOrDefault(gesture) + 1;

    public void Unlock(int gesture) => enabledCount[gesture]--;
}

/// <summary>Holds edges of the screen while it is enabled.</summary>
public abstract class GesturesBlocker(int gesture) : Component
{
    protected override void OnEnable() => GestureManager.Instance.Lock(gesture);

    protected override void OnDisable() => GestureManager.Instance.Unlock(gesture);
}

/// <summary>Holds the upper edge.</summary>
public sealed class UpperGesturesBlocker() : GesturesBlocker(GestureManager.UpGesture);

/// <summary>Holds the lower edge and both sides.</summary>
public sealed class LowerGesturesBlocker() : GesturesBlocker(GestureManager.DownLeftRightGestures);
