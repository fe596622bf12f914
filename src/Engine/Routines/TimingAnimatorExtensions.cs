using Skelmoor.Engine;

namespace Skelmoor.Skedra;

/// <summary>
/// Lets a routine play an animator's state and wait for it. The animator must be disabled, because the wait itself advances it on the
/// clock of the routine's segment.
/// </summary>
public static class TimingAnimatorExtensions
{
    /// <summary>Plays a state and waits for its end. Throws if the state changes meanwhile.</summary>
    public static float WaitPlayOnce(this Animator animator, int clip, float startFromSeconds = 0) =>
        Timing.WaitFor(CoPlayOnce(animator, clip, startFromSeconds));

    public static float WaitPlayForFrames(this Animator animator, int clip, int frames) =>
        Timing.WaitFor(CoPlayUntil(animator, clip, step => step >= frames));

    public static float WaitPlayForSeconds(this Animator animator, int clip, float duration)
    {
        double end = Timing.ExactTime + duration - Clock.Tolerance;
        return Timing.WaitFor(CoPlayUntil(animator, clip, _ => Timing.ExactTime >= end));
    }

    /// <summary>Plays a state and waits until another one starts.</summary>
    public static float WaitPlayForever(this Animator animator, int clip) => Timing.WaitFor(CoPlayUntil(animator, clip, _ => false));

    static IEnumerator<float> CoPlayOnce(Animator animator, int clip, float from)
    {
        Play(animator, clip, from);

        while (animator.NormalizedTime < 1)
        {
            yield return Timing.WaitForFrame;
            animator.Advance(Timing.DeltaTime);
            if (animator.State != clip)
                throw new InvalidOperationException($"clip changed from {clip} to {animator.State}");
        }
    }

    /// <param name="isFinished">called at every step, with the step's number</param>
    static IEnumerator<float> CoPlayUntil(Animator animator, int clip, Func<int, bool> isFinished)
    {
        Play(animator, clip, from: 0);

        for (int step = 0; !isFinished(step) && animator.State == clip; step++)
        {
            // Like in CoPlayOnce, the clip first advances after a wait.
            if (step > 0)
                animator.Advance(Timing.DeltaTime);

            yield return Timing.WaitForFrame;
        }
    }

    static void Play(Animator animator, int clip, float from)
    {
        if (animator.Enabled)
        {
            const string message = "Animator component must be disabled";
            Log.Error($"{message}: {animator.Object}");
            throw new InvalidOperationException(message);
        }

        animator.PlayFrom(clip, from);

        // Half a step ahead, so that rounding can't repeat or drop the last picture.
        animator.Advance(Timing.DeltaTime / 2);
    }
}
