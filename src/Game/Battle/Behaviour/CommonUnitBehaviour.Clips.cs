using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The unit's animation states, and the routines that play them, in fixed steps.</summary>
public abstract partial class CommonUnitBehaviour
{
    const float ObstaclePauseSeconds = 0.2f;

    // 0 if the figure has no such clip.
    public int ClipMove { get; set; }
    public int ClipResurrect { get; set; }
    protected int ClipDeath { get; set; }

    protected virtual void InitAnimationClips()
    {
        FindMeleeAttackClips(BattleUnit.Animator, MeleeAttackClips);
        ClipMeleeCritical = BattleUnit.GetClip(ClipData.HashMeleeCritical);
        ClipResurrect = BattleUnit.GetClip(ClipData.HashSpawn);
        ClipIdle = BattleUnit.GetClip(ClipData.HashIdle);
        ClipMove = BattleUnit.GetClip(ClipData.HashMove);
        ClipDeath = BattleUnit.GetClip(ClipData.HashDeath);
    }

    /// <summary>Plays the clip as often as the unit's template says.</summary>
    /// <param name="extraStopCondition">called after each repetition; true ends the idling</param>
    protected IEnumerator<float> CoIdle(int clip, Func<bool>? extraStopCondition = null)
    {
        if (!HaveIdle)
        {
            yield return Timing.WaitForFrame;
            yield break;
        }

        for (int i = 0; i < creature.Template.IdleCount; i++)
        {
            yield return Timing.WaitFor(CoPlayClipOnce(clip));
            if (IsDead || extraStopCondition?.Invoke() == true)
                yield break;
        }
    }

    /// <summary>Begins a short pause in front of a fire.</summary>
    protected float CoPlayStupidIdle(int clip) =>
        HaveIdle ? Timing.WaitFor(CoPlayClipByTime(clip, ObstaclePauseSeconds)) : Timing.WaitForFrame;

    /// <param name="onEvent">called at the clip's events</param>
    protected IEnumerator<float> CoPlayClipByTime(int clip, float time, Action? onEvent = null)
    {
        BattleUnit.PlayClip(clip, onEvent);
        double end = Clock.Fixed + time;
        do
            yield return Timing.WaitForFrame;
        while (!Clock.HasReached(end) && !IsDead);

        if (onEvent != null)
            BattleUnit.ClearEventDelegate(clip);
    }

    /// <param name="onEvent">called at the clip's events, unless the unit dies first</param>
    protected IEnumerator<float> CoPlayClipOnce(int clip, Action? onEvent = null)
    {
        BattleUnit.PlayClip(clip, onEvent);

        while (!IsDead)
        {
            yield return Timing.WaitForFrame;
            if (BattleUnit.IsClipEnded)
                break;
        }

        if (onEvent != null)
            BattleUnit.ClearEventDelegate(clip);
    }
}
