/*
 * Replaces a critical melee attack with a start clip followed by a repeating clip whose events
 * strike the target. The sound isn't driven by that routine but by ClipChangingCallback, which
 * passes clip changes on to the SawSoundController.
 */
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Starts a saw for a critical blow, and hits up to five times with it.</summary>
[BehaviourOf(CreatureType.h_saw)]
public sealed class SawBehaviour : HumanBehaviour
{
    const int MaxHits = 5;

    /// <summary>Null during the base class's set-up, which already starts clips.</summary>
    SawSoundController? sawSoundController;

    bool IsNeedAttackLoopContinue => !IsDead && Target is { IsDead: false } && Targeter.IsTargetInMeleeZone(Target);

    protected override void InitHuman(Spawner.SpawnInfo info)
    {
        base.InitHuman(info);
        sawSoundController = new SawSoundController(this);
    }

    public override void ClipChangingCallback(int clip)
    {
        base.ClipChangingCallback(clip);

        // The idle clip is left out on purpose, as the motor must keep running through it. Any
        // other clip releases the saw, so CoSaw needn't stop the sound itself.
        if (clip == ClipData.HashSpecialStart)
            sawSoundController?.SawStart();
        else if (clip != ClipData.HashSpecialIdle)
            sawSoundController?.SawRelease();
    }

    protected override IEnumerator<float> CoPerformNonLoopMeleeAttack() =>
        IsNextMeleeAttackCritical && IsNeedAttackLoopContinue ? CoSaw() : base.CoPerformNonLoopMeleeAttack();

    IEnumerator<float> CoSaw()
    {
        BattleUnit.PlayClip(ClipData.HashSpecialStart);
        while (IsNeedAttackLoopContinue && !BattleUnit.IsClipEnded)
            yield return Timing.WaitForFrame;

        // The wait above also ends when he dies or the target dies or leaves the melee zone, and
        // then no blow may follow.
        if (!IsNeedAttackLoopContinue)
            yield break;

        int hits = 0;
        // Blows are counted by clip events, not frames, so the loop below ends after the fifth
        // event or as soon as the target is lost.
        BattleUnit.PlayClip(ClipData.HashSpecialIdle, () =>
        {
            OnMeleeAttackTriggered();
            hits++;
        });

        while (IsNeedAttackLoopContinue && hits < MaxHits)
            yield return Timing.WaitForFrame;

        // Detaches the handler on both ways out of the loop, so that it can't strike for an attack
        // that is over.
        BattleUnit.ClearEventDelegate(ClipData.HashSpecialIdle);
    }
}
