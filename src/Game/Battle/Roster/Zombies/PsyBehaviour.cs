namespace Skelmoor;

/// <summary>
/// A zombie whose gaze pushes back and hurts everybody in front of him, more strongly at close range. He dies like the pre-alien.
/// </summary>
[HasPeril(Peril.FromAfar)]
[BehaviourOf(CreatureType.z_psy)]
public sealed class PsyBehaviour : PreAlienBehaviour
{
    /// <summary>Units that would be moved less than this aren't hit at all.</summary>
    const float MinPush = 3;

    protected override IEnumerator<float> CoRest() => RollSpecial() ? CoSpecial() : base.CoRest();

    IEnumerator<float> CoSpecial()
    {
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayPsyWindUp(BattleUnit.AudioSource));
        return CoPlayClipOnce(ClipSpecial, AnimationEvent);
    }

    /// <summary>Pushes back and damages the enemies in front of him.</summary>
    void AnimationEvent()
    {
        List<ICommonBehaviour> targets = [.. GetTargets().Where(PushManager.CanApplyPushTo)];
        ApplyPushByZone(XZ, targets, Creature.MeleeDamage.Value);
        BattleExplosions.SpawnPsyDisplacementExplosion(XYZ, BattleUnit.AudioSource);
    }

    void ApplyPushByZone(Vector2 center, List<ICommonBehaviour> targets, int maxDamage)
    {
        var battleParams = BattleParams.Instance;
        foreach (var target in targets)
        {
            int side = target.XZ.X < center.X ? -1 : 1;
            float push = battleParams.PsyPushForce * (battleParams.PsyMaxPushDistance - Vector2.Distance(center, target.XZ));
            if (side != MoveDirectionX || push < MinPush)
                continue;

            float share = push / (battleParams.PsyPushForce * battleParams.PsyMaxPushDistance);
            int damage = (int)MathF.Round(share * maxDamage, MidpointRounding.ToEven);
            // Against the direction of the push, so that the dead fall towards him.
            AttackManager.DoAttack(dealer: null, target, damage, DamageType.Melee, -side, it => it.CausedBy = CreatureType);

            if (!target.IsDead)
                GameController.Instance.PushManager?.ApplyPushTo(target, push, side, push / battleParams.PsyPushSpeed);
        }
    }
}
