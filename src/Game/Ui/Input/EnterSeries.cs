namespace Skelmoor;

/// <summary>
/// Detects a player who presses Enter again and again, for example to get through the rewards of a box. Such a series pays for one thing at
/// most, and only at its start: he hasn't read what the next screen costs.
/// </summary>
static class EnterSeries
{
    /// <summary>Maximum time between two presses of a series.</summary>
    const double MaxGapSeconds = 1;

    /// <summary>A player who knows the way presses Enter three times to go to the next tile, open it and start its mission.</summary>
    const int MaxPressesToPay = 3;

    static double lastTime = double.NegativeInfinity;
    static int count;

    /// <summary>What the latest press was for.</summary>
    static SceneObject? pressedButton;

    /// <summary>The button that the series has paid with. Pressing it again is on purpose, for example to buy several levels.</summary>
    static SceneObject? paidButton;

    /// <summary>Whether the latest press may pay.</summary>
    public static bool CanPay { get; private set; } = true;

    /// <summary>Called once for each press of Enter.</summary>
    /// <param name="selected">what it presses, if that is possible now</param>
    /// <param name="isIgnored">whether a screen has just opened by itself, so that the player can't have read anything</param>
    public static void OnPressed(SceneObject? selected, bool isIgnored)
    {
        bool isNewSeries = Clock.PlayerTime - lastTime >= MaxGapSeconds;
        if (isNewSeries)
        {
            count = 0;
            paidButton = null;
            CanPay = true;
        }

        lastTime = Clock.PlayerTime;
        pressedButton = selected;
        count++;

        bool hasMovedOn = paidButton == null ? count > MaxPressesToPay : selected != null && selected != paidButton;
        if (hasMovedOn || isIgnored)
            CanPay = false;
    }

    /// <summary>Called when the player has spent something. A button with a price may only have opened a question.</summary>
    public static void OnPaid() => paidButton = pressedButton;

    /// <summary>Called when the player has used an arrow key, so that he sees what he presses next.</summary>
    public static void End() => lastTime = double.NegativeInfinity;
}
