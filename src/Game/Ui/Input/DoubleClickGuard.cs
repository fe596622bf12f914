namespace Skelmoor;

/// <summary>
/// Detects the second press of an accidental double click, so that it doesn't cost anything. Of two quick presses at the same position,
/// the second is ignored if either is on a price, or if the first has paid, because the player hasn't seen the result yet.
/// </summary>
public static class DoubleClickGuard
{
    /// <summary>Maximum time between the two presses. A player who buys several levels on purpose clicks more slowly.</summary>
    const double Seconds = 0.3;

    /// <summary>Maximum distance between the two presses, as a share of the screen's height.</summary>
    const float MaxDistance = 0.02f;

    static double lastTime = double.NegativeInfinity;

    static Vector2? lastPosition;

    static bool hasLastPressPaid;

    /// <summary>Whether to ignore this press. Call this once per press, before handling or queueing it.</summary>
    /// <param name="target">the object that would be pressed</param>
    /// <param name="position">null for a key</param>
    public static bool TryIgnore(SceneObject? target, Vector2? position)
    {
        bool isOnPrice = target?.Get<GreenButton>() is { IsPriced: true };
        bool isQuick = Clock.PlayerTime - lastTime < Seconds;
        if (isQuick && IsSamePosition(position) && (hasLastPressPaid || isOnPrice))
            return true;

        lastTime = Clock.PlayerTime;
        lastPosition = position;
        hasLastPressPaid = isOnPrice;

        return false;
    }

    /// <summary>Records that the current press has paid, even if it wasn't on a price.</summary>
    public static void ReportPayment() => hasLastPressPaid |= EventSystem.IsDispatching;

    static bool IsSamePosition(Vector2? position)
    {
        if (position is { } now && lastPosition is { } before)
            return Vector2.Distance(now, before) < MaxDistance * Screen.Height;

        // Two keys count as the same position, a key and a click don't.
        return position == lastPosition;
    }
}
