using static Skelmoor.CreatureType;

namespace Skelmoor.Tests;

public sealed class EventBattleTests : BattleTest
{
    static T BeginEvent<T>(GameController.Mode mode) where T : BaseEventController
    {
        GameController.Settings.SetWeeklyEvent(mode);
        GameController.Settings.Deck = [h_naked];
        BeginAsSet();
        return (T)Battle.BattleMode;
    }

    static void Kill(ICommonBehaviour victim) =>
        AttackManager.DoAttack(Battle.HumanBase, victim, 999_999, DamageType.Melee, 1, static o => o.DamagePastShield = true);

    [Fact]
    public void Behind_each_barricade_of_the_camp_stands_another_and_only_bandits_count()
    {
        var camp = BeginEvent<CornFarmBarricadeController>(GameController.Mode.CornFarm);
        var bandit = Put(b_naked, 100);
        Kill(Put(z_naked, 100));
        for (int level = 1; level < 15; level++)
        {
            Assert.Equal(CornFarmReader.Instance.GetLevel(level).BarricadeHP, Battle.ZombieBase!.HealthPoints.Max);
            Kill(Battle.ZombieBase);
            Seconds(0.5f);
        }
        Kill(bandit);
        Seconds(3);
        Assert.Equal((15, 1), (camp.CurrentBarricadeLevel, camp.ScoreInCurrentBattle));
        Until(static () => Battle.IsOver, 310);
    }

    [Fact]
    public void The_market_hall_counts_the_dead_until_the_bus_falls()
    {
        var hall = BeginEvent<WallMartCoinsDropController>(GameController.Mode.WallMart);
        Kill(Put(z_naked, 100));
        Kill(Put(h_naked, -100));
        Seconds(1);
        hall.FellBase();
        Kill(Battle.RightTeam.TeamUnits.First());
        Until(static () => Battle.IsOver);
        Assert.Equal(1, hall.ScoreInCurrentBattle);
        Assert.Equal("A A B ", BaseEventController.ConcatenateWaves([new("A", 2), new("C", 0), new("B", 1)]));
    }
}
