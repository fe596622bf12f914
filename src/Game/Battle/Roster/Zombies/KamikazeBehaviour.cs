using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Walks until he sees an enemy or a base in his way, lights his fuse, rushes, and blows himself up with his only blow.</summary>
[HasPeril(Peril.BlowsItselfUp)]
[BehaviourOf(CreatureType.z_kamikaze)]
public sealed class KamikazeBehaviour : WitchBehaviour
{
    const float RushFactor = 24;

    /// <summary>Whether he has struck, and now blows himself up.</summary>
    bool suicideTrigger;

    protected override bool IgnoreRunToBase => false;
    protected override bool CanWalk => true;
    protected override float RushSpeed => RushFactor * Creature.Speed.DefaultSpeed;

    public override bool CanStrike(ICommonBehaviour target) =>
        base.CanStrike(target) && GameController.Instance.BattleMode.CanExplodeAt(target);

    protected override IEnumerator<float> CoTargetFound()
    {
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayKamikazeCharge(BattleUnit.AudioSource));
        return CoPlayClipOnce(ClipData.HashTargetSelected);
    }

    /// <summary>Does nothing, because the burning fuse is warning enough.</summary>
    protected override void Cry() { }

    protected override IEnumerator<float> CoAttack()
    {
        IsNextMeleeAttackCritical = UseMeleeCriticalAttack();
        Attack(IsNextMeleeAttackCritical);
        suicideTrigger = true;
        MakeFatalDamage(this);
        // A kamikaze that survives its own explosion would retry endlessly within this step.
        yield return Timing.WaitForFrame;
    }

    protected override void Die()
    {
        if (suicideTrigger)
        {
            MarkDisintegrated();
            BattleUnit.ColorController.InstantHide();
            GameController.Instance.BattleEffects.ShowBlast(XYZ);
            SoundManager.TryPlayOn<SoundsBattle>(it => it.SmallExplosion(BattleUnit.AudioSource));
        }

        base.Die();
    }

    public override void SpawnDamageText(int dmg, DamageType dmgType, bool isCritical, ICommonBehaviour? dealer)
    {
        if (dealer != this)
            base.SpawnDamageText(dmg, dmgType, isCritical, dealer);
    }
}
