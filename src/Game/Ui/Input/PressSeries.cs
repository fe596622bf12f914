namespace Skelmoor;

/// <summary>
/// Decides whether a press may pay. A player who clicks on and on at the same position, or presses Enter again and again, for example to get
/// through the rewards of a box, hasn't read what appears there. So each press of such a series may only pay for the same thing as the one
/// before it, on a screen that the one before has opened, or for the next of several adverts. A pause, a click elsewhere or an arrow key ends
/// the series.
/// </summary>
static class PressSeries
{
    /// <summary>Time without a press that ends a series.</summary>
    const double PauseSeconds = 0.9;

    /// <summary>Time until clicks at the same position may pay on a screen that they have opened. A slow double click mustn't.</summary>
    const double OpeningSeconds = 0.4;

    /// <summary>Maximum distance between two clicks of a series, as a share of the screen's height. Fingers don't land exactly.</summary>
    const float MaxDistance = 0.05f;

    /// <summary>When the last press happened, and when something to press last appeared by itself.</summary>
    static double lastPressTime = double.NegativeInfinity, lastAppearanceTime = double.NegativeInfinity;

    /// <summary>The position of the last press; null for a key.</summary>
    static Vector2? lastPosition;

    /// <summary>Whether the player has used an arrow key since the last press, and since something has appeared by itself.</summary>
    static bool hasUsedArrow;

    /// <summary>What the last press was for; null if that is gone.</summary>
    static Offer? lastOffer;

    /// <summary>The button with which this series has started an advert; null if there is none. It may start the next one, too.</summary>
    static SceneObject? knownAdvert;

    /// <summary>The screen that the player has just opened, and when; null if there is none.</summary>
    static CommonMenu? openedScreen;
    static double openingTime;

    /// <summary>The screen on which only a pause ends a series; null if there is none.</summary>
    static CommonMenu? pauseScreen;

    /// <summary>Whether the player knows what the latest press is for, and whether it is too early nevertheless.</summary>
    static bool isAware = true, isTooEarly;

    /// <summary>Whether the latest press may pay.</summary>
    public static bool CanPay => isAware && !isTooEarly;

    /// <summary>What can be pressed. The same button may sell something else later, but not in the same currency.</summary>
    /// <param name="Screen">null for the scene itself</param>
    /// <param name="Target">null if there is nothing to press</param>
    /// <param name="Currency">as in <see cref="GreenButton.GetCurrency"/></param>
    readonly record struct Offer(CommonMenu? Screen, SceneObject? Target, InGameCurrencies? Currency);

    /// <summary>Called for each press of the mouse or a finger, even if it has no effect.</summary>
    public static void OnPointerPressed(Vector2 position)
    {
        var (target, isLocked) = EventSystemUtils.FindTarget(position);
        // While a screen shows what the player has bought, only prices count.
        bool isNothing = isLocked && !GreenButton.HasPrice(target);
        OnPressed(isNothing ? null : target, position);
    }

    /// <summary>Called for each press of Enter or the space bar, even if it has no effect.</summary>
    public static void OnKeyPressed() => OnPressed(EventSystem.Selected, position: null);

    static void OnPressed(SceneObject? target, Vector2? position)
    {
        var offer = new Offer(KeyboardNavigation.Menu, target, GreenButton.GetCurrency(target));
        bool isNewSeries = IsNewSeries(offer.Screen, position);
        lastPressTime = Clock.PlayerTime;
        lastPosition = position;
        hasUsedArrow = false;

        if (isNewSeries)
        {
            pauseScreen = null;
            knownAdvert = null;
        }

        // The last offer may be hidden while the screen shows what the player has bought.
        bool isHidden = target == null && offer.Screen != null && offer.Screen == lastOffer?.Screen;
        bool isInOpenedScreen = offer.Screen != null && offer.Screen == openedScreen;
        bool isKnownAdvert = target != null && target == knownAdvert;
        isAware = isNewSeries || isKnownAdvert || isAware && (isHidden || isInOpenedScreen || offer == lastOffer);

        bool isClickInOpenedScreen = isInOpenedScreen && position != null && !isNewSeries;
        isTooEarly = isClickInOpenedScreen && Clock.PlayerTime - openingTime < OpeningSeconds;
        // Such a press doesn't count: the next one is compared with the press before it.
        if (isHidden || isTooEarly)
            return;

        if (isAware && target?.Get<GreenButton>() is { IsAdvert: true })
            knownAdvert = target;

        lastOffer = offer;
        openedScreen = null;
    }

    /// <summary>Whether the player has paused before this press, or has aimed it at something else than the last one.</summary>
    /// <param name="position">null for a key</param>
    static bool IsNewSeries(CommonMenu? screen, Vector2? position)
    {
        bool hasPaused = Clock.PlayerTime - lastPressTime >= PauseSeconds;
        bool hasJustAppeared = Clock.PlayerTime - lastAppearanceTime < PauseSeconds;
        if (hasPaused && !hasJustAppeared)
            return true;

        bool mustPause = screen != null && screen == pauseScreen;
        if (mustPause && !hasPaused)
            return false;

        bool isKey = position == null;
        if (isKey && hasUsedArrow)
            return true;

        // Without an arrow key, Enter can't be aimed at something that has just appeared.
        bool isUnseen = isKey && lastOffer == null;
        return !isUnseen && !DoubleClickGuard.IsSamePosition(position, lastPosition, MaxDistance);
    }

    /// <summary>Whether the latest press may press this object, which may have a price.</summary>
    public static bool CanPress(SceneObject? target) => CanPay || !GreenButton.HasPrice(target);

    /// <summary>Whether the latest press may pay. If not, asks the player to wait, because he may wonder why nothing happens.</summary>
    public static bool TryPay()
    {
        if (!CanPay)
            AskToWait();

        return CanPay;
    }

    public static void AskToWait() => WarningMessageManager.ShowMessage(Texts.Get("store.pleasewait"));

    /// <summary>Called when a screen has opened because the player has pressed something.</summary>
    public static void OnOpened(CommonMenu screen)
    {
        // A price in coins may open a screen that confirms it, but one in fuel only a screen that sells the missing fuel.
        bool isOtherSale = lastOffer is { Currency: null } offer && GreenButton.HasPrice(offer.Target);
        openedScreen = isOtherSale ? null : screen;
        openingTime = Clock.PlayerTime;
    }

    /// <summary>Called when something to press has appeared by itself. It counts as another press, which was for something else.</summary>
    public static void OnAppeared()
    {
        lastAppearanceTime = Clock.PlayerTime;
        hasUsedArrow = false;
        lastOffer = null;
        openedScreen = null;
    }

    /// <summary>
    /// Called when something to press has appeared while the player may be clicking around, as in a battle. Whatever he presses on this
    /// screen, he must pause before he can pay.
    /// </summary>
    public static void RequirePauseOn(CommonMenu screen) => pauseScreen = screen;

    /// <summary>
    /// Called when the player has used an arrow key, so that he sees what Enter presses next. This doesn't end a series of clicks: in a
    /// battle, he may scroll by these keys while he clicks his cards.
    /// </summary>
    public static void OnArrowPressed() => hasUsedArrow = true;
}
