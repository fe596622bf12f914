using static Skelmoor.ClipData;

namespace Skelmoor;

/// <summary>
/// Something short that a battle shows: blood, dust, a blast. It plays on the battle's clock, so that it keeps pace with the fight and
/// pauses with it, and removes itself.
/// </summary>
public abstract class BaseBattleFx : Component
{
    static readonly int[] numbered = [.. Enumerable.Range(1, 9).Select(static i => Hash(StringFx + i))];

    public Animator Animator { get; private set; } = null!;
    public FigureRenderer Sprite { get; private set; } = null!;

    public bool IsClipEnded => Animator.NormalizedTime >= 1;

    protected override void OnCreate()
    {
        Animator = Object.Require<Animator>();
        Animator.Updating = Updating.FixedStep;
        Sprite = Object.Require<FigureRenderer>();
        Play();
    }

    /// <summary>Plays the figure's only clip, or any one of those that are numbered.</summary>
    void Play()
    {
        if (Animator.HasState(HashFx))
        {
            Animator.Play(HashFx, StartTime);
            return;
        }
        int count = 0;
        while (count < numbered.Length && Animator.HasState(numbered[count]))
            count++;
        if (count == 0)
            throw new InvalidOperationException("FadingBattleFx expect at least one state Fx<N>, object: " + Object.Name);
        Animator.Play(numbered[Luck.Shared.Next(count)], StartTime);
    }
}

/// <summary>An effect that is gone when its clip has been played.</summary>
public sealed class AnimatedBattleFx : BaseBattleFx, IFixedStep
{
    public void OnFixedStep()
    {
        if (IsClipEnded)
            Object.Destroy();
    }
}

/// <summary>An effect that leaves something on the road, which lies there for a while and fades.</summary>
public sealed class FadingBattleFx : BaseBattleFx, IFixedStep
{
    double fadesAt;
    bool fades;

    /// <summary>How long a crack in the road shows, in seconds.</summary>
    public float CrackLifeTime { get; init; } = 5;
    public float HidingLifeTime { get; init; } = 2;

    protected override void OnCreate()
    {
        base.OnCreate();
        fadesAt = Clock.Fixed + CrackLifeTime;
        // Once nothing moves any more, it is drawn beneath all who walk there.
        Object.Add(new ApplyParentByCategory { Category = ApplyParentByCategory.ParentCategory.TimeOrderApplyOnFreeze });
    }

    public void OnFixedStep()
    {
        // A picture that is final needn't be posed again.
        if (IsClipEnded)
            Animator.Enabled = false;
        if (fades || Clock.Fixed < fadesAt - Clock.Rounding)
            return;
        fades = true;
        Sprite.TweenAlpha(0, HidingLifeTime).On(TweenClock.Fixed).OnComplete(Object.Destroy);
    }
}
