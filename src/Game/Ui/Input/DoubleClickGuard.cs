namespace Skelmoor;

/// <summary>
/// Detects the second press of an accidental double click, so that it doesn't press anything that the player hasn't seen yet. Of two quick
/// presses at the same position, the second is ignored if either is on a price, if something else is there now, or if the first has called
/// <see cref="IgnoreSecondPress"/>.
/// </summary>
public static class DoubleClickGuard
{
    /// <summary>Maximum time between the two presses. A player who buys several levels on purpose clicks more slowly.</summary>
    const double Seconds = 0.3;

    /// <summary>Maximum distance between the two presses, as a share of the screen's height.</summary>
    const float MaxDistance = 0.02f;

    static double lastTime = double.NegativeInfinity;

    static Vector2? lastPosition;

    /// <summary>
    /// What was clicked last; for a key the screen, on which the player may press several buttons in a row. Null for things on the road,
    /// where a fast player may take one after another.
    /// </summary>
    static SceneObject? lastPressed;

    static bool ignoresSecondPress;

    /// <summary>Whether to ignore this press. Call this once per press, before handling or queueing it.</summary>
    /// <param name="target">the object that would be pressed</param>
    /// <param name="position">null for a key</param>
    public static bool TryIgnore(SceneObject? target, Vector2? position)
    {
        bool isOnPrice = GreenButton.HasPrice(target);
        var pressed = position == null ? target?.GetInParents<CommonMenu>()?.Object : GetInterfaceElement(target);
        // On a slow machine, presses are often exactly three frames of 0.1 seconds apart. Rounding mustn't make them a double click.
        bool isQuick = Clock.PlayerTime - lastTime < Seconds - Clock.Tolerance;
        if (isQuick && IsSamePosition(position, lastPosition) && (ignoresSecondPress || isOnPrice || pressed != lastPressed))
            return true;

        lastTime = Clock.PlayerTime;
        lastPosition = position;
        lastPressed = pressed;
        ignoresSecondPress = isOnPrice;

        return false;
    }

    /// <summary>
    /// Ignores the second press if the current one is the first of a double click. Called when it has paid, brought a reward, or changed
    /// what its button does.
    /// </summary>
    public static void IgnoreSecondPress() => ignoresSecondPress |= EventSystem.IsDispatching;

    /// <summary>Returns the target unless it is something on the road.</summary>
    static SceneObject? GetInterfaceElement(SceneObject? target) => target?.Canvas is { IsWorldSpace: false } ? target : null;

    /// <summary>Whether two presses are at almost the same position. Two keys are, a key and a click aren't.</summary>
    /// <param name="one">null for a key</param>
    /// <param name="maxDistance">as a share of the screen's height</param>
    public static bool IsSamePosition(Vector2? one, Vector2? other, float maxDistance = MaxDistance)
    {
        if (one is { } first && other is { } second)
            return Vector2.Distance(first, second) < maxDistance * Screen.Height;

        return one == other;
    }
}
