using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The states of the unit's figure, and the routines that play one and wait, in fixed steps.</summary>
public abstract partial class CommonUnitBehaviour
{
    const float StupidIdleSeconds = 0.2f;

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

    /// <summary>Plays the clip as many times as this kind of unit idles.</summary>
    /// <param name="extraStopCondition">asked after each time; true ends the idling</param>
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

    /// <summary>Begins a short pause after the unit ran into something.</summary>
    protected float BeginStupidIdle(int clip) => HaveIdle ? Timing.WaitFor(CoPlayClipByTime(clip, StupidIdleSeconds)) : Timing.WaitForFrame;

    /// <param name="onEvent">called at the moments that the clip marks</param>
    protected IEnumerator<float> CoPlayClipByTime(int clip, float time, Action? onEvent = null)
    {
        BattleUnit.PlayClip(clip, onEvent);
        double end = Clock.Fixed + time - Clock.Rounding;
        do
            yield return Timing.WaitForFrame;
        while (Clock.Fixed < end && !IsDead);
        if (onEvent != null)
            BattleUnit.ClearEventDelegate(clip);
    }

    /// <param name="onEvent">called at the moments that the clip marks; not at all if the unit dies before</param>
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
