using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Lets a <see cref="FidgetyPlayer"/> play a fight in its real scene. It ends naturally, or is won, lost, left or restarted at a random
/// moment. Frames are long, short or uneven.
/// </summary>
/// <param name="pass">runs a frame of this many seconds</param>
sealed class WatchedFight(Dice dice, PlayWatch watch, Action<double> pass)
{
    enum End { Natural, Won, Lost, Left, TriedAgain }

    /// <summary>Seconds after which a fight is won automatically.</summary>
    const double LongestFight = 420;

    /// <summary>Seconds within which the result must appear.</summary>
    const double LongestResult = 90;

    const int FramesOfLoading = 3000, MostTries = 2;

    double played;
    Func<double> nextFrame = static () => Clock.LongestFrame;

    void Pass()
    {
        double seconds = nextFrame();
        played += seconds;
        pass(seconds);
    }

    /// <summary>The current fight; null between two scenes, when the game still refers to the last one.</summary>
    static GameController? Current => Game.Instance.SceneController is GameController battle && battle.Exists() ? battle : null;

    public void GoTo(SceneSwitcher.Scene scene, Action between)
    {
        for (int i = 0; i < FramesOfLoading && SceneSwitcher.Instance.IsLoading; i++)
            Pass();
        var old = Game.Instance.SceneController;
        SceneSwitcher.Instance.LoadScene(scene, between);
        for (int i = 0; i < FramesOfLoading && (Game.Instance.SceneController == old || !Game.Instance.SceneController.Exists()); i++)
            Pass();
    }

    public void Play(PlannedFight plan)
    {
        int seed = dice.Next(0, int.MaxValue);
        GameController.Seed = seed;
        nextFrame = static () => Clock.LongestFrame;
        GoTo(SceneSwitcher.Scene.Battle, plan.Prepare);
        nextFrame = DrawPace();
        for (int tries = 0; tries < MostTries && Current is { } battle; tries++)
            PlayOnce(battle, seed);
    }

    Func<double> DrawPace() => dice.Percent() switch
    {
        < 30 => static () => Clock.StepLength,
        < 60 => static () => 2 * Clock.StepLength,
        < 80 => static () => Clock.LongestFrame,
        _ => () => dice.Range(0, (float)Clock.LongestFrame),
    };

    (End How, double At) DrawEnd() => dice.Percent() switch
    {
        < 50 => (End.Natural, LongestFight),
        < 65 => (End.Won, dice.Range(5, 200)),
        < 80 => (End.Lost, dice.Range(5, 200)),
        < 92 => (End.Left, dice.Range(0, 150)),
        _ => (End.TriedAgain, dice.Range(0, 150)),
    };

    void PlayOnce(GameController battle, int seed)
    {
        battle.BattleEffects.Chatter.GrantsLastWords = true;
        var player = new FidgetyPlayer(battle, dice, new Finger(Pass), seed);
        var (how, at) = DrawEnd();
        double began = played;
        while (Current == battle && battle.BattleState == GameController.BattleStateEnum.InProgress)
        {
            if (played - began > at)
            {
                Finish(battle, how);
                // if the fight goes on, the player leaves
                how = End.Left;
                at += LongestResult;
            }
            player.Play();
            Pass();
        }
        double ended = played;
        while (Current == battle && played - ended < LongestResult)
        {
            player.AnswerScreen();
            Pass();
        }
        if (Current == battle && MenuManager.Instance?.CurrentMenu == null)
            watch.Add($"no result after {LongestResult} s of {GameController.Settings.Mode}, {battle.BattleState}");
    }

    void Finish(GameController battle, End how)
    {
        switch (how)
        {
            case End.Natural or End.Won:
                Fell(battle, UnitTeam.Right, direction: 1);
                break;
            case End.Lost:
                Fell(battle, UnitTeam.Left, direction: -1);
                break;
            case End.Left:
                battle.ExitFromBattle();
                break;
            case End.TriedAgain:
                battle.ExitFromBattle(restart: true);
                break;
        }
    }

    static void Fell(GameController battle, UnitTeam team, int direction)
    {
        if (battle.GetTeam(team).Base is { } target)
            Fell(target, DamageType.Melee, direction);
        else if (battle.UnitRegister.GetUnits(team).FirstOrDefault(static it => it.CreatureType == CreatureType.z_cephalopoda) is { } boss)
            Fell(boss, DamageType.Explosion, direction);
        else
            battle.UnitRegister.EliminateUnits(team);
    }

    static void Fell(ICommonBehaviour unit, DamageType damage, int direction) =>
        AttackManager.DoAttack(unit, unit, int.MaxValue, damage, direction, static options => options.DamagePastShield = true);
}
