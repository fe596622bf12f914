using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>One battle of the campaign without a window, from the first wave to the fall of a base.</summary>
static class Fight
{
    /// <summary>By then one side should have won.</summary>
    const double LongestSeconds = 420;

    /// <param name="Stars">0 for the loser, and for whoever takes too long</param>
    /// <param name="Ticks">fixed steps; the same seed takes the same number of them</param>
    /// <param name="NextRoll">what the dice would show next: the same only if the whole fight was the same</param>
    public readonly record struct Outcome(
        bool IsDecided, bool IsWon, int Stars, double Seconds, int BusHealth, int Hired, int Killed, int Ticks, int NextRoll);

    public static Outcome Run(MissionInfo mission, MissionPlan plan, CardPlayer.Policy policy, int seed) =>
        Run(mission, plan, policy, seed, static () => Clock.LongestFrame);

    /// <summary>Everything stands ready, and nobody plays yet.</summary>
    public static GameController Begin(MissionInfo mission, MissionPlan plan, int seed)
    {
        Frame.Reset();
        GameController.Seed = seed;
        var settings = GameController.Settings;
        settings.Mode = GameController.Mode.Campaign;
        settings.Mission = mission;
        settings.Deck = plan.Deck;
        settings.PlayerUpgrades = new PlannedPlayer(plan.Level);
        BusManager.Instance.Level = plan.BusLevel;
        return new SceneObject("battle").Add<GameController>();
    }

    /// <param name="nextFrame">how long each frame takes</param>
    public static Outcome Run(MissionInfo mission, MissionPlan plan, CardPlayer.Policy policy, int seed, Func<double> nextFrame)
    {
        var battle = Begin(mission, plan, seed);
        var player = new CardPlayer(battle, policy, plan.Deck, seed);
        int killed = 0;
        battle.RightTeam.TeammateDied += _ => killed++;
        Outcome? end = null;
        battle.FixedStepEvent += Look;
        while (end == null)
            Frame.Run(nextFrame());
        Frame.Reset();
        return end.Value;

        // between two frames there may have been several steps
        void Look()
        {
            bool isDecided = battle.BattleState != GameController.BattleStateEnum.InProgress;
            if (end != null || !isDecided && battle.BattleDuration < LongestSeconds)
                return;
            bool isWon = battle.IsTeamWon(UnitTeam.Left);
            int busHealth = (int)battle.HumanBase!.HealthPoints.CurrentInPercent;
            end = new Outcome(isDecided, isWon, isWon ? battle.Stars : 0, battle.BattleDuration, busHealth, player.Hired, killed,
                battle.Tick, battle.Dice.Next(0, int.MaxValue));
        }
    }
}
