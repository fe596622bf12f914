namespace Skelmoor.Tests;

/// <summary>The land round a battle, and what lives there.</summary>
public sealed class StageTests : WatchedBattleTest
{
    static SittingCrowsPlace SeatCrows() => new SceneObject("crows").Add<SittingCrowsPlace>();

    [Theory]
    [InlineData(CreatureType.h_naked, 1)]
    [InlineData(CreatureType.z_naked, -1)]
    public void Crows_fly_away_from_a_unit_that_walks_into_them_the_nearest_first(CreatureType walker, int sign)
    {
        Begin();
        var place = SeatCrows();
        Seconds(1);
        Assert.All(place.Crows, static crow => Assert.Equal(0, crow.Sign));
        var nearest = place.Crows.MinBy(crow => sign * crow.Place.X)!;
        Put(walker, nearest.Place.X, nearest.Place.Z);
        Steps(2);
        Assert.Equal(nearest.Place.X, Assert.Single(place.Crows, static crow => crow.Sign != 0).Place.X);
        Seconds(0.7f);
        Assert.All(place.Crows, crow => Assert.Equal(sign, crow.Sign));
    }

    [Theory]
    [InlineData(CreatureType.item_medkit)]
    [InlineData(CreatureType.item_barrel)]
    [InlineData(CreatureType.item_molotov)]
    public void An_item_that_lands_among_crows_drives_them_away(CreatureType thing)
    {
        Begin();
        var place = SeatCrows();
        Battle.LeftTeam.Spawner.SpawnAction(thing, place.Crows[0].Place, options: new Spawner.Options(thing, 0, 0, level: 1));
        Seconds(3);
        Assert.DoesNotContain(place.Crows, static crow => crow.Sign == 0);
    }

    [Fact]
    public void Crows_fly_away_when_the_battle_is_won()
    {
        Begin();
        var place = SeatCrows();
        AttackManager.DoAttack(Battle.HumanBase, Battle.ZombieBase, 9999, DamageType.Melee, 1);
        Seconds(1);
        Assert.DoesNotContain(place.Crows, static crow => crow.Sign == 0);
    }

    [Fact]
    public void The_final_wave_comes_with_30_blown_leaves()
    {
        Begin();
        var stage = Battle.Object.Add<BattleStage>();
        Battle.InitFinalWave();
        Assert.Equal(30, stage.Object.GetInChildren<FxLeaf>().Count);
    }

    [Fact]
    public void In_the_Xmas_event_the_foreground_scrolls_faster_than_the_road()
    {
        Begin();
        var camera = new SceneObject("eye").Add<Camera>();
        var street = new SceneObject("street").Add(new BackgroundManager { Camera = camera });
        street.InitXmas();
        camera.Object.Position = new(50, 0, 0);
        Steps(1);
        Assert.All(street.Object.Children.Where(static it => it.Name == "foreground"), static it => Assert.Equal(-10, it.Position.X));
    }

    [Fact]
    public void Every_mission_has_scenery_in_which_something_moves_and_a_sandstorm_hides_the_sky()
    {
        Begin();
        var camera = new SceneObject("eye").Add<Camera>();
        foreach (var mission in MissionsStorage.Instance.Missions.Values)
        {
            var land = new SceneObject("land").Add(new BackgroundManager { Camera = camera });
            land.InitCampaign(mission);
            Assert.All(land.Object.Children, static layer => Assert.NotEmpty(layer.GetInChildren<SpriteRenderer>()));
            Assert.Equal(mission.WeatherType == MissionInfo.WeatherTypes.Sandstorm, land.Object.FindChild("Sky") == null);
            Assert.NotEmpty(land.Object.GetInChildren<MovingScenery>());
        }
    }

    [Fact]
    public void Something_moves_in_the_scenery_of_events_and_of_the_arena()
    {
        Begin();
        var stage = Battle.Object.Add<BattleStage>();
        var (own, rival) = (ArenaJudgeTests.Deck(CreatureType.h_naked), ArenaJudgeTests.Rival("a", CreatureType.h_naked));
        GameController.Settings.SetPVP(new(PVPBattleSettings.BattleMode.User, own, [rival], -1, 1), isTrial: true);
        foreach (var mode in BattleMode.Examples.Values.Where(static it => it.IsWeeklyEvent || it.Id == GameController.Mode.PvP))
        {
            stage.Background.Object.Children.ToList().ForEach(static it => it.Destroy());
            Steps(1);
            mode.DressStage(stage);
            Assert.True(stage.Background.Object.GetInChildren<MovingScenery>().Count > 0, $"nothing moves in {mode.Id}");
        }
    }

    [Theory]
    [InlineData(1, "stage/part2")]
    [InlineData(109, "set1/works-near")]
    [InlineData(201, "set2/part2")]
    [InlineData(808, "set8/crest-near")]
    public void A_mission_shows_the_skyline_that_it_names_or_else_that_of_its_set(int missionId, string picture)
    {
        Begin();
        var land = new SceneObject("land").Add(new BackgroundManager { Camera = new SceneObject("eye").Add<Camera>() });
        land.InitCampaign(MissionsStorage.Instance.Missions[missionId]);
        Assert.Equal(picture, land.Object.FindChild("Forest")!.GetInChildren<SpriteRenderer>()[0].Sprite!.Name);
    }
}
