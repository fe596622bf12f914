/*
 * Carries out one melee decision. CoAttackMelee spends it on turning if the target is new;
 * otherwise the main loop waits for CoStrike, whose clip event lands the blow through
 * OnMeleeAttackTriggered.
 */
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The melee attack of people.</summary>
public abstract partial class CommonHumanBehaviour
{
    /// <summary>Turns to a new target, or strikes the current one.</summary>
    /// <param name="clipWait">what the unit plays while it hesitates</param>
    protected virtual float CoAttackMelee(ICommonBehaviour meleeTarget, int clipWait)
    {
        if (TryTurnToNewTarget(meleeTarget, clipWait, out float wait))
            return wait;

        // While this is set, HumanBehaviour doesn't leave the fight for a distant high-priority
        // target.
        IsAttackingMeleeTarget = true;
        return Timing.WaitFor(CoStrike(meleeTarget, clipWait));
    }

    IEnumerator<float> CoStrike(ICommonBehaviour meleeTarget, int clipWait)
    {
        yield return Timing.WaitFor(CoBeforeMeleeAttack(clipWait));
        // Either side may have died during the wait above.
        if (IsDead || meleeTarget.IsDead)
            yield break;

        SpawnBalloon(IsBandit ? UnitReplics.ReplicType.BanditMelee : UnitReplics.ReplicType.HumanMelee);
        // Chosen before the swing and kept in a field, because the sound needs it now and the hit
        // only at the clip's event.
        IsNextMeleeAttackCritical = UseMeleeCriticalAttack();
        if (IsNextMeleeAttackCritical)
            SoundManager.TryPlayOn<SoundsBattle>(it => it.SpecialMeleeHit(this, BattleUnit.AudioSource));

        yield return Timing.WaitFor(CoPerformNonLoopMeleeAttack());
    }

    /// <summary>Plays the whole swing, which hits at the clip's event.</summary>
    protected virtual IEnumerator<float> CoPerformNonLoopMeleeAttack() => CoPlayClipOnce(GetMeleeClip(), OnMeleeAttackTriggered);

    protected virtual void OnMeleeAttackTriggered()
    {
        NoiseEmitter?.EmitNoise(Creature.Template.Noise);
        if (!Attack(IsNextMeleeAttackCritical))
            return;

        // The victim's type picks the line, not the speaker's side; a base gets none.
        if (Target?.Type == UnitType.Zombie)
            SpawnBalloon(UnitReplics.ReplicType.HumanMeleeKill);
        else if (Target?.Type == UnitType.Human)
            SpawnBalloon(UnitReplics.ReplicType.BanditMeleeKill);
    }
}
