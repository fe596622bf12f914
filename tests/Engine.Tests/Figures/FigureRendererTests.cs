namespace Skelmoor.Tests;

public sealed class FigureRendererTests : EngineTest
{
    readonly SpriteBatch batch = new();

    /// <summary>Draws the figure, and returns the number of its visible parts.</summary>
    int CountParts(Renderer renderer)
    {
        batch.Clear();
        renderer.Draw(batch);
        return batch.Count;
    }

    [Fact]
    public void Drawing_a_figure_shows_its_visible_parts_and_allocates_nothing()
    {
        var page = new Texture("page", 8, 8);
        var picture = new Sprite { Name = "part", Texture = page, TextureArea = (0, 0, 8, 8), Size = new(2, 2), Pivot = Vector2.One };
        var it = new SceneObject("it");
        var renderer = it.Add<FigureRenderer>();
        Assert.Equal(0, CountParts(renderer));

        // every part except for the muzzle flash, which none of the doll's clips shows
        var animator = it.Add(new Animator { Figure = Doll.Create("painted doll", scale: 1, picture) });
        int parts = animator.Figure.Bones.Length - 1;
        Assert.Equal(parts, CountParts(renderer));
        Assert.True(renderer.HasShadow);

        long before = 0;
        for (int i = 0; i < 80; i++)
        {
            // in the first steps, .NET loads classes, which may allocate memory
            if (i == 20)
                before = GC.GetAllocatedBytesForCurrentThread();

            if (i % 20 == 0)
                animator.Play(Animator.Hash("Melee"));

            animator.Advance(Clock.Step);
            CountParts(renderer);
        }

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.Equal(parts, CountParts(renderer));
    }
}
