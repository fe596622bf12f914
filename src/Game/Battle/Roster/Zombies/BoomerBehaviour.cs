using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Never attacks. He walks up to people, and waits there until they kill him.</summary>
[BehaviourOf(CreatureType.z_boomer)]
public sealed class BoomerBehaviour : BurstingBehaviour
{
    protected override void CustomZombieInit() => FaceMoveDirection();

    /// <summary>He never breaks a barrel on the road, so he would wait in front of it forever.</summary>
    public override bool CanStrike(ICommonBehaviour target) => base.CanStrike(target) && target.Type != UnitType.Support;

    /// <summary>Unlike other zombies, the boomer doesn't wait for the fight to begin.</summary>
    protected override IEnumerator<float> CoMain()
    {
        while (!IsDead)
        {
            SetTarget(Targeter.GetMeleeTarget(Target, ExtraMoveX));

            if (Target != null)
                yield return Timing.WaitFor(CoIdle(ClipIdle));
            else
                yield return Timing.WaitFor(NeedWalk() ? CoWalkOnOrLeaveBattle() : CoRest());
        }
    }

    /// <summary>The boomer is so fat that he always falls on his back.</summary>
    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options) =>
        base.Attacked(dealer, damage, dmgType, -MoveDirectionX, options);

    protected override void Die()
    {
        base.Die();
        FxBoomerPart.SpawnPart(XYZ);
    }

    protected override void OnDieAnimationComplete()
    {
        base.OnDieAnimationComplete();
        if (BattleUnit.Exists())
            BattleUnit.ColorController.InstantHide();
    }
}
