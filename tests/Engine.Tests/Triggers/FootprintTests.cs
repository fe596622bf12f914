namespace Skelmoor.Tests;

public sealed class FootprintTests : EngineTest
{
    const int Bullets = 1, Bodies = 2;

    readonly List<string> hits = [];

    public FootprintTests() => TriggerSystem.AllowCollision(Bullets, Bodies);

    /// <param name="z">depth of the road; the height above the road (50) doesn't matter</param>
    static Footprint AddBody(string name, float x, float z = 0, int layer = Bodies) =>
        new SceneObject(name) { Position = new(x, 50, z), Layer = layer }.Add(new Footprint { Radius = 5 });

    Footprint AddBullet(float x)
    {
        var bullet = new SceneObject("bullet") { Position = new(x, 0, 0), Layer = Bullets }.Add(new Footprint { Radius = 1 });
        bullet.Entered += body => hits.Add(body.Object.Name);
        return bullet;
    }

    /// <summary>Returns the names of the bodies that bullets have hit since the last check.</summary>
    string TakeHits()
    {
        string names = string.Join(' ', hits);
        hits.Clear();
        return names;
    }

    [Fact]
    public void A_trigger_reports_a_body_once_until_they_separate()
    {
        var body = AddBody("body", 0);
        AddBody("other layer", 0, layer: Bullets);

        var bullet = AddBullet(0);
        Frames(3);
        Assert.Equal("body", TakeHits());

        // a body or a bullet that was switched off counts as new
        body.Enabled = false;
        Frames(1);
        body.Enabled = true;
        Frames(2);
        bullet.Object.Active = false;
        Frames(1);
        bullet.Object.Active = true;
        Frames(2);
        Assert.Equal("body body", TakeHits());

        bullet.Object.Position = new(100, 0, 0);
        Frames(1);
        Assert.Equal("", TakeHits());
        bullet.Object.Position = default;
        Frames(1);
        Assert.Equal("body", TakeHits());
    }

    [Fact]
    public void A_fast_trigger_reports_all_bodies_on_its_way_the_nearest_first()
    {
        AddBody("far", 80);
        AddBody("near", 40);
        AddBody("twin", 40);
        AddBody("aside", 60, z: 7); // more than both radii together
        AddBody("beyond", 120);

        var bullet = AddBullet(0);
        Frames(1);
        bullet.Object.Position = new(100, 0, 0);
        Frames(1);
        Assert.Equal("near twin far", TakeHits());
        Frames(2);
        Assert.Equal("", TakeHits());
    }

    [Fact]
    public void A_trigger_that_is_destroyed_by_its_first_hit_reports_no_second_one()
    {
        AddBody("first", 0);
        AddBody("second", 0);

        var bullet = AddBullet(0);
        bullet.Entered += _ => bullet.Object.Destroy();
        Frames(2);
        Assert.Equal("first", TakeHits());
    }

    /// <summary>The box reaches 10 units from the middle, and its rounded edge 5 further. The last number is a share of the path.</summary>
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
    public void A_box_trigger_reports_only_bodies_in_it_and_is_mirrored_with_its_object()
    {
        var car = AddBullet(0);
        car.Radius = 0;
        car.Size = new(10, 40);
        car.Center = new(60, 0);
        AddBody("behind", -60);
        AddBody("ahead", 60, z: 22); // beyond the box, but within the body's own radius
        Frames(1);
        Assert.Equal("ahead", TakeHits());
        car.Object.Scale = new(-1, 1);
        Frames(1);
        Assert.Equal("behind", TakeHits());
    }
}
