using Skelmoor.Plugins;

namespace Skelmoor;

/// <summary>
/// Counts locks on the screen edges, where a phone's system would react to swipes. Desktops have no such gestures, so only the counts
/// matter.
/// </summary>
public sealed class GestureManager
{
    /// <summary>Bit masks of screen edges.</summary>
    public const int UpGesture = 1, DownLeftRightGestures = 14;

    readonly Dictionary<int, int> enabledCount = [];

    public static GestureManager Instance { get; } = new();

    /// <summary>Number of locks, by the edges that they lock.</summary>
    public IReadOnlyDictionary<int, int> EnabledCount => enabledCount;

    /// <summary>
    /// Locks the lower edge and both sides if the system has a gesture bar at the bottom, which would intercept fingers meant for cards.
    /// </summary>
    public void Init()
    {
        if (Game.Instance.IOSMyAppController.GetSafeAreaInset(IOSMyAppController.Edge.Bottom) > 0)
            Lock(DownLeftRightGestures);
    }

    public void Lock(int gesture) => enabledCount[gesture] = enabledCount.GetValueOrDefault(gesture) + 1;

    public void Unlock(int gesture) => enabledCount[gesture]--;
}

/// <summary>Locks screen edges while enabled.</summary>
public abstract class GesturesBlocker(int gesture) : Component
{
    protected override void OnEnable() => GestureManager.Instance.Lock(gesture);

    protected override void OnDisable() => GestureManager.Instance.Unlock(gesture);
}

/// <summary>Locks the upper edge.</summary>
public sealed class UpperGesturesBlocker() : GesturesBlocker(GestureManager.UpGesture);

/// <summary>Locks the lower edge and both sides.</summary>
public sealed class LowerGesturesBlocker() : GesturesBlocker(GestureManager.DownLeftRightGestures);
