namespace Skelmoor.Tests;

public sealed class ScrollBattleTests : BattleTest
{
    static ScrollBattle BeginWithCamera(bool isLargeMission = false)
    {
        Begin();
        new SceneObject("events").Add<TwoFingerInputModule>();

        var camera = new SceneObject("camera").Add<Camera>();
        var scroll = new SceneObject("scroll").Add(new ScrollBattle { Camera = camera, IsLargeMission = isLargeMission });
        Seconds(3);
        return scroll;
    }

    /// <summary>The reach is how far the view can be dragged from its place in the middle. The wider window shows the whole road.</summary>
    [Theory]
    [InlineData(1280, 63, -62, 64)]
    [InlineData(1530, 0, 0, 1)]
    public void The_view_follows_a_drag_to_the_ends_of_the_road_and_springs_back(int width, int reach, float leftmost, float rightmost)
    {
        Screen.Fit(width, 720);

        var scroll = BeginWithCamera();
        var camera = scroll.Camera;
        float restX = camera.Object.Position.X;
        var hand = new Hand();

        hand.Press(200, 400).MoveBy(1000, 0, frames: 5);
        Assert.Equal(leftmost, camera.Object.Position.X, 1f);

        // the second drag starts at the right edge of the window, to reach the other end of the road
        hand.MoveBy(-1100, 0, frames: 5).Release();
        hand.Press(1200, 400).MoveBy(-1000, 0, frames: 5);
        Assert.Equal(rightmost, camera.Object.Position.X, 1f);
        hand.Release().Wait(90);
        Assert.Equal(reach, scroll.HalfElasticZoneSize);
        Assert.Equal(restX, camera.Object.Position.X, 0.2f);

        restX = camera.Object.Position.X;
        scroll.BlockingSemaphore.Block(this);
        hand.Press(200, 400).MoveBy(500, 0, frames: 5);
        Assert.Equal(restX, camera.Object.Position.X);
    }

    /// <summary>The road is visible from -382 on, and continues further to the right in a large mission.</summary>
    [Theory]
    [InlineData(false, 384)]
    [InlineData(true, 720)]
    public void The_mouse_wheel_scrolls_to_the_ends_of_the_road_and_no_further(bool isLargeMission, float rightEnd)
    {
        var camera = BeginWithCamera(isLargeMission).Camera;
        var views = new List<Bounds>();
        var hand = new Hand { AfterFrame = () => views.Add(camera.ViewBounds) }.Hover(600, 400);
        for (int i = 0; i < 20; i++)
            hand.Scroll(i < 10 ? 5 : -5);

        Assert.Equal(-382, views.Min(it => it.Left), 1f);
        Assert.Equal(rightEnd, views.Max(it => it.Right), 1f);
    }

    [Theory]
    [InlineData(-1, 0)]
    [InlineData(0, -1)]
    public void Turning_the_wheel_down_or_swiping_to_the_left_shows_more_of_the_right_as_in_a_list(float wheel, float sideways)
    {
        var camera = BeginWithCamera().Camera;
        float restX = camera.Object.Position.X;
        new Hand().Hover(600, 400);
        Input.Scroll(wheel, sideways);
        Frames(1);
        Assert.True(camera.Object.Position.X > restX);
    }

    [Fact]
    public void An_arrow_key_that_is_released_before_the_next_frame_scrolls()
    {
        var camera = BeginWithCamera().Camera;
        float restX = camera.Object.Position.X;
        Input.Press(Key.Right);
        Input.Release(Key.Right);
        Frames(1, steps: 6);
        Assert.True(camera.Object.Position.X > restX);
    }

    [Fact]
    public void In_the_smallest_window_the_gunner_is_seen_for_as_long_as_her_minigun_is_out()
    {
        Screen.Fit(944, 590);

        var camera = BeginWithCamera().Camera;
        var gunner = ((BattleBus)Battle.BattleBus).Bill!.BattleUnit.Animator.Object;
        float restLeft = camera.ViewBounds.Left;
        XRayManager.Instance.ActivateSpecial(XRayManager.SpecialsType.Minigun, battlePoint: default);
        Seconds(3);
        Assert.True(camera.ViewBounds.Left < restLeft && gunner.WorldPosition.X > camera.ViewBounds.Left + 30);
        Seconds(1 + XRayManager.Instance.Specials[XRayManager.SpecialsType.Minigun].ActionTime);
        Assert.Equal(restLeft, camera.ViewBounds.Left);
    }

    [Fact]
    public void The_space_bar_collects_one_drop_a_press_and_first_what_would_be_lost()
    {
        BeginWithCamera();

        var water = BattleLoot.InBattleItemType.Water;
        FxLoot[] drops = [MakeLoot(BattleLoot.InBattleItemType.Coins), MakeLoot(water), MakeLoot(water)];
        Press(Key.Space);
        Assert.Equal([false, true, false], drops.Select(it => it.IsCollected));
        Press(Key.Space);
        Assert.Equal([false, true, true], drops.Select(it => it.IsCollected));

        // water would now overflow, and the minigun uses up all rage, so only the coins are worth collecting
        drops = [MakeLoot(water), MakeLoot(BattleLoot.InBattleItemType.Rage), drops[0]];
        Battle.LeftTeam.WaterManager.Water.Resource = WaterManager.MaxWater;
        XRayManager.Instance.ActivateSpecial(XRayManager.SpecialsType.Minigun, battlePoint: default);
        Press(Key.Space);
        Press(Key.Space);
        Assert.Equal([false, false, true], drops.Select(it => it.IsCollected));

        static FxLoot MakeLoot(BattleLoot.InBattleItemType type) => FxLoot.Create(default, type, 1);
    }
}
