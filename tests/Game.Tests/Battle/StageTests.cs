namespace Skelmoor.Tests;

/// <summary>The scenery of a battle, with its crows and leaves.</summary>
public sealed class StageTests : WatchedBattleTest
{
    static SittingCrowsPlace AddCrows() => new SceneObject("crows").Add<SittingCrowsPlace>();

    [Theory]
    [InlineData(CreatureType.h_naked, 1)]
    [InlineData(CreatureType.z_naked, -1)]
    public void Crows_fly_away_from_a_unit_that_walks_into_them_the_nearest_first(CreatureType walker, int sign)
    {
        Begin();

        var place = AddCrows();
        Seconds(1);
        Assert.All(place.Crows, crow => Assert.Equal(0, crow.Direction));

        var nearest = place.Crows.MinBy(crow => sign * crow.RoadPosition.X)!;
        Put(walker, nearest.RoadPosition.X, nearest.RoadPosition.Z);
        Steps(2);
        Assert.Equal(nearest.RoadPosition.X, Assert.Single(place.Crows, crow => crow.Direction != 0).RoadPosition.X);
        Seconds(0.7f);
        Assert.All(place.Crows, crow => Assert.Equal(sign, crow.Direction));
    }

    [Theory]
    [InlineData(CreatureType.item_medkit)]
    [InlineData(CreatureType.item_barrel)]
    [InlineData(CreatureType.item_molotov)]
    public void An_item_that_lands_among_crows_drives_them_away(CreatureType item)
    {
        Begin();
        var place = AddCrows();
        Battle.LeftTeam.Spawner.SpawnAction(item, place.Crows[0].RoadPosition, options: new Spawner.Options(item, x: 0, z: 0, level: 1));
        Seconds(3);
        Assert.DoesNotContain(place.Crows, crow => crow.Direction == 0);
    }

    [Fact]
    public void Crows_fly_away_when_the_battle_is_won()
    {
        Begin();
        var place = AddCrows();
        DestroyBase(Battle.ZombieBase);
        Seconds(1);
        Assert.DoesNotContain(place.Crows, crow => crow.Direction == 0);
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

        var camera = new SceneObject("camera").Add<Camera>();
        var street = new SceneObject("street").Add(new BackgroundManager { Camera = camera });
        street.InitXmas();
        camera.Object.Position = new(50, 0, 0);
        Steps(1);

        var foregrounds = street.Object.Children.Where(it => it.Name == "foreground").ToList();
        Assert.NotEmpty(foregrounds);

        // a fifth further than the camera has moved
        Assert.All(foregrounds, it => Assert.Equal(-10, it.Position.X));
    }

    [Fact]
    public void Every_mission_has_scenery_in_which_something_moves_and_a_sandstorm_hides_the_sky()
    {
        Begin();

        var camera = new SceneObject("camera").Add<Camera>();
        foreach (var mission in MissionsStorage.Instance.Missions.Values)
        {
            var scenery = new SceneObject("scenery").Add(new BackgroundManager { Camera = camera });
            scenery.InitCampaign(mission);
            Assert.All(scenery.Object.Children, layer => Assert.NotEmpty(layer.GetInChildren<SpriteRenderer>()));
            Assert.Equal(mission.WeatherType == MissionInfo.WeatherTypes.Sandstorm, scenery.Object.FindChild("Sky") == null);
            Assert.NotEmpty(scenery.Object.GetInChildren<MovingScenery>());
        }
    }

    [Fact]
    public void Something_moves_in_the_scenery_of_events_and_of_the_arena()
    {
        Begin();

        var stage = Battle.Object.Add<BattleStage>();
        var own = ArenaFightTests.Deck(CreatureType.h_naked);
        var rival = ArenaFightTests.Rival("a", CreatureType.h_naked);
        GameController.Settings.SetPVP(ArenaFightTests.SingleFight(own, rival), isTestBattle: true);

        foreach (var mode in BattleMode.Instances.Values.Where(it => it.IsWeeklyEvent || it.Id == GameController.Mode.PvP))
        {
            stage.Background.Object.Children.ToList().ForEach(it => it.Destroy());
            Steps(1);
            mode.BuildStage(stage);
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
        var scenery = new SceneObject("scenery").Add(new BackgroundManager { Camera = new SceneObject("camera").Add<Camera>() });
        scenery.InitCampaign(MissionsStorage.Instance.Missions[missionId]);
        Assert.Equal(picture, scenery.Object.FindChild("Forest")!.GetInChildren<SpriteRenderer>()[0].Sprite!.Name);
    }
}
