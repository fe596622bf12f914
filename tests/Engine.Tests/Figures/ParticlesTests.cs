/*
 * Checks how long particles live, where they appear and that running them allocates no memory. The
 * tests add the component to a new object, start it with Play or Emit, and advance it by hand, so
 * that ages follow exactly from the steps.
 */
namespace Skelmoor.Tests;

public sealed class ParticlesTests : EngineTest
{
    [Fact]
    public void After_a_stop_existing_particles_live_on_to_their_end()
    {
        var smoke = new SceneObject("smoke").Add(new Particles { Rate = 20, Lifetime = new(0.5f, 1) });
        smoke.Play();

        for (int i = 0; i < 60; i++)
            smoke.Advance(Clock.Step);

        // those of the last half to whole second are left
        Assert.InRange(smoke.Count, 9, 20);

        // The shortest life is 0.5 seconds, so after 0.4 those emitted in the last 0.1 seconds
        // must still be there. After 1.1 seconds even the longest life, 1 second, is over.
        smoke.Stop();
        smoke.Advance(0.4f);
        Assert.NotEqual(0, smoke.Count);
        smoke.Advance(0.7f);
        Assert.Equal(0, smoke.Count);

        // Emit works on stopped particles too, and 0.45 seconds is less than the shortest life.
        smoke.Emit(3);
        smoke.Advance(0.45f);
        Assert.Equal(3, smoke.Count);
    }

    [Fact]
    public void A_trail_begins_where_its_object_is_now()
    {
        var gun = new SceneObject("gun");
        var page = new Texture("page", 8, 8);
        var picture = new Sprite { Name = "puff", Texture = page, TextureArea = (0, 0, 8, 8), Size = new(2, 2), Pivot = Vector2.Zero };
        var smoke = gun.Add(new Particles { Sprite = picture, Lifetime = 1, IsWorldSpace = true });

        // The object moves after the component was added but before the particle is emitted. With
        // a pivot of zero, the lower left corner of the picture is the particle's position.
        gun.Position = new Vector3(100, 50, 0);
        smoke.Emit(1);

        var batch = new SpriteBatch();
        smoke.Draw(batch);
        var bounds = batch.ContentBounds;
        Assert.Equal((100, 50), (MathF.Round(bounds.Left), MathF.Round(bounds.Bottom)));
    }

    [Fact]
    public void Running_particles_allocate_nothing()
    {
        // At 500 per second and at most half a second of life, about 250 exist at once in the long
        // run.
        var snow = new SceneObject("snow").Add(new Particles { Rate = 500, Lifetime = new(0.1f, 0.5f), VelocityX = new(-60, -40) });
        // makes room for more than will ever exist at once
        snow.Emit(600);
        snow.Play();

        long before = 0;
        for (int i = 0; i < 700; i++)
        {
            // in the first steps, .NET loads classes, which may allocate memory
            if (i == 100)
                before = GC.GetAllocatedBytesForCurrentThread();

            snow.Advance(Clock.Step);
        }

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
