namespace Skelmoor;

/// <summary>
/// Detects a player who presses Enter again and again, for example to get through the rewards of a box. Each press of such a series may only
/// pay with the same button as the one before, or on a screen that the one before has opened: the player hasn't read any other price.
/// </summary>
static class EnterSeries
{
    /// <summary>Maximum time between two presses of a series.</summary>
    const double MaxGapSeconds = 1;

    static double lastTime = double.NegativeInfinity;

    /// <summary>What the series has pressed last; null for the scene itself.</summary>
    static SceneObject? pressedButton;

    /// <summary>The screen that this press has opened; null if there is none.</summary>
    static CommonMenu? openedScreen;

    /// <summary>Whether the latest press may pay.</summary>
    public static bool CanPay { get; private set; } = true;

    /// <summary>Called once for each press of Enter.</summary>
    /// <param name="screen">the screen that receives the press; null for the scene itself</param>
    /// <param name="selected">the selected button, even if it is hidden or locked; null if there is none</param>
    public static void OnPressed(CommonMenu? screen, SceneObject? selected)
    {
        bool isNewSeries = Clock.PlayerTime - lastTime >= MaxGapSeconds;
        lastTime = Clock.PlayerTime;

        // While a screen shows what the player has bought, there is nothing to press.
        if (!isNewSeries && screen != null && selected == null)
            return;

        bool isInOpenedScreen = screen != null && screen == openedScreen;
        CanPay = isNewSeries || CanPay && (selected == pressedButton || isInOpenedScreen);
        pressedButton = selected;
        openedScreen = null;
    }

    /// <summary>Called when a screen has opened because the player has pressed something.</summary>
    public static void OnOpened(CommonMenu screen) => openedScreen = screen;

    /// <summary>Keeps Enter from paying until the player has paused. Called when something to press has appeared by itself.</summary>
    public static void RequirePause()
    {
        lastTime = Clock.PlayerTime;
        CanPay = false;
    }

    /// <summary>Called when the player has used an arrow key, so that he sees what he presses next.</summary>
    public static void End() => lastTime = double.NegativeInfinity;
}
