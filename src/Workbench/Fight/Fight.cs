namespace Skelmoor.Workbench;

/// <summary>One battle of the campaign without a window, from the first wave to the fall of a base.</summary>
static class Fight
{
    /// <summary>By then one side should have won.</summary>
    const double LongestSeconds = 420;

    /// <param name="Stars">0 for the loser, and for whoever takes too long</param>
    /// <param name="Ticks">fixed steps; the same seed takes the same number of them</param>
    public readonly record struct Outcome(bool IsWon, int Stars, double Seconds, int BusHealth, int Hired, int Killed, int Ticks);

    public static Outcome Run(MissionInfo mission, MissionPlan plan, Hand.Policy policy, int seed)
    {
        Frame.Reset();
        GameController.Seed = seed;
        var settings = GameController.Settings;
        settings.Mode = GameController.Mode.Campaign;
        settings.Mission = mission;
        settings.Deck = plan.Deck;
        settings.PlayerUpgrades = new PlannedPlayer(plan.Level);
        settings.BusDurability = plan.BusHealth;
        var battle = new SceneObject("battle").Add<GameController>();
        var hand = new Hand(battle, policy, plan.Deck, seed);
        int killed = 0;
        battle.RightTeam.TeammateDied += _ => killed++;
        while (battle.BattleState == GameController.BattleStateEnum.InProgress && battle.BattleDuration < LongestSeconds)
            Frame.Run(Clock.LongestFrame);
        bool isWon = battle.IsTeamWon(UnitTeam.Left);
        int busHealth = (int)battle.HumanBase!.HealthPoints.CurrentInPercent;
        var outcome = new Outcome(isWon, isWon ? battle.Stars : 0, battle.BattleDuration, busHealth, hand.Hired, killed, battle.Tick);
        Frame.Reset();
        return outcome;
    }
}
