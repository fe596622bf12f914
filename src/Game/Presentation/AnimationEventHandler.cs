namespace Skelmoor;

/// <summary>Calls a handler for each event of the animator on the same object. There is one handler per kind.</summary>
public sealed class AnimationEventHandler : Component
{
    public delegate void AnimationEventDelegate();

    Animator? animator;

    /// <summary>Called at each moment marked in the clip, such as a blow or a shot.</summary>
    public AnimationEventDelegate? AnimationEvent { get; set; }

    /// <summary>Called when the picture won't change any more.</summary>
    public AnimationEventDelegate? AnimationFreeze { get; set; }

    public void OnAnimationEvent() => AnimationEvent?.Invoke();

    public void OnAnimationFreeze() => AnimationFreeze?.Invoke();

    protected override void OnCreate() => Connect();

    // Again, in case the animator was added after this component.
    protected override void OnStart() => Connect();

    void Connect()
    {
        if (animator != null)
            return;

        animator = Object.Get<Animator>();
        if (animator == null)
            return;

        animator.Event += OnAnimationEvent;
        animator.Freeze += OnAnimationFreeze;
    }

    protected override void OnDestroy()
    {
        if (animator == null)
            return;

        animator.Event -= OnAnimationEvent;
        animator.Freeze -= OnAnimationFreeze;
    }
}
