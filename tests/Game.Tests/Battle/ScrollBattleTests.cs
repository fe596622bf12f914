namespace Skelmoor.Tests;

public sealed class ScrollBattleTests : BattleTest
{
    public override void Dispose()
    {
        base.Dispose();
        Screen.Fit(1280, 720);
    }

    [Theory]
    [InlineData(1280, 63, -62, 64)]
    [InlineData(1530, 0, 0, 1)]
    public void The_road_follows_the_finger_to_its_ends_and_comes_back(int width, int reach, float leftmost, float rightmost)
    {
        Screen.Fit(width, 720);
        Begin();
        new SceneObject("events").Add<TwoFingerInputModule>();
        var eye = new SceneObject("eye").Add<Camera>();
        var scroll = new SceneObject("scroll").Add(new ScrollBattle { Camera = eye });
        Seconds(3);
        float rest = eye.Object.Position.X;
        var hand = new Hand();

        hand.Press(200, 400).MoveBy(1000, 0, 5);
        Assert.Equal(leftmost, eye.Object.Position.X, 1f);
        hand.MoveBy(-1100, 0, 5).Release().Press(1200, 400).MoveBy(-1000, 0, 5);
        Assert.Equal(rightmost, eye.Object.Position.X, 1f);
        hand.Release().Wait(90);
        Assert.Equal(reach, scroll.HalfElasticZoneSize);
        Assert.Equal(rest, eye.Object.Position.X, 0.2f);

        rest = eye.Object.Position.X;
        scroll.BlockingSemaphore.Block(this);
        hand.Press(200, 400).MoveBy(500, 0, 5);
        Assert.Equal(rest, eye.Object.Position.X);
    }
}
