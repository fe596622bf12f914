namespace Skelmoor.Workbench;

/// <summary>
/// Clicks on and on, as players do in the heat of a fight, and needs a second to notice what opens by itself. Then he stops, reads it, and
/// leaves it with Escape. Reports what his clicks have closed before.
/// </summary>
/// <param name="report">called with each fault</param>
sealed class BusyPlayer(Dice dice, Action<string> report)
{
    const double SecondsToNotice = 1, SecondsToRead = 10, SecondsBetweenAnswers = 1;
    const float MinSecondsBetweenClicks = 0.12f, MaxSecondsBetweenClicks = 0.3f;

    /// <summary>Maximum number of clicks at the same position, before the player chooses another.</summary>
    const int MaxClicksInSeries = 8;

    const float KeyChance = 0.2f, CardChance = 0.7f;

    /// <summary>The keys that pick things up and hire people.</summary>
    static readonly Key[] keys = [Key.Space, Key.D1, Key.D2, Key.D3, Key.D4, Key.D5, Key.D6];

    readonly GameController? lastFight = GameController.Instance;
    Interruption? current;
    double openingTime, nextPressTime;

    /// <summary>Whether the fight that the player was sent to has begun.</summary>
    bool hasBegun;

    bool isClicking = true;
    int clicksLeft;
    Vector2 position;

    /// <param name="Source">the object that has opened</param>
    /// <param name="IsOpen">whether it is still open, even if it is covered</param>
    sealed record Interruption(string Name, object Source, Func<bool> IsOpen);

    /// <summary>Returns what has opened by itself; null if there is nothing, or if the player has opened a screen over it.</summary>
    static Interruption? FindInterruption()
    {
        if (MenuManager.Instance?.CurrentMenu is { } screen)
        {
            bool isRequested = screen.PresentOptions.HasFlag(MenuManager.PresentMenuOptions.RequestedByPlayer);
            return isRequested ? null : new Interruption(screen.MenuName, screen, () => screen.IsShowing);
        }

        if (!GameController.Instance.Exists() || GameController.Instance is not { HudOrNull: { } hud } battle)
            return null;
        if (hud.Canvas.GetInChildren<CutsceneSkipController>().Find(it => it.IsActiveInScene) is { } cutscene)
            return new Interruption("a cutscene", cutscene, () => cutscene.IsActiveInScene);
        if (hud.DriverMenu.Driver is { CurrentState: not Character.State.None } driver)
            return new Interruption("a speech", driver, () => driver.CurrentState != Character.State.None);

        // The player notices the end of a fight, but has nothing to read yet.
        return battle.IsInProgress ? null : new Interruption("the end", battle, IsOpen: () => true);
    }

    /// <summary>Plays one frame. Does nothing until the fight begins.</summary>
    public void Play()
    {
        hasBegun |= GameController.Instance.Exists() && GameController.Instance != lastFight;
        if (!hasBegun)
            return;

        LookAround();

        double now = Clock.PlayerTime;
        if (now < nextPressTime)
            return;

        if (isClicking)
        {
            nextPressTime = now + dice.Range(MinSecondsBetweenClicks, MaxSecondsBetweenClicks);
            Click();
        }
        else if (now >= openingTime + SecondsToRead)
        {
            nextPressTime = now + SecondsBetweenAnswers;
            Press(Key.Escape);
        }
    }

    void LookAround()
    {
        double seconds = Clock.PlayerTime - openingTime;
        if (current is { } last && !last.IsOpen() && seconds < SecondsToRead)
            report($"{last.Name} opened and was gone after {seconds:0.0} s, by the clicks that went on");

        var found = FindInterruption();
        if (found?.Source != current?.Source)
            openingTime = Clock.PlayerTime;

        current = found;
        // Once the player has stopped, he also waits for what follows.
        isClicking = current == null || isClicking && Clock.PlayerTime < openingTime + SecondsToNotice;
    }

    void Click()
    {
        if (dice.Chance(KeyChance))
        {
            Press(dice.Pick(keys));
            return;
        }

        if (clicksLeft == 0)
        {
            clicksLeft = dice.Next(1, MaxClicksInSeries + 1);
            position = PickPosition();
        }

        clicksLeft--;
        Input.Press(position);
        Input.Release(position);
    }

    /// <summary>Returns a position on the cards, which is where most screens have their buttons, or on the road.</summary>
    Vector2 PickPosition()
    {
        var share = dice.Chance(CardChance)
            ? new Vector2(dice.Range(0.3f, 0.7f), dice.Range(0.03f, 0.13f))
            : new Vector2(dice.Range(0.1f, 0.9f), dice.Range(0.2f, 0.5f));
        return share * new Vector2(Screen.Width, Screen.Height);
    }

    static void Press(Key key)
    {
        Input.Press(key);
        Input.Release(key);
    }
}
