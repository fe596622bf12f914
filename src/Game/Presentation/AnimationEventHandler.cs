namespace Skelmoor;

/// <summary>
/// Calls a handler when the animator beside it reaches a marked moment of its clip. There is one handler of each kind.
/// </summary>
public sealed class AnimationEventHandler : Component
{
    public delegate void AnimationEventDelegate();

    Animator? animator;

    public AnimationEventDelegate? AnimationEvent { get; set; }
    public AnimationEventDelegate? AnimationFreeze { get; set; }

    public void OnAnimationEvent() => AnimationEvent?.Invoke();

    public void OnAnimationFreeze() => AnimationFreeze?.Invoke();

    protected override void OnCreate() => Connect();

    // Once more, for an animator that was added after this component.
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
