namespace Skelmoor.Debugging;

/// <summary>Repeats a state some time after it has ended, so that an attack needn't be clicked each time.</summary>
sealed class Repeater : Component, IFrameHandler
{
    /// <summary>The pause before the state is repeated, as a share of its length.</summary>
    const float PauseShare = 0.6f;

    public required Animator Animator { get; init; }

    public void OnFrame()
    {
        if (!Animator.Loops && Animator.NormalizedTime > 1 + PauseShare)
            Animator.Play(Animator.State);
    }
}
