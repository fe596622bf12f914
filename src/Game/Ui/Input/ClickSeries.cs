namespace Skelmoor;

/// <summary>
/// Detects a player who clicks on and on at the same position, for example to get through the rewards of a box. Such a series only pays with
/// the button on which it began: the player hasn't read any other price. <see cref="EnterSeries"/> does the same for the Enter key.
/// </summary>
static class ClickSeries
{
    /// <summary>Maximum time between two clicks of a series.</summary>
    const double MaxGapSeconds = 0.5;

    /// <summary>Clicks that may open a window and pay there.</summary>
    const int MaxDeliberateClicks = 2;

    static double lastTime = double.NegativeInfinity;
    static Vector2 lastPosition;
    static int count;

    /// <summary>What the first click of the series has hit.</summary>
    static SceneObject? firstTarget;

    /// <summary>Called for each press of the mouse or a finger, even if it has no effect.</summary>
    public static void OnPressed(Vector2 position)
    {
        bool isSeries = Clock.PlayerTime - lastTime < MaxGapSeconds && DoubleClickGuard.IsSamePosition(position, lastPosition);
        if (!isSeries)
        {
            count = 0;
            firstTarget = PointerHit.At(position).Object.FindHandler<IPointerClickHandler>();
        }

        count++;
        lastTime = Clock.PlayerTime;
        lastPosition = position;
    }

    /// <summary>Whether the latest click may pay with this button.</summary>
    public static bool CanPay(SceneObject button) => count <= MaxDeliberateClicks || button == firstTarget;
}
