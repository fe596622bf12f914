namespace Skelmoor.Tests;

public sealed class AnimatorTests : EngineTest
{
    static readonly int idle = Animator.Hash("Idle");
    static readonly int move = Animator.Hash("Move");
    static readonly int melee = Animator.Hash("Melee");
    static readonly int fire = Animator.Hash("Fire");

    /// <summary>Where the game starts its states, as a share of the clip.</summary>
    const float StartTime = 0.0001f;

    readonly Animator animator;
    readonly List<string> events = [];

    public AnimatorTests()
    {
        animator = new SceneObject("doll").Add(new Animator { Figure = Doll.Figure, Enabled = false });
        animator.Event += () => events.Add("event");
        animator.Freeze += () => events.Add("freeze");
    }

    /// <summary>
    /// Each clip takes half a second. "Melee" has a blow and a freeze, "Fire" four shots per loop. "Loot" has an event in its middle, and
    /// another in its last quarter, which is repeated.
    /// </summary>
    [Theory]
    [InlineData("Melee", 0.07f, 10, "event freeze")]
    [InlineData("Melee", 0.21f, 1, "event")]
    [InlineData("Melee", 7f, 1, "event freeze")]
    [InlineData("Fire", 0.0123f, 82, "event event event event event event event event")]
    [InlineData("Fire", 0.125f, 8, "event event event event event event event event")]
    [InlineData("Fire", 1f, 1, "event event event event event event event event")]
    [InlineData("Loot", 0.1f, 10, "event event event event event event")]
    public void Each_event_is_raised_once_a_play_whatever_the_step(string state, float seconds, int steps, string expected)
    {
        animator.Play(Animator.Hash(state), StartTime);

        for (int i = 0; i < steps; i++)
        {
            animator.Advance(seconds);
            // a step without time raises nothing
            animator.Advance(0);
        }

        Assert.Equal(expected, string.Join(' ', events));
        Assert.Equal(StartTime + seconds * steps / 0.5, animator.NormalizedTime, 1e-4);
    }

    [Fact]
    public void At_speed_zero_an_animation_stops_and_raises_no_event()
    {
        animator.Play(melee, 0.4f);
        animator.Speed = 0;
        animator.Advance(5);
        Assert.Empty(events);
        Assert.Equal(0.4f, animator.NormalizedTime);
    }

    [Fact]
    public void A_state_that_an_event_starts_waits_for_the_next_step()
    {
        animator.Event += () => animator.Play(move, StartTime);
        animator.Play(melee);
        animator.Advance(3);
        Assert.Equal((move, StartTime), (animator.State, animator.NormalizedTime));
        Assert.Equal(["event"], events);
    }

    [Fact]
    public void An_error_in_a_handler_stops_neither_the_clip_nor_its_next_event()
    {
        animator.Event += () => throw new InvalidOperationException("blow");
        animator.Play(melee);
        animator.Advance(0.5f);
        Assert.Equal("blow", TakeError().Message);
        Assert.Equal(["event", "freeze"], events);
    }

    [Fact]
    public void A_walk_plays_as_fast_as_the_figure_moves()
    {
        animator.Figure = Doll.Create("giant", scale: 2);
        animator.SetFloat(Animator.Hash("MovePPS"), 22);
        animator.SetFloat(Animator.Hash("Speed"), 0.5f);
        animator.Play(move);
        animator.Advance(1);

        // one play of the clip moves the feet by 44 units: a stride of 20, on legs 1.1 times as long, at double size;
        // this second, at half of 22 units, is a quarter of that
        Assert.Equal(0.25f, animator.NormalizedTime, 1e-5);
    }

    [Fact]
    public void An_animator_advances_by_its_own_clock_and_only_while_it_is_enabled()
    {
        Assert.Equal(idle, animator.State);
        animator.Play(fire);
        Frames(6);
        Assert.Equal(0, animator.NormalizedTime);

        animator.Enabled = true;
        animator.UpdateMode = UpdateMode.FixedStep;
        Frame.Run(0.5 * Clock.StepLength);
        Assert.Equal(0, animator.NormalizedTime);
        Frames(3);

        // three steps of 1/60 s, in a clip of half a second
        Assert.Equal(0.1f, animator.NormalizedTime, 1e-5);

        animator.UpdateMode = UpdateMode.Frame;
        Frame.Run(0.01);
        Assert.Equal(0.12f, animator.NormalizedTime, 1e-5);

        // switched off and on, a figure returns to its default state
        animator.Object.Active = false;
        animator.Object.Active = true;
        Assert.Equal((idle, 0f), (animator.State, animator.NormalizedTime));
        animator.PlayByDefault(melee);
        animator.Object.Active = false;
        animator.Object.Active = true;
        Assert.Equal(melee, animator.State);
    }

    [Fact]
    public void Another_figure_starts_with_its_own_default_state()
    {
        animator.Play(melee, 0.5f);
        animator.Figure = Doll.Create("burning doll", scale: 1);
        Assert.Equal((idle, 0f), (animator.State, animator.NormalizedTime));
        Assert.True(animator.HasState(melee));
        Assert.False(animator.HasState(Animator.Hash("Dance")));
    }

    [Fact]
    public void A_joint_is_mirrored_with_its_figure()
    {
        const float muzzle = 22.584f; // as in the first line of PoseTests
        animator.Object.Position = new(100, 10, 0);
        animator.Play(move);
        Assert.Equal(100 + muzzle, animator.FindJointPosition("flash")!.Value.X, 0.002f);
        animator.Object.Scale = new(-1, 1);
        Assert.Equal(100 - muzzle, animator.FindJointPosition("flash")!.Value.X, 0.002f);
        Assert.Null(animator.FindJointPosition("tail"));
    }

    [Fact]
    public void Animating_many_figures_allocates_nothing()
    {
        for (int i = 0; i < 80; i++)
            new SceneObject("one").Add(new Animator { Figure = Doll.Figure, UpdateMode = UpdateMode.FixedStep }).Play(fire);

        Frames(3);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 60; i++)
            Animator.StepAll(UpdateMode.FixedStep);

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
