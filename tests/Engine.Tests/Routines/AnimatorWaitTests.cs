/*
 * Checks how long a routine waits when it plays an animator's state, and what ends the wait early.
 * CountSteps starts a routine with the given wait and runs frames of one fixed step until the
 * routine continues. Nothing here advances the animator, which starts out disabled: the waits have
 * to do it.
 */
using Skelmoor.Skedra;

namespace Skelmoor.Tests;

public sealed class AnimatorWaitTests : EngineTest
{
    static readonly int melee = Animator.Hash("Melee"); // takes half a second
    static readonly int idle = Animator.Hash("Idle");

    readonly Animator animator;

    public AnimatorWaitTests() => animator = new SceneObject("doll").Add(new Animator { Figure = Doll.Figure, Enabled = false });

    /// <summary>Returns how many fixed steps a routine waits in this way. Gives up after 200.</summary>
    int CountSteps(Func<float> wait)
    {
        bool isOver = false;

        IEnumerator<float> Wait()
        {
            yield return wait();
            isOver = true;
        }

        // The routine's first step runs at once, within this call. A wait that is over immediately
        // therefore counts 0 steps, and an error at its start is thrown to the caller.
        Timing.RunRoutine(Wait(), Segment.FixedStep);

        int steps = 0;
        for (; !isOver && steps < 200; steps++)
            Frames(1);

        return steps;
    }

    /// <summary>A second has 60 steps.</summary>
    [Fact]
    public void A_routine_that_plays_a_state_waits_as_long_as_asked()
    {
        Assert.Equal(30, CountSteps(() => animator.WaitPlayOnce(melee)));
        Assert.Equal(15, CountSteps(() => animator.WaitPlayOnce(melee, startFromSeconds: 0.25f)));
        Assert.Equal(0, CountSteps(() => animator.WaitPlayOnce(melee, startFromSeconds: 0.5f)));
        Assert.Equal(0, CountSteps(() => animator.WaitPlayForFrames(melee, 0)));
        // Longer than the 30 steps of the state, whose end doesn't cut the wait short.
        Assert.Equal(40, CountSteps(() => animator.WaitPlayForFrames(melee, 40)));
        Assert.Equal(0, CountSteps(() => animator.WaitPlayForSeconds(melee, 0)));
        Assert.Equal(60, CountSteps(() => animator.WaitPlayForSeconds(melee, 1)));
        // 200 is the limit of CountSteps, so the routine was still waiting.
        Assert.Equal(200, CountSteps(() => animator.WaitPlayForever(melee)));
    }

    [Fact]
    public void Another_state_ends_the_wait_and_is_an_error_if_the_end_was_awaited()
    {
        // Has to be set up first, because CountSteps runs the frames in which the delay passes.
        // Seven steps still find the first state, and the eighth finds the other.
        Timing.CallDelayed(0.1f, () => animator.Play(idle));

        // a delay of six frames ends in the seventh, after its step
        Assert.Equal(8, CountSteps(() => animator.WaitPlayForever(melee)));
        Assert.Empty(Errors);

        Timing.CallDelayed(0.1f, () => animator.Play(idle));
        // The error ends the routine before it can set isOver, so the count runs to its limit and
        // means nothing here. As it happens in a later step, it is collected instead of thrown.
        CountSteps(() => animator.WaitPlayOnce(melee));
        Assert.Equal($"clip changed from {melee} to {idle}", TakeError().Message);
    }

    [Fact]
    public void A_routine_cannot_wait_for_an_animator_that_advances_by_itself()
    {
        animator.Enabled = true;
        Assert.Throws<InvalidOperationException>(() => CountSteps(() => animator.WaitPlayOnce(melee)));
        TakeErrorLines("must be disabled");
    }
}
