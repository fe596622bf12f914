using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Shows animators one after another. Each restarts its current state.</summary>
public sealed class AnimatorsGroup : Component
{
    /// <summary>The animators in order; each has a renderer on the same object.</summary>
    public IReadOnlyList<Animator>? Animators { get; set; }

    /// <summary>Seconds to wait before each animator; 0 for those beyond the list's end.</summary>
    public IReadOnlyList<float>? BeforeAnimatorPlayDelay { get; set; }

    /// <summary>Start time of each state, from 0 to 1; 0 for animators beyond the list's end.</summary>
    public IReadOnlyList<float>? AnimationTimeOffset { get; set; }

    public bool PlayOnCreate { get; set; }
    public bool PlayOnEnable { get; set; }

    protected override void OnCreate()
    {
        if (PlayOnCreate)
            Play();
    }

    protected override void OnEnable()
    {
        if (PlayOnEnable)
            Play();
    }

    public void Play()
    {
        if (Animators == null)
            return;

        foreach (var animator in Animators)
            Switch(animator, on: false);

        this.RunRoutineOnSceneObject(CoPlay(Animators));
    }

    IEnumerator<float> CoPlay(IReadOnlyList<Animator> animators)
    {
        for (int i = 0; i < animators.Count; i++)
        {
            float delay = GetValue(BeforeAnimatorPlayDelay, i);
            if (delay > 0)
                yield return Timing.WaitForSeconds(delay);

            var animator = animators[i];
            int state = animator.State;
            Switch(animator, on: true);
            animator.Play(state, GetValue(AnimationTimeOffset, i));
        }
    }

    static float GetValue(IReadOnlyList<float>? list, int i) => list != null && i < list.Count ? list[i] : 0;

    static void Switch(Animator animator, bool on)
    {
        if (animator.Object.Get<Renderer>() is { } renderer)
            renderer.Enabled = on;

        animator.Enabled = on;
    }
}
