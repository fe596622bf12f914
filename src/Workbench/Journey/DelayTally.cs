namespace Skelmoor.Workbench;

/// <summary>
/// Measures how long a player has to wait: seconds in which no visible button can be clicked, and clicks without effect. Black screens and
/// fights don't count.
/// </summary>
sealed class DelayTally
{
    /// <summary>How often a waiting player clicks.</summary>
    const double SecondsBetweenClicks = 1;

    const int FramesBetweenChecks = 5;

    readonly Dictionary<string, double> secondsByPlace = [];
    int frames;
    double delaySeconds;
    int lostClicks;

    public bool IsCounting { get; set; }

    public bool IsClickDue => IsCounting && delaySeconds >= SecondsBetweenClicks;

    public string Totals =>
        $"the player had to wait {secondsByPlace.Values.Sum():0} s ({WorstPlaces}), clicks without effect: {lostClicks}";

    string WorstPlaces =>
        string.Join(", ", secondsByPlace.OrderByDescending(it => it.Value).Take(8).Select(it => $"{it.Key} {it.Value:0}"));

    /// <summary>The map; null before it is shown, and once the player leaves it for a battle.</summary>
    static MapController? Map
    {
        get
        {
            var map = MapController.Instance;
            bool isShown = map != null && map.GuiCamera.Enabled && !map.PreparingForBattleLoad;
            return isShown ? map : null;
        }
    }

    /// <summary>Whether a battle has been decided, and the player is still there.</summary>
    static bool IsBattleDecided =>
        Game.Instance.SceneController is GameController { IsInProgress: false, ExitProcessStarted: false };

    /// <summary>Records whether the player has to wait. Call this after each frame.</summary>
    /// <param name="seconds">duration of the frame</param>
    public void Update(double seconds)
    {
        if (!IsCounting)
            return;

        frames++;
        if (frames % FramesBetweenChecks != 0)
            return;

        if (FindObstacle() is not { } obstacle)
        {
            delaySeconds = 0;
            return;
        }

        delaySeconds += FramesBetweenChecks * seconds;
        secondsByPlace[obstacle] = secondsByPlace.GetValueOrDefault(obstacle) + FramesBetweenChecks * seconds;
    }

    /// <returns>the screen or place where nothing can be pressed; null if the player can continue</returns>
    static string? FindObstacle()
    {
        bool isElsewhere = Map == null && !IsBattleDecided;
        if (isElsewhere || AdvertCard.IsOpen)
            return null;

        if (MenuManager.Instance?.CurrentMenu is { } screen)
        {
            bool canGoOn = !screen.IgnoresInput && Finger.FindButtons(screen.Object).Any(HasEffect);
            return canGoOn ? null : screen.MenuName;
        }

        if (IsBattleDecided)
            return "end of a battle";

        return Map is { MapLoader.IsShowUnlockablesFinished: false } ? "map" : null;
    }

    /// <summary>Whether clicking this does something. A lock over a screen is a button without a listener.</summary>
    static bool HasEffect(Selectable element)
    {
        bool isLock = element is Button button && button.Clicked == null;
        return !isLock;
    }

    /// <summary>Clicks where an impatient player would.</summary>
    public void Click(Finger finger)
    {
        delaySeconds = 0;

        var position = FindClickTarget();
        // a click anywhere speeds up the presentation of a battle's result
        bool isResultAppearing = MenuManager.Instance?.CurrentMenu is null or IRevealingScreen { CanContinue: false };
        bool hurriesResult = IsBattleDecided && isResultAppearing;
        var button = PointerHit.At(position).Object.FindHandler<IPointerClickHandler>()?.Get<Button>();
        bool pressesButton = button != null && HasEffect(button);
        Input.Press(position);
        finger.Wait();

        bool skipsShow = MenuManager.Instance?.FastForwarder is { HasQueuedPress: true };
        if (!hurriesResult && !pressesButton && !skipsShow)
            lostClicks++;

        Input.Release(position);
        finger.Wait();
    }

    static Vector2 FindClickTarget()
    {
        if (MenuManager.Instance?.CurrentMenu == null && Map is { Buttons.TeamButton: { IsActiveInScene: true } team })
            return Finger.GetCenter(team.Object);

        return new Vector2(Screen.Width / 2f, Screen.Height / 2f);
    }
}
