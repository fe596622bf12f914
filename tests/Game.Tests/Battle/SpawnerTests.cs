using static Skelmoor.CreatureType;

namespace Skelmoor.Tests;

/// <summary>Which units the spawners add, when, where and on which side.</summary>
public sealed class SpawnerTests : BattleTest
{
    /// <summary>All spawned units, as "z_cop@10": type and second of the battle.</summary>
    readonly List<string> spawned = [];
    readonly List<Spawner.Options> requests = [];

    /// <summary>Records each spawned unit, and removes it at once.</summary>
    ZombieSpawner Watch(ZombieSpawner spawner)
    {
        spawner.UnitSpawned += unit =>
        {
            spawned.Add($"{unit.CreatureType}@{Math.Round(Battle.BattleDuration)}");
            requests.Add(unit.SpawnInfo.Options);
            unit.Destroy();
        };

        return spawner;
    }

    /// <summary>Adds a watched spawner that hasn't started yet, next to the barricade's own.</summary>
    ZombieSpawner AddSpawner() => Watch((ZombieSpawner)Battle.CreateZombieSpawner(UnitTeam.Right, CreatureUpgradesProvider.Zombie).Spawner);

    /// <summary>The final wave begins at the mission's time; 0 is the end of one round of the main wave.</summary>
    [Theory]
    [InlineData("z_naked 10 z_cop", "", 0, 25, "z_naked@0 z_cop@10 z_naked@10 z_cop@20 z_naked@20")]
    [InlineData("10 z_naked -4 10 z_cop 60", "", 0, 25, "z_naked@10 z_cop@16")]
    [InlineData("10 z_naked 19 z_cop 1", "5 5 z_dog", 0, 70, "z_naked@10 z_cop@29 z_dog@40")]
    [InlineData("10 z_naked", "z_dog 3 z_dog", 15, 40, "z_naked@10 z_dog@15 z_dog@18")]
    public void Waves_keep_their_times(string main, string final, int missionTime, int seconds, string expected)
    {
        Begin();
        AddSpawner().BeginSpawn(startWave: "", spawnUnderRoad: "", main, final, missionTime);
        Seconds(seconds);
        Assert.Equal(expected, string.Join(' ', spawned));
    }

    [Fact]
    public void A_wave_without_a_pause_is_logged_and_gets_one()
    {
        Begin();
        AddSpawner().BeginSpawn(startWave: "", spawnUnderRoad: "", mainWave: "z_naked", finalWave: "z_dog", missionTimeSeconds: 7);
        Seconds(8);
        Assert.Contains("A repeated wave needs a pause: z_naked", Lines);
        Assert.Equal(["z_naked@0", "z_naked@5", "z_dog@7"], spawned);
    }

    [Theory]
    [InlineData(0, "z_naked@0 z_naked@5 z_cop@15")]
    [InlineData(8, "z_naked@0 z_naked@13")]
    public void A_spawner_that_is_restarted_begins_its_wave_again(int secondsStopped, string expected)
    {
        Begin();

        var spawner = AddSpawner();
        spawner.BeginSpawn(startWave: "", spawnUnderRoad: "", mainWave: "z_naked 10 z_cop 60", finalWave: "", missionTimeSeconds: 0);
        Seconds(5);
        spawner.Stop();
        Seconds(secondsStopped);
        spawner.Restart();
        Seconds(11 - secondsStopped);
        Assert.Equal(expected, string.Join(' ', spawned));
    }

    [Fact]
    public void Skeletons_rise_in_the_far_half_of_the_road_until_the_waves_stop()
    {
        Begin();

        var spawner = Watch(Battle.ZombieSpawner);
        spawner.Object.Add<SkeletonSpawner>().Init("8 z_naked^2");
        Seconds(17);
        spawner.Stop();
        Seconds(17);
        Assert.Equal(["z_naked@8", "z_naked@16"], spawned);

        // between the middle of the road and the barricade
        Assert.All(requests, it => Assert.True(it is { Level: 2, X: >= 22 and <= 211, ResurrectFrom: not null }));
    }

    [Theory]
    [InlineData("60 z_naked", UnitTeam.Right)]
    [InlineData("60 b_naked", UnitTeam.Neutral)]
    public void Zombies_are_neutral_in_a_mission_of_bandits(string main, UnitTeam team)
    {
        Begin(main: main);
        var dog = Battle.RightTeam.Spawner.SpawnUnit(new Spawner.Options(z_dog, 300, 40, level: 0) { FromFinalWave = true })!;
        Assert.Equal(team, dog.Team);
        Assert.Equal(team, Spawner.GetSpawnTeamForUnit(z_naked, UnitTeam.Left));
        Assert.Equal(UnitTeam.Right, Spawner.GetSpawnTeamForUnit(b_naked, UnitTeam.None));
    }

    [Fact]
    public void A_unit_above_the_highest_level_is_refused()
    {
        Begin();
        int highest = BattleParams.Instance.MaxZombieLevel;
        Assert.Equal(highest, Put(z_naked, 0, level: highest).SpawnInfo.Options.Level);

        var error = Assert.Throws<InvalidOperationException>(() => Put(z_naked, 0, level: highest + 1));
        Assert.Equal($"Level of z_naked is larger than {highest}", error.Message);
    }
}
