using Skelmoor.SaveGame;

namespace Skelmoor.Tests;

public sealed class BattleEndTests : BattleTest
{
    const int LastBossMissionId = 808;

    static ISaveable[] Progress =>
    [
        MissionsStorage.Instance, StarsManager.Instance, FeaturesLocker.Instance, MoneyManager.Instance, ItemStorage.Instance,
        TilesStorage.Instance, RankStorage.Instance, TutorialStorage.Instance, SetManager.Instance,
    ];

    /// <summary>Begins a mission of the game as a new player would, with only his own units.</summary>
    static void BeginAsNewPlayer(int missionId = MissionsStorage.FirstMissionId)
    {
        foreach (var progress in Progress)
        {
            progress.CleanupBeforeOnLoad();
            progress.OnLoad(SaveGameLoaders.Default, SaveGameLoaders.Default);
        }

        GameController.Settings.SetCampaign(MissionsStorage.Instance.Missions[missionId]);
        BeginWithSettings();
    }

    /// <summary>Plays until the battle is decided, and then for another minute.</summary>
    /// <returns>how often the result was due</returns>
    static int PlayToEndAndCountResults()
    {
        int resultCount = 0;
        Battle.ResultDue += () => resultCount++;

        while (Battle.IsInProgress && Battle.BattleDuration < 600)
            Seconds(1);

        Seconds(60);
        return resultCount;
    }

    [Fact]
    public void After_a_win_people_get_on_one_by_one_and_then_the_bus_drives_on()
    {
        BeginAsNewPlayer();

        // draws units of a crowd beside their positions, but must not while they get on
        Battle.Object.Add<CrowdSpacing>();
        Seconds(2);

        List<CommonUnitBehaviour> waitingPeople = [Put(CreatureType.h_cop, -120), Put(CreatureType.h_builder, -150, z: 88)];
        for (int i = 0; i < 7; i++)
            waitingPeople.Add(Put(CreatureType.h_naked, 190, z: 40));

        var bus = (BattleBus)Battle.BattleBus;
        DestroyBase(Battle.ZombieBase);

        double decidedAt = Clock.Fixed;
        var boardingTimes = new List<double> { decidedAt };

        Until(() =>
        {
            // a unit's picture disappears as it gets on
            if (waitingPeople.Find(it => !it.BattleUnit.SpriteContainer.Active) is { } passenger)
            {
                waitingPeople.Remove(passenger);
                boardingTimes.Add(Clock.Fixed);
                Assert.InRange(passenger.XZ.X, bus.DoorX - 50, bus.DoorX - 20);
                Assert.Equal(Vector2.Zero, passenger.BattleUnit.VisualOffset);
            }

            return bus.CarState == CommonCar.State.Moving;
        });

        Assert.Empty(waitingPeople);
        Assert.All(boardingTimes.Zip(boardingTimes.Skip(1)), it => Assert.True(it.Second - it.First > 0.2));
        Assert.InRange(boardingTimes[^1] - decidedAt, 0, 5.5);
    }

    [Fact]
    public void After_a_win_the_bus_waits_for_a_parachutist_in_the_air()
    {
        BeginAsNewPlayer();
        Seconds(2);

        Battle.LeftTeam.Spawner.SpawnAction(CreatureType.h_specops, new Vector3(50, 0, 30));
        DestroyBase(Battle.ZombieBase);
        Until(() => Battle.BattleBus is { CarState: CommonCar.State.Moving });
        Assert.False(Battle.UnitRegister.LeftUnits.OfType<SpecopsBehaviour>().Single().BattleUnit.SpriteContainer.Active);
    }

    [Fact]
    public void The_result_comes_even_if_a_unit_cannot_reach_the_bus()
    {
        BeginAsNewPlayer();
        Seconds(2);

        var stuckUnit = Put(CreatureType.h_naked, 100);
        DestroyBase(Battle.ZombieBase);
        stuckUnit.Object.Active = false;

        bool isDue = false;
        Battle.ResultDue += () => isDue = true;

        // the bus waits for eight seconds at most
        Seconds(12);

        Assert.True(isDue);
    }

    [Fact]
    public void The_reward_that_a_victory_shows_is_given_once_on_the_map()
    {
        BeginAsNewPlayer();

        bool isDue = false;
        Battle.ResultDue += () => isDue = true;
        DestroyBase(Battle.ZombieBase);

        var missions = MissionsStorage.Instance;
        Assert.Equal((1, 3), (missions[1].Wins, missions[1].Stars));

        string[] foundItems = [.. Battle.BattleLoot.ActualMissionItemsReward!.Reward.ItemsList.Select(it => it.Id)];
        Assert.NotEmpty(foundItems);
        Seconds(15);
        Assert.True(isDue);
        Assert.Equal(0, MoneyManager.Instance.Coins);

        var shownReward = missions.GetPendingReward(missions.FirstMission);
        var givenReward = missions.GiveAllRewardsForCompletedMission(missions.TakeMissionToReward()!);
        Assert.Equal(shownReward, givenReward);
        Assert.Equal(foundItems, givenReward.ItemsList.Select(it => it.Id));
        Assert.Equal(missions.FirstMission.FirstCoins, MoneyManager.Instance.Coins);
        Assert.Null(missions.TakeMissionToReward());
    }

    [Fact]
    public void The_result_comes_even_if_the_loot_never_opens()
    {
        BeginAsNewPlayer();

        bool isDue = false;
        Battle.ResultDue += () => isDue = true;
        DestroyBase(Battle.ZombieBase);
        Seconds(1.5f);
        Scene.Find("loot item")!.Destroy();

        // the battle waits 20 seconds for the loot
        Seconds(15);
        Assert.False(isDue);
        Seconds(10);
        Assert.True(isDue);
    }

    [Fact]
    public void Zombies_that_die_because_the_barricade_fell_count_as_no_kills()
    {
        BeginAsNewPlayer();
        Put(CreatureType.h_cop, -100);

        for (int i = 0; i < 5; i++)
            Put(CreatureType.z_naked, 60 + 10 * i);

        int killed = 0;
        Battle.RightTeam.TeammateDied += _ => killed++;

        DestroyBase(Battle.ZombieBase);
        Seconds(4);

        Assert.Equal((0, 0), (Battle.UnitRegister.RightUnits.Count, killed));
        Assert.Contains(Battle.LeftTeam.TeamUnits, it => it.CreatureType == CreatureType.h_cop);
    }

    /// <summary>The player has far too many units for the first mission, so the bus loses no health with any seed.</summary>
    [Theory]
    [InlineData(100, 3)]
    [InlineData(99.5, 2)]
    [InlineData(30.5, 2)]
    [InlineData(29.5, 1)]
    public void A_won_battle_earns_stars_by_the_health_that_the_bus_has_left(float percentLeft, int stars)
    {
        BeginAsNewPlayer();

        var health = Battle.HumanBase.HealthPoints;
        health.Subtract((int)MathF.Ceiling(health.Current * (100 - percentLeft) / 100), pastShield: true);

        for (int i = 0; i < 12; i++)
            Put(CreatureType.h_builder, -120 + 10 * i, z: 4 + 7 * i);

        Assert.Equal(1, PlayToEndAndCountResults());

        Assert.True(Battle.IsTeamWon(UnitTeam.Left));

        var record = MissionsStorage.Instance[1];
        Assert.Equal((1, 1, stars), (record.Attempts, record.Wins, record.Stars));
    }

    [Fact]
    public void A_player_who_hires_nobody_loses_and_only_an_attempt_is_counted()
    {
        BeginAsNewPlayer(missionId: 110);

        Assert.Equal(1, PlayToEndAndCountResults());

        Assert.True(Battle.IsTeamWon(UnitTeam.Right));

        var missions = MissionsStorage.Instance;
        Assert.Equal((1, 0, 0), (missions[110].Attempts, missions[110].Wins, missions[110].Stars));
        Assert.Equal((110, 0), (missions.LastPlayedMissionId, missions.MissionIdToGiveReward));
        Assert.True(Battle.RightTeam.Spawner.IsStopped);
    }

    /// <summary>Where bandits defend the barricade, the zombies of the last wave are on neither side.</summary>
    [Theory]
    [InlineData("60 z_naked")]
    [InlineData("60 b_naked")]
    public void The_barricade_crumbles_only_after_the_last_wave_is_dead(string mainWave)
    {
        Begin(main: mainWave);
        Battle.ZombieSpawner.Stop();
        var dog = Battle.ZombieSpawner.SpawnUnit(new Spawner.Options(CreatureType.z_dog, 200, 40, level: 0) { FromFinalWave = true })!;
        Seconds(5);
        Assert.True(Battle.ZombieBase.HealthPoints.IsMax);

        Kill(dog);
        Until(() => Battle.IsTeamWon(UnitTeam.Left), seconds: 20);
    }

    /// <summary>The defeat screen shows how much health the barricade had left.</summary>
    [Fact]
    public void The_barricade_loses_no_health_after_a_defeat()
    {
        Begin(main: "", barricade: 800);
        Put(CreatureType.h_builder, 180);

        var health = Battle.ZombieBase.HealthPoints;
        Until(() => health.Current < 600);
        DestroyBase(Battle.HumanBase);

        int healthAtDefeat = health.Current;
        Seconds(10);
        Assert.Equal(healthAtDefeat, health.Current);
    }

    [Fact]
    public void The_last_blow_against_the_last_boss_wins_and_the_bus_stays_where_it_is()
    {
        BeginAsNewPlayer(LastBossMissionId);
        Assert.Null(Battle.RightTeam.Base);
        Seconds(3);

        float stop = Battle.BattleBus.Object.Position.X;
        var boss = Battle.RightTeam.TeamUnits.Single(it => it.CreatureType == CreatureType.z_cephalopoda);

        AttackManager.DoAttackPastShield(Battle.HumanBase, boss, 9_999_999, DamageType.Melee, dmgDirX: 1);
        Seconds(0.1f);

        // although he has yet to sink, because the player may leave meanwhile
        Assert.True(Battle.IsTeamWon(UnitTeam.Left));
        Assert.Equal(1, PlayToEndAndCountResults());
        Assert.Equal(stop, Battle.BattleBus.Object.Position.X);
    }
}
