using static Skelmoor.CreatureType;

namespace Skelmoor.Tests;

public sealed class RescueRunTests : BattleTest
{
    static RageEventController Run => (RageEventController)Battle.BattleMode;
    static WaterManager.ResourceInfo Rage => Battle.LeftTeam.WaterManager.Rage;

    public RescueRunTests()
    {
        GameController.Settings.SetWeeklyEvent(GameController.Mode.Rage);
        GameController.Settings.Deck = [];
        BeginWithSettings();
    }

    static CommonUnitBehaviour PutSurvivor(float x)
    {
        var spawner = Battle.ManagersParent.FindChild("survivors")!.Require<ZombieSpawner>();
        return spawner.SpawnUnit(new Spawner.Options(h_toadstool, x, z: 85, level: 0))!;
    }

    [Fact]
    public void A_rescued_survivor_scores_a_point_and_a_dead_one_none()
    {
        var rescuedSurvivor = PutSurvivor(-120);
        var killedSurvivor = PutSurvivor(-100);

        Kill(killedSurvivor);
        Until(() => !rescuedSurvivor.Exists(), seconds: 10);

        Assert.Equal(1, Run.ScoreInCurrentBattle);
    }

    [Fact]
    public void A_grenade_costs_rage_has_a_cooldown_and_hurts_where_it_was_aimed()
    {
        var zombie = Put(z_naked, 100);
        zombie.Creature.Speed.SetFreezeMult(0);
        Battle.CooldownManager.ForceCooldownEnd(item_grenade);

        Assert.True(Battle.HireDesk.ThrowGrenade(zombie.XYZ));
        Assert.False(Battle.HireDesk.ThrowGrenade(zombie.XYZ));

        Assert.Equal(
            WeeklyEventManager.Instance.Config.Rage.StartRageValue - WeeklyEventManager.Instance.Config.Rage.GrenadeCost, Rage.Resource);
        Until(() => zombie.IsDead, seconds: 5);
    }

    [Fact]
    public void A_rescue_run_without_a_player_saves_a_few_and_ends()
    {
        Until(() => Battle.IsTeamWon(UnitTeam.Right), seconds: 300);
        int score = Run.ScoreInCurrentBattle;
        int newcomerCount = 0;
        Battle.UnitRegister.LeftUnitAdded += _ => newcomerCount++;
        Seconds(20);

        Assert.InRange(score, 1, WeeklyEventManager.Instance.Config.Rage.PersonalScoreForLootBox - 1);
        Assert.Equal((score, 0), (Run.ScoreInCurrentBattle, newcomerCount));
    }
}
