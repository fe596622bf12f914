using static Skelmoor.ClipData;

namespace Skelmoor;

/// <summary>
/// A short effect in a battle: blood, dust, an explosion. It plays in battle time, so that it pauses and speeds up with the fight, and
/// removes itself.
/// </summary>
public abstract class BaseBattleFx : Component
{
    static readonly int[] numberedClips = [.. Enumerable.Range(1, 9).Select(i => Hash(StringFx + i))];

    public Animator Animator { get; private set; } = null!;
    public FigureRenderer Sprite { get; private set; } = null!;

    public bool IsClipEnded => Animator.NormalizedTime >= 1;

    protected override void OnCreate()
    {
        Animator = Object.Require<Animator>();
        Animator.UpdateMode = UpdateMode.FixedStep;
        Sprite = Object.Require<FigureRenderer>();
        Play();
    }

    /// <summary>Plays the figure's only clip, or a random one if they are numbered.</summary>
    void Play()
    {
        if (Animator.HasState(HashFx))
        {
            Animator.Play(HashFx, StartTime);
            return;
        }

        int count = 0;
        while (count < numberedClips.Length && Animator.HasState(numberedClips[count]))
            count++;

        if (count == 0)
            throw new InvalidOperationException("FadingBattleFx expect at least one state Fx<N>, object: " + Object.Name);

        Animator.Play(numberedClips[GameRandom.Shared.Next(count)], StartTime);
    }
}

/// <summary>An effect that is removed at the end of its clip.</summary>
public sealed class AnimatedBattleFx : BaseBattleFx, IFixedStepHandler
{
    public void OnFixedStep()
    {
        if (IsClipEnded)
            Object.Destroy();
    }
}

/// <summary>An effect that leaves something on the road, which fades after a while.</summary>
public sealed class FadingBattleFx : BaseBattleFx, IFixedStepHandler
{
    double fadeTime;
    bool isFading;

    /// <summary>How long the effect is fully visible, and then how long it fades, in seconds.</summary>
    public float CrackLifeTime { get; init; } = 5;
    public float HidingLifeTime { get; init; } = 2;

    protected override void OnCreate()
    {
        base.OnCreate();
        fadeTime = Clock.Fixed + CrackLifeTime;
        // Once the animation has stopped, the effect is drawn beneath all units.
        Object.Add(new ApplyParentByCategory { Category = ApplyParentByCategory.ParentCategory.TimeOrderApplyOnFreeze });
    }

    public void OnFixedStep()
    {
        // A finished picture needn't be updated again.
        if (IsClipEnded)
            Animator.Enabled = false;

        if (isFading || !Clock.HasReached(fadeTime))
            return;

        isFading = true;
        Sprite.TweenAlpha(0, HidingLifeTime).On(TweenClock.Fixed).OnComplete(Object.Destroy);
    }
}
