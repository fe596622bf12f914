using static Skelmoor.CreatureType;

namespace Skelmoor.Tests;

public sealed class EventBattleTests : BattleTest
{
    static T BeginEvent<T>(GameController.Mode mode) where T : BaseEventController
    {
        GameController.Settings.SetWeeklyEvent(mode);
        GameController.Settings.Deck = [h_naked];
        BeginWithSettings();
        return (T)Battle.BattleMode;
    }

    /// <summary>Kills a unit or destroys a base, as the bus would.</summary>
    static void KillByBus(ICommonBehaviour victim) =>
        AttackManager.DoAttackPastShield(Battle.HumanBase, victim, 999_999, DamageType.Melee, dmgDirX: 1);

    [Fact]
    public void In_CornFarm_a_new_barricade_replaces_each_destroyed_one_and_only_bandits_count()
    {
        var cornFarm = BeginEvent<CornFarmBarricadeController>(GameController.Mode.CornFarm);
        var bandit = Put(b_naked, 100);
        KillByBus(Put(z_naked, 100));

        var gunner = Battle.Object.GetInChildren<EventBillBehaviour>().Single();
        for (int level = 1; level < 15; level++)
        {
            Assert.Equal(WeeklyEventManager.Instance.Config.CornFarm.GetLevel(level).BarricadeHP, Battle.ZombieBase.HealthPoints.Max);
            KillByBus(Battle.ZombieBase);
            Seconds(0.5f);
        }

        KillByBus(bandit);
        Seconds(3);
        Assert.Equal((15, 1), (cornFarm.CurrentBarricadeLevel, cornFarm.ScoreInCurrentBattle));
        Assert.Same(gunner, Battle.Object.GetInChildren<EventBillBehaviour>().Single());

        Until(() => Battle.HasLosingBaseCollapsed, seconds: 310);
    }

    [Theory]
    [InlineData(h_builder)]
    [InlineData(z_naked)]
    public void In_CornFarm_nobody_stays_near_the_gunner_who_has_hit_him_from_behind(CreatureType type)
    {
        BeginEvent<CornFarmBarricadeController>(GameController.Mode.CornFarm);
        var gunner = Battle.Object.GetInChildren<EventBillBehaviour>().Single();
        var unit = Put(type, gunner.XZ.X + 10);
        unit.LookAtDirection(right: false);

        AttackManager.DoAttack(gunner, unit, damage: 1, DamageType.Range, dmgDirX: -1);

        Until(() => MathF.Abs(unit.XZ.X - gunner.XZ.X) > 40, seconds: 8);
    }

    [Fact]
    public void In_CornFarm_each_destroyed_barricade_pays_an_item()
    {
        FreshStart.LoadPlayer();
        BeginEvent<CornFarmBarricadeController>(GameController.Mode.CornFarm);
        // a battle with a given deck is a test battle, which pays nothing
        GameController.Settings.Deck = null;

        int itemCount = ItemStorage.Instance.AvailableItemsCount;
        KillByBus(Battle.ZombieBase);
        KillByBus(Battle.ZombieBase);
        Seconds(4);
        Assert.Equal(itemCount + 2, ItemStorage.Instance.AvailableItemsCount);
    }

    [Fact]
    public void In_WallMart_some_of_the_people_who_get_past_the_zombies_send_back_coins()
    {
        FreshStart.LoadPlayer();
        BeginEvent<WallMartCoinsDropController>(GameController.Mode.WallMart);
        for (int i = 0; i < 20; i++)
            Put(h_naked, 200).RaiseRunAwayEvent();

        Seconds(10);
        Assert.True(MoneyManager.Instance.Coins > 0);
    }

    [Fact]
    public void Halloween_goes_from_wave_to_wave_and_pays_no_more_pumpkins_than_the_daily_cap()
    {
        var halloween = BeginHalloween(h_naked);

        // enough waves to reach the daily cap
        for (int wave = 0; wave < 24; wave++)
        {
            WaitForPlacing(halloween);
            Assert.Equal(wave, halloween.Waves.CurrentWave);

            if (wave == 0)
                Place(halloween, h_naked, cell: 0);

            halloween.Waves.StartBattle();

            Until(() =>
            {
                Array.ForEach([.. Battle.RightTeam.TeamUnits], KillByBus);
                // keeps the one person alive
                Array.ForEach([.. Battle.LeftTeam.TeamUnits.OfType<CommonUnitBehaviour>()], it => it.Heal(9999));
                return halloween.Waves.CurrentWave > wave;
            });
        }

        Assert.Equal(WeeklyEventManager.Instance.Config.Halloween.PumpkinDailyCap, halloween.EventCounters[0].ScoreInCurrentBattle);

        SpawnAndKillRisenZombie();
        Assert.Equal(WeeklyEventManager.Instance.Config.Halloween.PumpkinDailyCap, halloween.EventCounters[0].ScoreInCurrentBattle);

        halloween.DestroyOwnBase();
        Until(() => Battle.HasLosingBaseCollapsed);
    }

    [Fact]
    public void Somebody_who_dies_on_the_way_back_to_his_cell_leaves_it_free()
    {
        var halloween = BeginHalloween(h_naked);
        WaitForPlacing(halloween);
        Place(halloween, h_naked, cell: 0);
        halloween.Waves.StartBattle();

        halloween.Waves.ForceWaveEnd();
        Until(() => halloween.Waves.CurrentWave == 1);
        KillByBus(Battle.LeftTeam.TeamUnits.Single(it => it.CreatureType == h_naked));
        WaitForPlacing(halloween);
        Assert.Empty(halloween.Waves.Deck);
    }

    [Fact]
    public void Halloween_begins_with_water_and_rage_and_brings_water_after_a_wave()
    {
        var halloween = BeginHalloween(h_naked);
        var config = WeeklyEventManager.Instance.Config.Halloween;
        var tanks = Battle.LeftTeam.WaterManager;
        WaitForPlacing(halloween);
        Assert.Equal((config.StartingWater, config.StartingRage), (tanks.Water.Resource, tanks.Rage.Resource));

        halloween.Waves.StartBattle();
        halloween.Waves.ForceWaveEnd();
        Steps(1);
        Assert.Equal(config.StartingWater + config.GetWave(0).Water, tanks.Water.Resource);
    }

    /// <param name="isDriving">whether the minivan is destroyed on its way to the next wave</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_engine_of_a_destroyed_minivan_is_silent(bool isDriving)
    {
        AssetBundleUtils.Register("sounds", SoundTemplates.Find);
        new SceneObject("sounds").Add<SoundManager>().Init();
        var halloween = BeginHalloween(h_naked);
        WaitForPlacing(halloween);

        var van = (MinivanBehaviour)Battle.HumanBase;
        if (isDriving)
        {
            halloween.Waves.StartBattle();
            halloween.Waves.ForceWaveEnd();
            Until(() => van.Minivan.CarAudioSource.IsPlaying);
        }

        DestroyBase(van);
        Until(() => Battle.HasLosingBaseCollapsed);
        Steps(2);
        Assert.False(van.Minivan.CarAudioSource.IsPlaying);
    }

    [Fact]
    public void In_Halloween_some_zombies_drop_water()
    {
        var halloween = BeginHalloween(h_naked);
        WaitForPlacing(halloween);
        halloween.Waves.StartBattle();
        for (int i = 0; i < 60; i++)
            KillByBus(Put(z_naked, 100));

        Until(() => Battle.LootRegister.WaterAndRage.Any());
    }

    [Theory]
    [InlineData(-130, true)]
    [InlineData(0, false)]
    public void In_Halloween_a_medkit_repairs_the_minivan_beside_it(float x, bool isRepaired)
    {
        var halloween = BeginHalloween(h_naked);
        WaitForPlacing(halloween);
        Place(halloween, h_naked, cell: 0);
        halloween.Waves.StartBattle();

        var health = Battle.HumanBase.HealthPoints;
        health.Subtract(100, pastShield: true);
        int before = health.Current;
        Battle.LeftTeam.Spawner.SpawnAction(
            item_medkit, new Vector3(x, 0, GameController.RoadMiddleZ), options: new Spawner.Options(item_medkit, x, z: 0, level: 1));
        Seconds(1);
        Assert.Equal(isRepaired, health.Current > before);
    }

    [Fact]
    public void A_zombie_that_rises_again_drops_another_pumpkin()
    {
        var halloween = BeginHalloween(h_naked);
        SpawnAndKillRisenZombie();
        Assert.Equal(1, halloween.EventCounters[0].ScoreInCurrentBattle);
    }

    static void SpawnAndKillRisenZombie() =>
        KillByBus(Battle.RightTeam.Spawner.SpawnUnit(new Spawner.Options(z_pumpkinNaked, 100, 40, level: 0) { ResurrectCounter = 1 })!);

    /// <summary>Waits until the player may place people for the next wave.</summary>
    static void WaitForPlacing(HalloweenEventController halloween) => Until(() => halloween.Waves.IsInStrategyMode);

    /// <summary>Puts a unit on a cell where the player can place people before a wave.</summary>
    static void Place(HalloweenEventController halloween, CreatureType unit, int cell)
    {
        var button = halloween.Waves.Buttons.First(it => it.Unit.CreatureType == unit);
        halloween.Overlay.Cells.Put(button, halloween.Waves.Cells.Cells[cell]);
    }

    /// <summary>Begins the event with h_naked and this person.</summary>
    static HalloweenEventController BeginHalloween(CreatureType person)
    {
        FontsController.Create();
        FreshStart.LoadPlayer();
        UnitsManager.Instance.SetUnitOwned(person);
        return BeginEvent<HalloweenEventController>(GameController.Mode.Halloween);
    }

    [Fact]
    public void A_wave_ends_when_no_unit_left_on_the_road_would_attack()
    {
        var halloween = BeginHalloween(h_welder);
        WaitForPlacing(halloween);
        Place(halloween, h_welder, cell: 0);
        halloween.Waves.StartBattle();

        // the welder only attacks bases, and the boomer doesn't strike
        Put(z_boomer, -154, z: 9);
        Array.ForEach([.. Battle.RightTeam.TeamUnits.Where(it => it.CreatureType != z_boomer)], KillByBus);
        Until(() => halloween.Waves.CurrentWave == 1, seconds: 60);
    }

    [Fact]
    public void Placing_a_unit_that_would_do_nothing_shows_a_warning()
    {
        var halloween = BeginHalloween(h_welder);
        var messages = WarningMessageManager.Add(halloween.Overlay.Cells.Object).Object;
        WaitForPlacing(halloween);

        foreach (var (cell, unit) in new[] { h_naked, h_welder }.Index())
        {
            Place(halloween, unit, cell);
            Assert.Equal(unit == h_welder, messages.GetInChildren<WarningMessage>().Count > 0);
        }
    }

    [Fact]
    public void No_damage_number_is_left_over_while_time_stands_still_between_waves()
    {
        var halloween = BeginHalloween(h_naked);
        BattleEffects.IsShown = true;

        while (!halloween.Waves.IsInStrategyMode)
        {
            Battle.BattleEffects.ShowDamage(default, 5, x: 0, y: 0);
            Steps(1);
        }

        Assert.Empty(Battle.BattleEffects.EffectsParent.GetInChildren<FxDamageText>());
    }

    [Fact]
    public void No_buff_is_used_up_between_two_waves()
    {
        var halloween = BeginHalloween(h_naked);
        BuffManager.Instance.AddBuffToStorage(BuffManager.Type.EnhancedTeam, 1);
        Assert.Equal(1, TapBuffAndCountLeft());
        WaitForPlacing(halloween);
        Place(halloween, h_naked, cell: 0);
        halloween.Waves.StartBattle();

        bool isOver = false;
        halloween.Waves.WaveEnded += () => isOver = true;

        Until(() =>
        {
            Array.ForEach([.. Battle.RightTeam.TeamUnits], KillByBus);
            return isOver;
        });

        Assert.Equal(1, TapBuffAndCountLeft());
        WaitForPlacing(halloween);
        halloween.Waves.StartBattle();
        Assert.Equal(0, TapBuffAndCountLeft());

        static int TapBuffAndCountLeft()
        {
            Battle.BuffActionsManager.OnBuffClicked(BuffManager.Type.EnhancedTeam);
            return BuffManager.Instance.GetBuffCount(BuffManager.Type.EnhancedTeam);
        }
    }

    [Fact]
    public void A_placed_unit_remembers_the_price_that_was_paid_for_it()
    {
        var halloween = BeginHalloween(h_welder);
        WaitForPlacing(halloween);

        var welderCost = Battle.LeftTeam.CostManager.GetCost(h_welder);
        int paidAmount = welderCost.Amount;
        Place(halloween, h_naked, cell: 0);
        Place(halloween, h_welder, cell: 1);

        // h_naked, who appears first, changes the price of the welder
        Battle.LeftTeam.Spawner.UnitSpawned += _ => welderCost.ChangeCost(newValue: 0, sender: null);
        halloween.Waves.StartBattle();

        var placedWelder = Battle.LeftTeam.TeamUnits.OfType<CommonUnitBehaviour>().First(it => it.CreatureType == h_welder);
        Assert.Equal(paidAmount, placedWelder.SpawnInfo.OnSpawnCost!.Amount);
    }

    [Fact]
    public void Rage_is_sold_only_while_a_card_is_left_that_costs_rage()
    {
        var halloween = BeginHalloween(item_barrel);
        var tanks = Battle.LeftTeam.WaterManager;
        WaitForPlacing(halloween);
        Assert.True(double.IsFinite(tanks.SecondsUntilRageOffer));

        PlaceBarrel(halloween);
        halloween.Waves.StartBattle();
        Assert.True(double.IsInfinity(tanks.SecondsUntilRageOffer));
    }

    [Fact]
    public void A_refund_that_finds_the_tank_filled_up_pays_for_the_next_item()
    {
        var halloween = BeginHalloween(item_barrel);
        var rage = Battle.LeftTeam.WaterManager.Rage;
        WaitForPlacing(halloween);
        PlaceBarrel(halloween);
        rage.Resource = rage.MaxValue;

        var handle = halloween.Overlay.Cells.ItemButtons[0].Picture.FindChild("handle")!;
        ((IPointerClickHandler)handle.Require<PointerEvents>()).OnPointerClick(null!);
        Assert.Empty(halloween.Overlay.Cells.ItemButtons);

        PlaceBarrel(halloween);
        Assert.Equal(rage.MaxValue, rage.Resource);
    }

    static void PlaceBarrel(HalloweenEventController halloween) =>
        halloween.Overlay.Cells.Put(halloween.Waves.Buttons.First(it => it.IsItem), position: default(Vector3));

    [Fact]
    public void A_wave_waits_for_a_corpse_that_will_rise()
    {
        // h_glenn rises from the dead on the player's side
        var halloween = BeginHalloween(h_glenn);
        WaitForPlacing(halloween);
        Place(halloween, h_glenn, cell: 0);
        halloween.Waves.StartBattle();

        bool? isSomebodyUp = null;
        halloween.Waves.WaveEnded += () =>
            isSomebodyUp = Battle.LeftTeam.TeamUnits.OfType<CommonHumanBehaviour>().Any(it => !it.IsDead);
        Array.ForEach([.. Battle.RightTeam.TeamUnits, .. Battle.LeftTeam.TeamUnits.OfType<CommonHumanBehaviour>()], KillByBus);
        Until(() => isSomebodyUp != null);
        Assert.True(isSomebodyUp);
    }

    [Fact]
    public void An_event_that_closes_while_units_are_being_placed_ends_the_battle()
    {
        var halloween = BeginHalloween(h_naked);
        WaitForPlacing(halloween);
        halloween.DestroyOwnBase();
        Until(() => Battle.HasLosingBaseCollapsed);
        Assert.False(halloween.Waves.IsInStrategyMode);
    }

    [Fact]
    public void Burning_ground_wrecks_bodies_and_speech_are_gone_before_the_next_wave()
    {
        BattleEffects.IsShown = true;
        var halloween = BeginHalloween(h_naked);
        WaitForPlacing(halloween);
        Place(halloween, h_naked, cell: 0);
        halloween.Waves.StartBattle();

        var position = new Vector3(200, 0, GameController.RoadMiddleZ);
        halloween.Waves.WaveEnded += () =>
        {
            Battle.AoeTemplates.Spawn(Aoe.Template.Freeze, position, Battle.HumanBase.SpawnInfo);
            BattleEffects.ShowDroppedShield(position, directionX: 1);

            // begins to fade a second before the road is cleared
            var zombie = Put(z_naked, position.X);
            float lifeTime = halloween.Waves.Parameters.DelayBeforeFade;
            Battle.CorpseManager.SpawnCorpse(zombie.SpawnInfo, position, corpseScaleX: 1, lifeTime, UnitRandomizer.Bonus.None);

            // bursts, so that no corpse replaces its body
            KillByBus(Put(z_yellowFat, position.X));

            // longer than the pause between two waves
            FireManager.ShowFlamesOnCorpse(position, seconds: 10);
        };

        var survivor = Battle.LeftTeam.TeamUnits.OfType<CommonHumanBehaviour>().Single();
        halloween.Waves.NewWaveSetup += () =>
        {
            FxBalloon.Spawn(survivor, "Sorry", UnitReplics.ReplicType.Sorry);
            Battle.FireManager.MakeRepeatDamage(survivor, FireManager.DefaultInterval, damageValue: 1, z_firefighter, UnitTeam.Right);
        };

        halloween.Waves.ForceWaveEnd();
        Assert.NotEmpty(Battle.AoeTemplates.Object.Children);

        WaitForPlacing(halloween);
        Assert.Empty(Battle.AoeTemplates.Object.Children);
        Assert.Empty(Battle.CorpseManager.GetCorpsesHolder().Children);
        Assert.DoesNotContain(Battle.Object.GetInChildren<BattleUnit>(), it => it.Behaviour!.IsDead);
        Assert.Empty(Battle.BattleEffects.EffectsParent.GetInChildren<FxBurning>());
        Assert.Empty(survivor.Object.GetInChildren<FxBalloon>());
    }

    [Fact]
    public void In_an_event_all_cards_are_ready_from_the_start()
    {
        GameController.Settings.SetWeeklyEvent(GameController.Mode.CornFarm);
        GameController.Settings.Deck = [h_jailer];
        BeginWithSettings();
        Assert.True(Battle.CooldownManager.IsCooldownOver(h_jailer));
    }

    [Fact]
    public void An_event_that_ends_soon_gives_only_the_warnings_that_are_still_ahead()
    {
        var start = DateTime.UnixEpoch;
        var end = start.AddSeconds(100);
        var schedule = new WECommonBattleController(end, warnings: [TimeSpan.FromMinutes(5), TimeSpan.FromMinutes(1)], start);
        List<string> announcements = [];
        schedule.Warned += remaining => announcements.Add(TimeUtils.GetDurationText(remaining, 2));
        schedule.TimeUp += () => announcements.Add("end");

        for (int second = 0; second < 120; second++)
            schedule.OnDateChanged(start.AddSeconds(second));

        Assert.Equal(["1m 0s", "end"], announcements);
    }

    [Fact]
    public void In_WallMart_only_zombies_killed_before_the_bus_is_destroyed_count()
    {
        var wallMart = BeginEvent<WallMartCoinsDropController>(GameController.Mode.WallMart);
        KillByBus(Put(z_naked, 100));
        KillByBus(Put(h_naked, -100));
        Seconds(1);
        wallMart.DestroyOwnBase();
        KillByBus(Battle.RightTeam.TeamUnits.First());
        Until(() => Battle.HasLosingBaseCollapsed);
        Assert.Equal(1, wallMart.ScoreInCurrentBattle);
    }

    [Fact]
    public void A_wave_of_an_event_is_repeated_as_often_as_its_table_says()
    {
        Assert.Equal("A A B ", BaseEventController.ConcatenateWaves([new("A", 2), new("C", 0), new("B", 1)]));
    }
}
