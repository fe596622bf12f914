using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Plays the game through its own screens, only by pointer, to pursue its <see cref="Goal"/>s. On a screen unknown to all of them it
/// presses the main button, or else leaves.
/// </summary>
sealed partial class ScriptedPlayer
{
    const int FramesBetweenChecks = 5;

    /// <summary>A player who presses more often on one screen is stuck in a loop.</summary>
    const int MaxPresses = 120;

    /// <summary>The longest time that a player should be without a battle, in minutes at normal speed.</summary>
    const double MaxMinutesWithoutBattle = 12;

    const int DiaryLines = 20;

    /// <summary>After more checks with nothing to do the player counts as idle. A closing window may hide a button at first.</summary>
    const int MaxIdleChecks = 12;

    readonly IReadOnlyList<Goal> goals;
    readonly DelayTally delays;

    /// <summary>How often each goal was begun since the last battle.</summary>
    readonly Dictionary<Goal, int> beginCounts = [];

    GameController? battle;
    MissionInfo? destination;
    PointerHand? hand;
    CommonMenu? lastScreen;
    int presses, idleChecks, totalMissions;

    readonly Queue<string> diary = [];

    /// <summary>The scaled time of the last battle, because slow frames take longer for the same actions.</summary>
    double lastBattleTime;

    /// <summary>Campaign missions fought since the game started, won or lost.</summary>
    public int Missions { get; private set; }

    /// <summary>The last actions, to explain a fault.</summary>
    public IEnumerable<string> Diary => diary;

    public Finger Finger { get; }

    /// <summary>The mission that the player wants to fight next, until it is fought; null once all stars are won.</summary>
    public MissionInfo? Destination => destination ??= NextMission.Choose(totalMissions);

    /// <summary>Whether the top screen is new, so that the player hasn't pressed anything there yet.</summary>
    public bool IsScreenNew { get; private set; }

    /// <summary>Whether the player is on the map with nothing left to do.</summary>
    public bool IsIdle => idleChecks > MaxIdleChecks;

    public ScriptedPlayer(Finger finger, DelayTally delays)
    {
        Finger = finger;
        this.delays = delays;
        goals = Goal.CreateAll(this);
    }

    /// <summary>Called after a restart of the game. What the player has done in total, such as the number of missions, is kept.</summary>
    public void OnRestart()
    {
        beginCounts.Clear();
        diary.Clear();
        lastBattleTime = 0;
        idleChecks = 0;
        Missions = 0;
        battle = null;
        destination = null;
        hand = null;
        lastScreen = null;

        foreach (var goal in goals)
            goal.OnRestart();
    }

    /// <summary>Presses the back key until the game asks whether to quit, and confirms.</summary>
    public void Quit()
    {
        for (int checks = 0; checks < MaxPresses && !Game.IsQuitting; checks++)
        {
            if (MenuManager.Instance.CurrentMenu is QuitConfirmMenu)
                PressText("gui.btn.yes");
            else
                Finger.Press(Key.Escape);

            Finger.Wait(FramesBetweenChecks);
        }

        if (!Game.IsQuitting)
            throw new DeadEndException("the game doesn't quit");

        diary.Clear();
    }

    /// <summary>Does one thing: responds to a screen, continues a fight, or begins a goal on the map.</summary>
    public void Act()
    {
        if (MenuManager.Instance.Exists() && MenuManager.Instance.CurrentMenu == null)
            lastScreen = null;

        if (Clock.Scaled - lastBattleTime > MaxMinutesWithoutBattle * 60)
            throw new DeadEndException($"no battle for {MaxMinutesWithoutBattle} minutes");

        if (delays.IsClickDue)
            delays.Click(Finger);
        else if (MenuManager.Instance.Exists() && MenuManager.Instance.CurrentMenu is { } screen)
            HandleScreen(screen);
        else if (Game.Instance.SceneController is GameController { IsInProgress: true } current)
            Fight(current);
        else if (WholeGame.IsMapIdle)
            BeginGoal();

        Finger.Wait(FramesBetweenChecks);
    }

    /// <summary>Begins the first goal for which there is something to do.</summary>
    void BeginGoal()
    {
        bool hasBegun = goals.Any(TryBegin);
        idleChecks = hasBegun ? 0 : idleChecks + 1;
    }

    /// <summary>Begins a goal, unless that has been done often enough since the last battle.</summary>
    bool TryBegin(Goal goal)
    {
        if (beginCounts.GetValueOrDefault(goal) >= goal.MaxTries || !goal.Begin())
            return false;

        beginCounts[goal] = beginCounts.GetValueOrDefault(goal) + 1;
        return true;
    }

    void HandleScreen(CommonMenu screen)
    {
        if (screen.Locked || screen is WindowMenu { IsShowCompleted: false } || AdvertCard.IsOpen)
            return;

        IsScreenNew = screen != lastScreen;
        bool isBackFromChooser = lastScreen is PutItemMenu;
        presses = IsScreenNew ? 0 : presses + 1;
        lastScreen = screen;

        if (presses > MaxPresses)
            throw new DeadEndException($"can't leave the screen {screen.MenuName}");

        if (goals.Any(it => it.HandleScreen(screen)))
            return;

        // after an empty list of items the main button would only reopen it
        if (IsScreenNew && !isBackFromChooser && PressMain(screen))
            return;

        if (!Leave(screen) && !PressMain(screen))
            PressAny(screen);
    }

    void PressAny(CommonMenu screen) => Press(FindButton(screen.Object, _ => true));

    void Fight(GameController current)
    {
        if (current != battle)
            Enter(current);

        if (current.HudOrNull is not { } hud)
            return;
        if (goals.Any(it => it.Fight(current)))
            return;

        if (hud.Stripes.Active)
            SkipDialogue();
        else if (hand != null && hud.TutorialArrowHireUnit.Target != null)
            hand.FollowArrow(hud.TutorialArrowHireUnit);
        else
            PlayCards();
    }

    void PlayCards()
    {
        lastBattleTime = Clock.Scaled;

        for (int i = 0; i < FramesBetweenChecks; i++)
        {
            hand?.Move();
            Finger.Wait();
        }
    }

    void Enter(GameController current)
    {
        LogAction($"a battle: {GameController.Settings.Mode} {GameController.Settings.MissionOrNull?.Id}");
        beginCounts.Clear();
        battle = current;
        destination = null;
        // battles without cards count, too
        lastBattleTime = Clock.Scaled;

        if (current.BattleMode.Mission != null)
        {
            Missions++;
            totalMissions++;
        }

        hand = current.HasHiring ? new PointerHand(current, Finger) : null;
        if (hand != null)
            new CardPlayer(current, CardPlayer.Policy.Quick, current.BattleMode.Deck, GameController.Seed ?? 0, hand).Start();
    }

    void LogAction(string line)
    {
        diary.Enqueue($"{Clock.Unscaled:0} s, {MenuManager.Instance?.CurrentMenu?.MenuName ?? Scene.Name}: {line}");
        if (diary.Count > DiaryLines)
            diary.Dequeue();
    }

    /// <summary>Clicks to continue a dialogue, but not in a cutscene, which a click would skip.</summary>
    void SkipDialogue()
    {
        bool isInCutscene = CutsceneManager.Instance is { BlocksGamePausing: true };
        if (!isInCutscene)
            TapCenter();
    }
}

/// <summary>Thrown when the player is stuck. The diary explains how that happened.</summary>
sealed class DeadEndException(string message) : Exception(message);
