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

    public string Totals => $"held up for {secondsByPlace.Values.Sum():0} s ({WorstPlaces}), clicks without effect: {lostClicks}";

    string WorstPlaces =>
        string.Join(", ", secondsByPlace.OrderByDescending(static it => it.Value).Take(8).Select(static it => $"{it.Key} {it.Value:0}"));

    static MapController? Map => MapController.Instance is { PreparingForBattleLoad: false, GuiCamera.Enabled: true } map ? map : null;

    static GameController? DecidedBattle => Game.Instance.SceneController is GameController
    {
        ExitProcessStarted: false, BattleState: not GameController.BattleStateEnum.InProgress,
    } battle ? battle : null;

    /// <summary>Records whether the player has to wait. Call this after each frame.</summary>
    /// <param name="seconds">duration of the frame</param>
    public void Update(double seconds)
    {
        if (!IsCounting || ++frames % FramesBetweenChecks != 0)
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
        if (Map == null && DecidedBattle == null || AdvertCard.IsOpen)
            return null;
        if (MenuManager.Instance?.CurrentMenu is { } screen)
        {
            bool canGoOn = !screen.IgnoresInput && Finger.FindButtons(screen.Object).Any(HasEffect);
            return canGoOn ? null : screen.MenuName;
        }
        if (DecidedBattle != null)
            return "end of a battle";
        return Map is { MapLoader.IsShowUnlockablesFinished: false } ? "map" : null;
    }

    /// <summary>Whether clicking this does something. A lock over a screen is a button without a listener.</summary>
    static bool HasEffect(Selectable it) => it is not Button { Clicked: null };

    /// <summary>Clicks where an impatient player would.</summary>
    public void Click(Finger finger)
    {
        delaySeconds = 0;
        var position = FindClickTarget();
        // a click anywhere speeds up the presentation of a battle's result
        bool hurriesResult = DecidedBattle != null && MenuManager.Instance?.CurrentMenu is null or IRevealingScreen { CanContinue: false };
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
        if (MenuManager.Instance?.CurrentMenu == null && Map is { Buttons.TeamButton: { Running: true } team })
            return Finger.GetCenter(team.Object);
        return new Vector2(Screen.Width / 2f, Screen.Height / 2f);
    }
}
