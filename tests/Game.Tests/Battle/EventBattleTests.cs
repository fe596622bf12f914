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
    public void In_CornFarm_a_new_barricade_replaces_each_destroyed_one_and_only_bandits_count()
    {
        var camp = BeginEvent<CornFarmBarricadeController>(GameController.Mode.CornFarm);
        var bandit = Put(b_naked, 100);
        Kill(Put(z_naked, 100));
        var gunner = Battle.Object.GetInChildren<EventBillBehaviour>().Single();
        for (int level = 1; level < 15; level++)
        {
            Assert.Equal(WeeklyEventManager.Instance.Config.CornFarm.GetLevel(level).BarricadeHP, Battle.ZombieBase.HealthPoints.Max);
            Kill(Battle.ZombieBase);
            Seconds(0.5f);
        }
        Kill(bandit);
        Seconds(3);
        Assert.Equal((15, 1), (camp.CurrentBarricadeLevel, camp.ScoreInCurrentBattle));
        Assert.Same(gunner, Battle.Object.GetInChildren<EventBillBehaviour>().Single());
        Until(static () => Battle.IsOver, 310);
    }

    [Fact]
    public void Halloween_goes_from_wave_to_wave_and_pays_no_more_pumpkins_than_the_daily_cap()
    {
        var night = BeginNight(h_naked);
        for (int wave = 0; wave < 24; wave++)
        {
            Until(() => night.Waves.IsInStrategyMode);
            Assert.Equal(wave, night.Waves.CurrentWave);
            if (wave == 0)
                night.Overlay.Cells.Put(night.Waves.Buttons[0], night.Waves.Cells.Cells[0]);
            night.Waves.StartBattle();
            Until(() =>
            {
                Array.ForEach([.. Battle.RightTeam.TeamUnits], Kill);
                Array.ForEach([.. Battle.LeftTeam.TeamUnits.OfType<CommonUnitBehaviour>()], static it => it.Heal(9999));
                return night.Waves.CurrentWave > wave;
            });
        }
        Assert.Equal(WeeklyEventManager.Instance.Config.Halloween.PumpkinDailyCap, night.EventCounters[0].ScoreInCurrentBattle);
        KillRisenPumpkin();
        Assert.Equal(WeeklyEventManager.Instance.Config.Halloween.PumpkinDailyCap, night.EventCounters[0].ScoreInCurrentBattle);
        night.DestroyBase();
        Until(static () => Battle.IsOver);
    }

    [Fact]
    public void A_zombie_that_rises_again_drops_another_pumpkin()
    {
        var night = BeginNight(h_naked);
        KillRisenPumpkin();
        Assert.Equal(1, night.EventCounters[0].ScoreInCurrentBattle);
    }

    static void KillRisenPumpkin() =>
        Kill(Battle.RightTeam.Spawner.SpawnUnit(new Spawner.Options(z_pumpkinNaked, 100, 40, 0) { ResurrectCounter = 1 })!);

    static HalloweenEventController BeginNight(CreatureType person)
    {
        _ = new FontsController();
        FreshStart.LoadPlayer();
        UnitsManager.Instance.SetUnitOwned(person);
        return BeginEvent<HalloweenEventController>(GameController.Mode.Halloween);
    }

    [Fact]
    public void A_wave_ends_when_no_unit_left_on_the_road_would_attack()
    {
        var night = BeginNight(h_welder);
        Until(() => night.Waves.IsInStrategyMode);
        night.Overlay.Cells.Put(night.Waves.Buttons.First(static it => it.Unit.CreatureType == h_welder), night.Waves.Cells.Cells[0]);
        night.Waves.StartBattle();
        Put(z_boomer, -154, z: 9);
        Array.ForEach([.. Battle.RightTeam.TeamUnits.Where(static it => it.CreatureType != z_boomer)], Kill);
        Until(() => night.Waves.CurrentWave == 1, 60);
    }

    [Fact]
    public void Placing_a_unit_that_would_do_nothing_shows_a_warning()
    {
        var night = BeginNight(h_welder);
        var said = WarningMessageManager.Add(night.Overlay.Cells.Object).Object;
        Until(() => night.Waves.IsInStrategyMode);
        foreach (var (cell, who) in new[] { h_naked, h_welder }.Index())
        {
            night.Overlay.Cells.Put(night.Waves.Buttons.First(it => it.Unit.CreatureType == who), night.Waves.Cells.Cells[cell]);
            Assert.Equal(who == h_welder, said.GetInChildren<WarningMessage>().Count > 0);
        }
    }

    [Fact]
    public void No_damage_number_is_left_over_while_time_stands_still_between_waves()
    {
        var night = BeginNight(h_naked);
        BattleEffects.IsShown = true;
        while (!night.Waves.IsInStrategyMode)
        {
            Battle.BattleEffects.ShowDamage(default, 5, 0, 0);
            Steps(1);
        }
        Assert.Empty(Battle.BattleEffects.EffectsParent.GetInChildren<FxDamageText>());
    }

    [Fact]
    public void No_buff_is_used_up_between_two_waves()
    {
        var night = BeginNight(h_naked);
        BuffManager.Instance.AddBuffToStorage(BuffManager.Type.EnhancedTeam, 1);
        Assert.Equal(1, LeftAfterTap());
        Until(() => night.Waves.IsInStrategyMode);
        night.Overlay.Cells.Put(night.Waves.Buttons[0], night.Waves.Cells.Cells[0]);
        night.Waves.StartBattle();
        bool isOver = false;
        night.Waves.WaveEnded += () => isOver = true;
        Until(() =>
        {
            Array.ForEach([.. Battle.RightTeam.TeamUnits], Kill);
            return isOver;
        });
        Assert.Equal(1, LeftAfterTap());
        Until(() => night.Waves.IsInStrategyMode);
        night.Waves.StartBattle();
        Assert.Equal(0, LeftAfterTap());

        static int LeftAfterTap()
        {
            Battle.BuffActionsManager.OnBuffClicked(BuffManager.Type.EnhancedTeam);
            return BuffManager.Instance.GetBuffCount(BuffManager.Type.EnhancedTeam);
        }
    }

    [Fact]
    public void A_placed_unit_remembers_the_price_that_was_paid_for_it()
    {
        var night = BeginNight(h_welder);
        Until(() => night.Waves.IsInStrategyMode);
        var welder = Battle.LeftTeam.CostManager.GetCost(h_welder);
        int paid = welder.Amount;
        night.Overlay.Cells.Put(night.Waves.Buttons.First(static it => it.Unit.CreatureType == h_naked), night.Waves.Cells.Cells[0]);
        night.Overlay.Cells.Put(night.Waves.Buttons.First(static it => it.Unit.CreatureType == h_welder), night.Waves.Cells.Cells[1]);
        Battle.LeftTeam.Spawner.UnitSpawned += _ => welder.ChangeCost(0, null);
        night.Waves.StartBattle();
        var seated = Battle.LeftTeam.TeamUnits.OfType<CommonUnitBehaviour>().First(static it => it.CreatureType == h_welder);
        Assert.Equal(paid, seated.SpawnInfo.OnSpawnCost!.Amount);
    }

    [Fact]
    public void A_wave_waits_for_a_corpse_that_will_rise()
    {
        var night = BeginNight(h_glenn);
        Until(() => night.Waves.IsInStrategyMode);
        night.Overlay.Cells.Put(night.Waves.Buttons.First(static it => it.Unit.CreatureType == h_glenn), night.Waves.Cells.Cells[0]);
        night.Waves.StartBattle();
        bool? isSomebodyUp = null;
        night.Waves.WaveEnded += () => isSomebodyUp = Battle.LeftTeam.TeamUnits.OfType<CommonHumanBehaviour>().Any(static it => !it.IsDead);
        Array.ForEach([.. Battle.RightTeam.TeamUnits, .. Battle.LeftTeam.TeamUnits.OfType<CommonHumanBehaviour>()], Kill);
        Until(() => isSomebodyUp != null);
        Assert.True(isSomebodyUp);
    }

    [Fact]
    public void An_event_that_closes_while_units_are_being_placed_ends_the_battle()
    {
        var night = BeginNight(h_naked);
        Until(() => night.Waves.IsInStrategyMode);
        night.DestroyBase();
        Until(static () => Battle.IsOver);
        Assert.False(night.Waves.IsInStrategyMode);
    }

    [Fact]
    public void Burning_and_frozen_ground_is_gone_before_the_next_wave()
    {
        var night = BeginNight(h_naked);
        Until(() => night.Waves.IsInStrategyMode);
        night.Overlay.Cells.Put(night.Waves.Buttons[0], night.Waves.Cells.Cells[0]);
        night.Waves.StartBattle();
        night.Waves.WaveEnded += static () =>
            Battle.AoeTemplates.Spawn(Aoe.Template.Freeze, new Vector3(200, 0, 46), Battle.HumanBase.SpawnInfo);
        night.Waves.ForceWaveEnd();
        Assert.NotEmpty(Battle.AoeTemplates.Object.Children);
        Until(() => night.Waves.IsInStrategyMode);
        Assert.Empty(Battle.AoeTemplates.Object.Children);
    }

    [Fact]
    public void In_an_event_all_cards_are_ready_from_the_start()
    {
        GameController.Settings.SetWeeklyEvent(GameController.Mode.CornFarm);
        GameController.Settings.Deck = [h_jailer];
        BeginAsSet();
        Assert.True(Battle.CooldownManager.IsCooldownOver(h_jailer));
    }

    [Fact]
    public void An_event_that_ends_soon_gives_only_the_warnings_that_are_still_ahead()
    {
        var start = DateTime.UnixEpoch;
        var schedule = new WECommonBattleController(start.AddSeconds(100), [TimeSpan.FromSeconds(300), TimeSpan.FromSeconds(60)], start);
        List<string> heard = [];
        schedule.Warned += left => heard.Add(TimeUtils.GetDurationText(left, 2));
        schedule.TimeUp += () => heard.Add("end");
        for (int second = 0; second < 120; second++)
            schedule.OnDate(start.AddSeconds(second));
        Assert.Equal(["1m 0s", "end"], heard);
    }

    [Fact]
    public void In_WallMart_only_zombies_killed_before_the_bus_is_destroyed_count()
    {
        var hall = BeginEvent<WallMartCoinsDropController>(GameController.Mode.WallMart);
        Kill(Put(z_naked, 100));
        Kill(Put(h_naked, -100));
        Seconds(1);
        hall.DestroyBase();
        Kill(Battle.RightTeam.TeamUnits.First());
        Until(static () => Battle.IsOver);
        Assert.Equal(1, hall.ScoreInCurrentBattle);
        Assert.Equal("A A B ", BaseEventController.ConcatenateWaves([new("A", 2), new("C", 0), new("B", 1)]));
    }
}
