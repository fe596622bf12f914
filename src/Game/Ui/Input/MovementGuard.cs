namespace Skelmoor;

/// <summary>
/// Ignores clicks on an object and its children for half a second after they have moved by themselves, because those clicks were meant for
/// what was there before. Keys still work.
/// </summary>
public sealed class MovementGuard : Component
{
    /// <summary>The <see cref="Clock.PlayerTime"/> of the first press that counts.</summary>
    double clickStartTime;

    /// <summary>Called whenever something to click has moved or appeared.</summary>
    public void OnMoved() => clickStartTime = Clock.PlayerTime + CommonMenu.EarlyInputSeconds;

    /// <summary>Whether the object was already there when the player pressed.</summary>
    public static bool AcceptsClick(SceneObject? target, double pressedAt)
    {
        var guard = target?.GetInParents<MovementGuard>();
        return guard == null || pressedAt >= guard.clickStartTime;
    }
}
