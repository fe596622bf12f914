/*
 * Checks which picture a frame animation shows and which events it raises, in what order. The
 * constructor puts the animation and a sprite renderer on one object, and its two handlers append
 * letters to a shared string. Each test restarts the animation, advances it by hand and compares
 * picture and letters.
 */
namespace Skelmoor.Tests;

public sealed class FrameAnimationTests : EngineTest
{
    static readonly Texture texture = new("door", 4, 4);

    readonly Sprite[] pictures = [.. "abcd".Select(Picture)];

    readonly SpriteRenderer renderer;
    readonly FrameAnimation door;
    string raised = "";

    static Sprite Picture(char name) =>
        new() { Name = $"{name}", Texture = texture, TextureArea = (0, 0, 4, 4), Size = Vector2.One, Pivot = default };

    public FrameAnimationTests()
    {
        var it = new SceneObject("door");
        renderer = it.Add<SpriteRenderer>();
        door = it.Add(new FrameAnimation { Sprites = pictures, FrameSeconds = 0.1f, UpdateMode = UpdateMode.Manual });
        door.Event += () => raised += "e";
        door.LastFrameReached += () => raised += "L";
    }

    /// <summary>"e" is an event, "L" the first arrival at the last picture.</summary>
    [Theory]
    [InlineData(false, 0.35f, 1, "d", "eL")]
    [InlineData(false, 0.05f, 40, "d", "eL")]
    [InlineData(true, 0.06f, 21, "a", "eLeeeee")]
    public void A_frame_animation_ends_or_loops_and_raises_its_events_whatever_the_step(
        bool loops, float seconds, int steps, string shown, string events)
    {
        // When it loops, 21 steps of 0.06 seconds make 1.26 seconds, which is 12 pictures after
        // the start: 12 % 4 = 0, so "a". The "e" comes at 2, 4, 6, 8, 10 and 12, the "L" at 3.
        door.Loop = loops;
        // the start doesn't raise event 0; event 4 is the return to the first of the four pictures
        door.EventFrames = [0, 2, 4];
        Assert.Equal("a", renderer.Sprite!.Name);
        door.Restart();

        for (int i = 0; i < steps; i++)
            door.Advance(seconds);

        Assert.Equal((shown, events), (renderer.Sprite.Name, raised));
        Assert.Equal(!loops, door.Ended);
        Assert.True(door.Playing);
    }

    [Fact]
    public void A_handler_of_the_last_picture_may_reset_the_animation()
    {
        // Runs after the constructor's handler, which has written its "L" by then. The step of 10
        // seconds spans 100 pictures, but the reset in its middle must end it.
        door.LastFrameReached += door.Reset;
        door.Restart();
        door.Advance(10);
        Assert.Equal(("a", "L", false), (renderer.Sprite!.Name, raised, door.Playing));
    }
}
