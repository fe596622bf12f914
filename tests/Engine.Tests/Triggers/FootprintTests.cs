namespace Skelmoor.Tests;

public sealed class FootprintTests : EngineTest
{
    const int Bullets = 1, Bodies = 2;

    readonly List<string> met = [];

    public FootprintTests() => TriggerSystem.AllowCollision(Bullets, Bodies);

    static Footprint Body(string name, float x, float z = 0, int layer = Bodies) =>
        new SceneObject(name) { Position = new(x, 50, z), Layer = layer }.Add(new Footprint { Radius = 5 });

    Footprint Bullet(float x)
    {
        var bullet = new SceneObject("bullet") { Position = new(x, 0, 0), Layer = Bullets }.Add(new Footprint { Radius = 1 });
        bullet.Entered += body => met.Add(body.Object.Name);
        return bullet;
    }

    /// <summary>Returns the names of the bodies that bullets have hit since the last check.</summary>
    string TakeMet()
    {
        string names = string.Join(' ', met);
        met.Clear();
        return names;
    }

    [Fact]
    public void A_trigger_meets_a_body_once_until_they_part()
    {
        var body = Body("body", 0);
        Body("other layer", 0, layer: Bullets);
        var bullet = Bullet(0);
        Frames(3);
        Assert.Equal("body", TakeMet());

        body.Enabled = false;
        Frames(1);
        body.Enabled = true;
        Frames(2);
        bullet.Object.Active = false;
        Frames(1);
        bullet.Object.Active = true;
        Frames(2);
        Assert.Equal("body body", TakeMet());

        bullet.Object.Position = new(100, 0, 0);
        Frames(1);
        Assert.Equal("", TakeMet());
        bullet.Object.Position = default;
        Frames(1);
        Assert.Equal("body", TakeMet());
    }

    [Fact]
    public void A_fast_trigger_meets_all_bodies_on_its_way_the_nearest_first()
    {
        Body("far", 80);
        Body("near", 40);
        Body("twin", 40);
        Body("aside", 60, 7);
        Body("beyond", 120);
        var bullet = Bullet(0);
        Frames(1);
        bullet.Object.Position = new(100, 0, 0);
        Frames(1);
        Assert.Equal("near twin far", TakeMet());
        Frames(2);
        Assert.Equal("", TakeMet());
    }

    [Fact]
    public void A_trigger_that_is_destroyed_at_its_first_hit_has_no_second_one()
    {
        Body("first", 0);
        Body("second", 0);
        var bullet = Bullet(0);
        bullet.Entered += _ => bullet.Object.Destroy();
        Frames(2);
        Assert.Equal("first", TakeMet());
    }

    [Theory]
    [InlineData(15, 0, 15, 0, 0f)]
    [InlineData(16, 0, 16, 0, null)]
    [InlineData(13, 13, 13, 13, 0f)]
    [InlineData(14, 14, 14, 14, null)] // the corners are round
    [InlineData(30, 0, 0, 0, 0.5f)]
    [InlineData(30, 0, 16, 0, null)]
    [InlineData(-30, 12, 30, 12, 0.257f)]
    [InlineData(0, 27, 27, 0, 0.481f)]
    [InlineData(0, 28, 28, 0, null)]
    public void A_path_touches_a_box_with_round_corners(float fromX, float fromZ, float toX, float toZ, float? when)
    {
        var touch = new RoundedBox(new(10, 10), 5).FindFirstTouch(new(fromX, fromZ), new(toX, toZ));
        Assert.Equal(when ?? -1, touch ?? -1, 0.001f);
    }

    [Fact]
    public void A_trigger_with_a_box_meets_only_bodies_in_it_and_mirrors_with_its_object()
    {
        var car = Bullet(0);
        car.Radius = 0;
        car.Size = new(10, 40);
        car.Center = new(60, 0);
        Body("behind", -60);
        Body("ahead", 60, 22);
        Frames(1);
        Assert.Equal("ahead", TakeMet());
        car.Object.Scale = new(-1, 1);
        Frames(1);
        Assert.Equal("behind", TakeMet());
    }
}
