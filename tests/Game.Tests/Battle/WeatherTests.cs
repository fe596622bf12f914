namespace Skelmoor.Tests;

public sealed class WeatherTests : BattleTest
{
    static FxRain Rain => Battle.Weather!.RainEffect.FxRain!;

    static void BeginIn(string weather) => BeginWith($""" "weather": "{weather}" """);

    [Theory]
    [InlineData(CreatureType.h_naked, 0.6f, 0.9f)]
    [InlineData(CreatureType.z_naked, 1.3f, 1.7f)]
    public void A_sandstorm_slows_units_that_walk_against_it_and_speeds_up_those_that_walk_with_it(
        CreatureType type, float min, float max)
    {
        BeginIn("Sandstorm");

        var speed = Put(type, 60).Creature.Speed;
        float farthestFromCalm = 1;
        for (int step = 0; step < 240; step++)
        {
            Steps(1);
            if (MathF.Abs(speed.SpdMultByStorm - 1) > MathF.Abs(farthestFromCalm - 1))
                farthestFromCalm = speed.SpdMultByStorm;
        }

        Assert.InRange(farthestFromCalm, min, max);
    }

    [Fact]
    public void A_unit_that_stops_with_the_storm_behind_it_is_pulled_on_once()
    {
        BeginIn("Sandstorm");

        var zombie = Put(CreatureType.z_cop, 200);
        var speed = zombie.Creature.Speed;
        speed.SetCustomSpeed(0);

        zombie.BattleUnit.PlayClip(ClipData.HashMove);
        Steps(10);
        Assert.True(speed.SpdMultByStorm > 1);

        zombie.BattleUnit.PlayClip(ClipData.HashIdle);
        Assert.Equal(1, speed.SpdMultByStorm);
        zombie.BattleUnit.PlayClip(ClipData.HashIdle);
        Steps(15);

        // the storm pulls him on by 8 units, less his resistance
        Assert.InRange(zombie.XZ.X, 200 - 8, 200 - 6);
    }

    [Fact]
    public void Lightning_comes_about_every_twenty_seconds_and_never_the_same_kind_twice_in_a_row()
    {
        BeginIn("Rain");

        var strikes = new List<(double At, FxRain.LightningTypes Kind)>();
        Rain.Lightning += kind => strikes.Add((Battle.BattleDuration, kind));
        Seconds(170);
        Assert.InRange(strikes.Count, 6, 11);

        Assert.All(strikes.Zip(strikes.Skip(1)), pair =>
        {
            Assert.InRange(pair.Second.At - pair.First.At, 15, 25.1);
            Assert.NotEqual(pair.First.Kind, pair.Second.Kind);
        });
    }

    [Fact]
    public void The_rare_lightning_strike_waits_for_a_unit_and_comes_once()
    {
        // makes what is rare certain
        Settings.Instance.LocalSave.DebugTestRareRandom = true;
        BeginIn("Rain");
        MakeLightning();
        Assert.True(Battle.HumanBase.HealthPoints.IsMax && Battle.ZombieBase.HealthPoints.IsMax);

        var victim = Put(CreatureType.z_cop, 150);
        victim.Creature.HealthPoints = new HealthPoints(9_999, shieldMax: 0);
        victim.Creature.Speed.SetCustomSpeed(0);

        // the fire that lightning causes does less damage
        int strikes = 0;
        victim.WasAttacked += (_, _, damage, _, _, _) => strikes += damage >= 300 ? 1 : 0;
        MakeLightning();
        Assert.Equal(1, strikes);

        static void MakeLightning()
        {
            for (int i = 0; i < 8; i++)
            {
                Rain.PerformLighting();
                Seconds(1);
            }
        }
    }

    [Fact]
    public void After_lightning_the_screen_has_its_old_colours_again()
    {
        BeginIn("Rain");

        var overlay = ScreenColorOverlay.GetOrAdd(Battle.Object.Add<BattleStage>().Camera);
        var before = (overlay.OverlayColor, overlay.Intensity);

        Rain.PerformLighting();
        Steps(2);
        Rain.PerformLighting();
        Steps(1);
        Assert.NotEqual(before, (overlay.OverlayColor, overlay.Intensity));
        Seconds(3);
        Assert.Equal(before, (overlay.OverlayColor, overlay.Intensity));
    }

    [Fact]
    public void Puddles_reflect_each_unit_and_reuse_the_reflections_of_removed_ones()
    {
        var mission = MissionsStorage.Instance.Missions.Values.First(it => it.WeatherType == MissionInfo.WeatherTypes.Rain);
        BeginWith($""" "weather": "{mission.Weather}" """, mission.SetId);
        Battle.Object.Add<BattleStage>();

        int CountReflections() => Rain.Reflections!.Object.Children.Count();

        var first = Put(CreatureType.z_cop, 100);
        Steps(1);

        int reflectionCount = CountReflections();
        first.Destroy();
        Steps(1);

        var second = Put(CreatureType.z_dog, 100);
        Steps(1);
        Assert.Equal(reflectionCount, CountReflections());
        Assert.Contains(Rain.Reflections!.Object.GetInChildren<FigureRenderer>(), it => it.ReflectedAnimator == second.BattleUnit.Animator);
    }

    [Fact]
    public void Every_picture_of_puddles_that_a_mission_names_exists()
    {
        Assert.All(MissionsStorage.Instance.Missions.Values, mission =>
        {
            if (mission.Weather.Split(' ') is [_, var puddles])
                Assert.NotEmpty(new SetBattleResourcesAsset(mission.SetId).Find(puddles)!.Metadata["pools"]);
        });
    }
}
