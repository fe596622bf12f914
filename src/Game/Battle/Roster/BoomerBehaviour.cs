namespace Skelmoor;

/// <summary>Never strikes. He walks up to people, stands there, and bursts when they kill him: three times, wider each time.</summary>
public sealed class BoomerBehaviour : ZombieBehaviour
{
    int expStrength = 1;

    protected override void CustomZombieInit() => LookAhead();

    /// <summary>He waits for nobody.</summary>
    protected override IEnumerator<float> CoBeforeMainLoop()
    {
        yield break;
    }

    protected override IEnumerator<float> CoAttack() => CoIdle(ClipIdle);

    /// <summary>So fat that he always falls on his back.</summary>
    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options) =>
        base.Attacked(dealer, damage, dmgType, -MoveDirectionX, options);

    protected override void Die()
    {
        MarkDisintegrated();
        base.Die();
        FxBoomerPart.Throw(XYZ);
        GameController.Instance.BattleEffects.SpawnBloodExplosion(XYZ);
    }

    protected override void OnDieAnimEvent()
    {
        var info = new DamageExplosion.ExplosionInfo(expStrength, this, Creature!.Template.MeleeDamage.Value);
        DamageExplosion.Make(XYZ).InitUnitExplosion(info);
        expStrength++;
    }

    protected override void OnDieAnimationComplete()
    {
        if (BattleUnit.Exists())
            BattleUnit.ColorController.InstantHide();
    }
}
