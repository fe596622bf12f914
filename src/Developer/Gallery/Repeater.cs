namespace Skelmoor.Debugging;

/// <summary>Plays a state again some time after it ended, so that a blow needn't be clicked each time.</summary>
sealed class Repeater : Component, IFrame
{
    const float RestInPlays = 0.6f;

    public required Animator Animator { get; init; }

    public void OnFrame()
    {
        if (!Animator.Repeats && Animator.NormalizedTime > 1 + RestInPlays)
            Animator.Play(Animator.State);
    }
}
