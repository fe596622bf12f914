namespace Skelmoor;

/// <summary>
/// The one rule for all that costs something: a hand that clicks twice means one click. The second press of two at the same place counts
/// for nothing if it lies on a price, or if the first one did or has paid: what that brought there wasn't seen yet.
/// </summary>
public static class DoublePress
{
    /// <summary>Whoever levels something several times on purpose clicks more slowly.</summary>
    const double Seconds = 0.3;

    /// <summary>By how much of the picture's height a hand may slip.</summary>
    const float Slip = 0.02f;

    static double time = double.NegativeInfinity;

    /// <summary>None if it was a key.</summary>
    static Vector2? place;

    static bool pays;

    /// <summary>Asked once for each press, before it is carried out or noted for later.</summary>
    /// <param name="target">what it would press</param>
    /// <param name="at">none for a key</param>
    public static bool IsSecond(SceneObject? target, Vector2? at)
    {
        bool isOnPrice = target?.Get<GreenButton>() is { IsPriced: true };
        if (Clock.Hand - time < Seconds && IsSamePlace(at) && (pays || isOnPrice))
            return true;
        (time, place, pays) = (Clock.Hand, at, isOnPrice);
        return false;
    }

    /// <summary>Something has left the purse, which a press may have done that lay on no price.</summary>
    public static void NotePayment() => pays |= EventSystem.IsDelivering;

    static bool IsSamePlace(Vector2? at) =>
        at is { } now && place is { } before ? Vector2.Distance(now, before) < Slip * Screen.Height : at == place;
}
