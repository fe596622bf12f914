namespace Skelmoor.Workbench;

/// <summary>
/// Lets a <see cref="FidgetyPlayer"/> play a fight in its real scene. It ends naturally, or is won, lost, left or restarted at a random
/// moment. Frames are long, short or uneven.
/// </summary>
/// <param name="runFrame">runs a frame of this many seconds</param>
sealed class WatchedFight(Dice dice, PlayMonitor monitor, Action<double> runFrame)
{
    enum End { Natural, Won, Lost, Left, TriedAgain }

    /// <summary>Seconds after which a fight is won automatically, to save time. <c>endure fight</c> finds endless ones.</summary>
    const double MaxFightSeconds = 420;

    /// <summary>Seconds within which the result must appear.</summary>
    const double MaxResultSeconds = 90;

    const int LoadingFrames = 3000, MaxTries = 2;

    double playedSeconds;
    Func<double> getFrameSeconds = () => Clock.MaxFrameSeconds;

    /// <summary>Whether the player only fights, to the natural end, and all frames are equally long.</summary>
    public bool IsCalm { private get; init; }

    void RunFrame()
    {
        double seconds = getFrameSeconds();
        playedSeconds += seconds;
        runFrame(seconds);
    }

    /// <summary>The current fight; null between two scenes, when the game still refers to the last one.</summary>
    static GameController? Current => Game.Instance.SceneController is GameController battle && battle.Exists() ? battle : null;

    public void GoTo(SceneSwitcher.Scene scene, Action betweenScenes)
    {
        for (int i = 0; i < LoadingFrames && SceneSwitcher.Instance.IsLoading; i++)
            RunFrame();

        var old = Game.Instance.SceneController;
        SceneSwitcher.Instance.LoadScene(scene, betweenScenes);

        for (int i = 0; i < LoadingFrames && !HasArrived(); i++)
            RunFrame();

        bool HasArrived() => Game.Instance.SceneController.Exists() && Game.Instance.SceneController != old;
    }

    public void Play(PlannedFight plannedFight)
    {
        int seed = dice.Next(0, int.MaxValue);
        GameController.Seed = seed;
        getFrameSeconds = () => Clock.MaxFrameSeconds;
        GoTo(SceneSwitcher.Scene.Battle, plannedFight.Prepare);
        getFrameSeconds = IsCalm ? () => Clock.StepLength : PickPace();

        for (int tries = 0; tries < MaxTries && Current is { } battle; tries++)
            PlayOnce(battle, seed);
    }

    Func<double> PickPace() => dice.Percent() switch
    {
        < 30 => () => Clock.StepLength,
        < 60 => () => 2 * Clock.StepLength,
        < 80 => () => Clock.MaxFrameSeconds,
        _ => () => dice.Range(0, (float)Clock.MaxFrameSeconds),
    };

    /// <summary>Chooses how the fight ends, and after how many seconds.</summary>
    (End How, double Seconds) PickEnd() => dice.Percent() switch
    {
        < 50 => (End.Natural, MaxFightSeconds),
        < 65 => (End.Won, dice.Range(5, 200)),
        < 80 => (End.Lost, dice.Range(5, 200)),
        < 92 => (End.Left, dice.Range(0, 150)),
        _ => (End.TriedAgain, dice.Range(0, 150)),
    };

    void PlayOnce(GameController battle, int seed)
    {
        battle.BattleEffects.Chatter.AlwaysSaysLastWords = true;

        var player = new FidgetyPlayer(battle, dice, new Finger(RunFrame), seed) { IsCalm = IsCalm };
        var (end, secondsToEnd) = IsCalm ? (End.Natural, MaxFightSeconds) : PickEnd();
        double startTime = playedSeconds;
        bool mustBeOver = false;
        while (Current == battle && battle.IsInProgress)
        {
            if (playedSeconds - startTime > secondsToEnd)
            {
                if (mustBeOver)
                    monitor.ReportFault($"{GameController.Settings.Mode} goes on {MaxResultSeconds} s after its end");

                Finish(battle, end);
                // in an event, the next wave may follow a win, and the player leaves
                mustBeOver = end is not (End.Natural or End.Won) || battle.BattleMode.Mission != null;
                end = End.Left;
                secondsToEnd += MaxResultSeconds;
            }

            player.Play();
            RunFrame();
        }

        double endTime = playedSeconds;
        while (Current == battle && playedSeconds - endTime < MaxResultSeconds)
        {
            player.HandleScreen();
            RunFrame();
        }

        if (Current == battle && MenuManager.Instance?.CurrentMenu == null)
            monitor.ReportFault($"no result after {MaxResultSeconds} s of {GameController.Settings.Mode}, {battle.BattleState}");
    }

    void Finish(GameController battle, End end)
    {
        switch (end)
        {
            case End.Natural or End.Won:
                Defeat(battle, UnitTeam.Right, direction: 1);
                break;
            case End.Lost:
                Defeat(battle, UnitTeam.Left, direction: -1);
                break;
            case End.Left:
                battle.ExitFromBattle();
                break;
            case End.TriedAgain:
                battle.ExitFromBattle(restart: true);
                break;
        }
    }

    public static void Defeat(GameController battle, UnitTeam team, int direction)
    {
        if (battle.GetTeam(team).Base is { } target)
            Defeat(target, DamageType.Melee, direction);
        else if (battle.UnitRegister.GetUnits(team).FirstOrDefault(it => it.CreatureType == CreatureType.z_cephalopoda) is { } boss)
            Defeat(boss, DamageType.Explosion, direction);
        else
            battle.UnitRegister.EliminateUnits(team);
    }

    static void Defeat(ICommonBehaviour unit, DamageType damage, int direction) =>
        AttackManager.DoAttackPastShield(unit, unit, int.MaxValue, damage, direction);
}
