/*
 * Runs a Director with activation and number tracks. At puts an action on the timeline as a Cue
 * that runs when its track activates the container, and the actions and the Stopped event write to
 * one string that shows their order.
 */
namespace Skelmoor.Tests;

public sealed class TimelineTests : EngineTest
{
    readonly Director director;
    string recorded = "";

    public TimelineTests()
    {
        director = new SceneObject("timeline").Add<Director>();
        director.Stopped += () => recorded += "stop";
    }

    sealed class Cue(Action act) : Component
    {
        protected override void OnEnable() => act();
    }

    /// <summary>Adds a clip of a millisecond that calls this action.</summary>
    void At(double second, Action act)
    {
        // Inactive at first, or the cue would run as soon as it is added.
        var container = new SceneObject("cue", active: false);
        container.Add(new Cue(act));
        director.Add(new ActivationTrack(container, second, second + 0.001));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(99)]
    public void Clips_shorter_than_a_step_start_once_and_in_order_even_after_a_jump(double jump)
    {
        At(0.5, () => recorded += "c ");
        At(0, () => recorded += "a ");
        At(0.495, () => recorded += "b ");
        director.Play();

        // The jump of 99 passes all three clips at once, and they must still start by time, not in
        // the order they were added.
        director.Time += jump;
        Frames(60);

        Assert.Equal("a b c stop", recorded);
    }

    [Fact]
    public void A_clip_that_pauses_the_timeline_stops_a_jump_and_starts_only_once()
    {
        At(1, director.Pause);
        At(2, () => recorded += "later ");
        director.Play();
        director.Time = 3;
        Frames(100);
        Assert.Equal((1, ""), (director.Time, recorded));

        // The clip at 1 must not start again, or it would pause the timeline once more and "stop"
        // would never come.
        director.Resume();
        Frames(100);

        Assert.Equal("later stop", recorded);
    }

    [Theory]
    [InlineData(0, 10)]
    [InlineData(1.5, 15)]
    [InlineData(2, 20)]
    [InlineData(3.5, 5)]
    [InlineData(4, 0)]
    public void A_number_is_constant_before_its_first_key_and_interpolated_between_the_others(double time, float expected)
    {
        float number = -1;
        var track = new FloatTrack(value => number = value, TimelineClips.Linear<float>((1, 10), (2, 20), (4, 0)));

        // At 3.5, three quarters of the way from 20 to 0, this gives 5.
        track.Evaluate(time);

        Assert.Equal(expected, number, 3);
    }
}
