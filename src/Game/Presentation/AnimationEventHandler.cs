namespace Skelmoor;

/// <summary>
/// Stands beside an animator and hands the moments that its clips mark to the handler that was put here. Assigning replaces
/// the handlers before it.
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

    /// <summary>By now the animator is there, even if it was added later.</summary>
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
