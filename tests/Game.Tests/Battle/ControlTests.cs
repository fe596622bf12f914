namespace Skelmoor.Tests;

/// <summary>Speed and pauses of a battle, its water, cards and final wave.</summary>
public sealed class ControlTests : BattleTest
{
    static WaterManager Water => Battle.LeftTeam.WaterManager;

    [Fact]
    public void A_battle_stays_paused_until_all_who_paused_it_have_resumed_it_and_then_has_the_speed_set_meanwhile()
    {
        Begin();
        Battle.BattleSpeed = 2;
        Battle.PauseBattle("menu");
        Battle.PauseBattle("driver");
        Battle.BattleSpeed = 250;

        Battle.ResumeBattle("menu");
        // who hasn't paused the battle can't resume it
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

        float secondsPerWater = 10f / BattleParams.Instance.WaterGainSpeedPer10Seconds;
        Seconds(5.1f * secondsPerWater);
        Assert.Equal(15, Water.Water.Resource);

        Seconds(0.5f * secondsPerWater);
        Water.SetActive(false);
        Seconds(10 * secondsPerWater);
        Assert.Equal(15, Water.Water.Resource);

        Water.SetActive(true);
        Seconds(0.5f * secondsPerWater);
        Assert.Equal(16, Water.Water.Resource);

        Water.Water.Resource = 500;
        Assert.Equal(WaterManager.MaxWater, Water.Water.Resource);
    }

    [Fact]
    public void A_card_costs_water_and_has_a_cooldown_which_a_boost_shortens()
    {
        Begin();

        var hireDesk = Battle.HireDesk;
        var cooldowns = Battle.CooldownManager;
        cooldowns.ForceCooldownEnd(CreatureType.h_naked);
        Water.Water.Resource = hireDesk.GetCost(CreatureType.h_naked).Amount * 2 - 1;
        Assert.True(hireDesk.Hire(CreatureType.h_naked));
        cooldowns.ForceCooldownEnd(CreatureType.h_naked);
        Assert.False(hireDesk.Hire(CreatureType.h_naked));

        Water.Water.Resource = 100;
        Assert.True(hireDesk.Hire(CreatureType.h_naked));
        Assert.False(hireDesk.CanBuy(CreatureType.h_naked));

        float cooldown = (float)UnitsManager.GetTemplate(CreatureType.h_naked).Cooldown.TotalSeconds;
        Seconds(0.4f * cooldown);
        cooldowns.ApplyCooldownMult(this, 0.5f);
        Assert.Equal(0.4f, cooldowns.GetCooldownRatio(CreatureType.h_naked), 0.01f);

        // at twice the pace, this is more than the rest
        Seconds(0.32f * cooldown);
        Assert.True(hireDesk.CanBuy(CreatureType.h_naked));

        // the card and the hire desk agree even if a developer has disabled cooldowns
        cooldowns.UpdateLastCallTime(CreatureType.h_naked);
        cooldowns.CooldownsEnabled = false;
        Assert.True(hireDesk.CanBuy(CreatureType.h_naked));
        Assert.True(cooldowns.GetCooldownInfo(CreatureType.h_naked).IsCooldownOver);
        Assert.Equal(0, cooldowns.GetCooldownInfo(CreatureType.h_naked).SecondsLeft);
    }

    [Fact]
    public void The_final_wave_comes_once_after_the_missions_time_and_nobody_comes_after_it()
    {
        Begin(main: "50 z_cop", final: "2 3z_naked");

        int spawned = 0;
        Battle.RightTeam.Spawner.UnitSpawned += unit =>
        {
            spawned++;
            unit.Destroy();
        };

        // the main wave brings one every 50 seconds, and the final one begins after 180
        Seconds(179);
        Assert.Equal(3, spawned);
        Seconds(60);
        Assert.Equal(6, spawned);
        Assert.True(Battle.RightTeam.Spawner.IsStopped);
    }

    [Fact]
    public void A_loop_that_never_waits_is_reported_by_name_and_one_that_does_may_run_for_ever()
    {
        var checker = new TimelessWhileChecker();
        // as many passes in each frame as are allowed
        for (int frame = 0; frame < 2; frame++)
        {
            Frames(1);
            for (int pass = 0; pass < 1001; pass++)
                checker.CheckTimelessWhile(() => "the shooter's loop");
        }

        var error = Assert.Throws<InvalidOperationException>(() => checker.CheckTimelessWhile(() => "the shooter's loop"));
        Assert.EndsWith("the shooter's loop", error.Message);
    }
}
