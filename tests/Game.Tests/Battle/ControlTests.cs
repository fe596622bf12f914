namespace Skelmoor.Tests;

/// <summary>Speed, pauses, water, cards, and the end.</summary>
public sealed class ControlTests : BattleTest
{
    static WaterManager Water => Battle.LeftTeam.WaterManager;

    [Fact]
    public void A_battle_stays_paused_until_all_who_paused_it_have_resumed_it_and_keeps_its_speed()
    {
        Begin();
        Battle.BattleSpeed = 2;
        Battle.PauseBattle("menu");
        Battle.PauseBattle("driver");
        Battle.BattleSpeed = 250;
        Battle.ResumeBattle("menu");
        Battle.ResumeBattle("nobody");
        Assert.Equal(0, Clock.Scale);
        Battle.ResumeBattle("driver");
        Assert.Equal(GameController.MaxBattleSpeed, Clock.Scale);
    }

    [Fact]
    public void Water_fills_up_over_time_to_its_maximum_and_a_stop_loses_no_fraction()
    {
        Begin();
        Water.Water.Resource = 10;
        float second = 10f / BattleParams.Instance.WaterGainSpeedPer10Seconds;
        Seconds(5.1f * second);
        Assert.Equal(15, Water.Water.Resource);
        Seconds(0.5f * second);
        Water.SetActive(false);
        Seconds(10 * second);
        Assert.Equal(15, Water.Water.Resource);
        Water.SetActive(true);
        Seconds(0.5f * second);
        Assert.Equal(16, Water.Water.Resource);
        Water.Water.Resource = 500;
        Assert.Equal(WaterManager.MaxWater, Water.Water.Resource);
    }

    [Fact]
    public void A_card_costs_water_and_has_a_cooldown_which_a_boost_shortens()
    {
        Begin();
        var desk = Battle.HireDesk;
        var cooldowns = Battle.CooldownManager;
        cooldowns.ForceCooldownEnd(CreatureType.h_naked);
        Water.Water.Resource = desk.GetCost(CreatureType.h_naked).Amount * 2 - 1;
        Assert.True(desk.Hire(CreatureType.h_naked));
        cooldowns.ForceCooldownEnd(CreatureType.h_naked);
        Assert.False(desk.Hire(CreatureType.h_naked));

        Water.Water.Resource = 100;
        Assert.True(desk.Hire(CreatureType.h_naked));
        Assert.False(desk.CanBuy(CreatureType.h_naked));
        float rest = (float)UnitsManager.TemplateOf(CreatureType.h_naked).Cooldown.TotalSeconds;
        Seconds(0.4f * rest);
        cooldowns.ApplyCooldownMult(this, 0.5f);
        Assert.Equal(0.4f, cooldowns.GetCooldownRatio(CreatureType.h_naked), 0.01f);
        Seconds(0.32f * rest);
        Assert.True(desk.CanBuy(CreatureType.h_naked));

        // What the card shows and the desk sells is the same, also while developers have no rests.
        cooldowns.UpdateLastCallTime(CreatureType.h_naked);
        cooldowns.CooldownsEnabled = false;
        Assert.True(desk.CanBuy(CreatureType.h_naked));
        Assert.Equal((true, 0),
            (cooldowns.GetCooldownInfo(CreatureType.h_naked).IsCooldownOver, cooldowns.GetCooldownInfo(CreatureType.h_naked).SecondsLeft));
    }

    [Fact]
    public void The_final_wave_comes_once_after_the_missions_time_and_nobody_comes_after_it()
    {
        Begin(main: "50 z_cop", final: "2 3z_naked");
        int came = 0;
        Battle.RightTeam.Spawner.UnitSpawned += unit =>
        {
            came++;
            unit.Destroy();
        };
        Seconds(179);
        Assert.Equal(3, came);
        Seconds(60);
        Assert.Equal(6, came);
        Assert.True(Battle.RightTeam.Spawner.IsStopped);
    }

    [Fact]
    public void A_loop_that_never_waits_is_reported_by_name_and_one_that_does_may_run_for_ever()
    {
        var checker = new TimelessWhileChecker();
        for (int frame = 0; frame < 2; frame++)
        {
            Frames(1);
            for (int pass = 0; pass < 1001; pass++)
                checker.CheckTimelessWhile(static () => "the constable");
        }
        var error = Assert.Throws<InvalidOperationException>(() => checker.CheckTimelessWhile(static () => "the constable"));
        Assert.EndsWith("the constable", error.Message);
    }
}
