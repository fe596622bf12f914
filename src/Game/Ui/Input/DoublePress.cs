namespace Skelmoor;

/// <summary>
/// Finds the second press of a double click, which must not cost anything: a hand that clicks twice means one click. Of two quick presses
/// at the same place the second is ignored if either lies on a price, or if the first one has paid: the player hasn't seen yet what that
/// brought.
/// </summary>
public static class DoublePress
{
    /// <summary>Most time between the two. A player who levels something several times on purpose clicks more slowly.</summary>
    const double Seconds = 0.3;

    /// <summary>How far a hand may slip between the two, as a share of the picture's height.</summary>
    const float Slip = 0.02f;

    static double lastTime = double.NegativeInfinity;

    static Vector2? lastPlace;

    static bool hasLastPaid;

    /// <summary>Whether this press is to be ignored. Asked once for each press, before it is carried out or noted for later.</summary>
    /// <param name="target">what would be pressed</param>
    /// <param name="at">null for a key</param>
    public static bool IsSecond(SceneObject? target, Vector2? at)
    {
        bool isOnPrice = target?.Get<GreenButton>() is { IsPriced: true };
        bool isQuick = Clock.Hand - lastTime < Seconds;
        if (isQuick && IsSamePlace(at) && (hasLastPaid || isOnPrice))
            return true;
        lastTime = Clock.Hand;
        lastPlace = at;
        hasLastPaid = isOnPrice;
        return false;
    }

    /// <summary>Notes that the press that is being carried out has paid, even if it lay on no price.</summary>
    public static void NotePayment() => hasLastPaid |= EventSystem.IsDelivering;

    static bool IsSamePlace(Vector2? at)
    {
        if (at is { } now && lastPlace is { } before)
            return Vector2.Distance(now, before) < Slip * Screen.Height;
        // Two keys count as one place, a key and a click don't.
        return at == lastPlace;
    }
}
