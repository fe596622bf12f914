namespace Skelmoor;

/// <summary>A bottle of nitrogen that freezes the units around it, and again after every hit that it survives.</summary>
public sealed class NitrogenBehaviour : BarrelBehaviour
{
    /// <summary>Whether the bottle has frozen the ground at least once.</summary>
    bool wasFreeze;

    /// <summary>The frost of the last hit, which the next one replaces.</summary>
    AoeObject? freezeAOE;

    public override CreatureType CreatureType => CreatureType.item_nitrogen;

    protected override int AnimationAfterInit => ClipData.HashAction;
    protected override Action AnimationAfterInitEvent => Freeze;

    public void Freeze()
    {
        if (!GameController.Instance.Exists())
            throw new InvalidOperationException("GameController is null on NitrogenBehaviour.Freeze()");

        SoundManager.TryPlayAt<SoundsBattle>(XYZ, it => it.NitrogenExplosion());
        freezeAOE = GameController.Instance.AoeTemplates.Spawn(Aoe.Template.Freeze, XYZ, SpawnInfo);
        wasFreeze = true;
    }

    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        // A hit after its death mustn't interrupt its last clip, or remove its last frost.
        if (IsDead)
            return false;

        if (freezeAOE.Exists())
            freezeAOE.Object.Destroy();

        Animator.Play(ClipData.HashAction, ClipData.StartTime);
        return base.Attacked(dealer, damage, dmgType, dmgDirX, options);
    }

    protected override void Die()
    {
        if (!wasFreeze)
            Freeze();

        base.Die();
    }
}
