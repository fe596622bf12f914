using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>With the special power he throws a knife at each new target, with a cooldown.</summary>
[BehaviourOf(CreatureType.h_gorvash)]
public sealed class GorvashBehaviour : HumanBehaviour
{
    static readonly Func<ICommonBehaviour, bool> targetIsNotBaseFilter = it => !UnitsManager.IsBase(it.CreatureType);

    double lastKnifeFixedTime = double.NegativeInfinity;

    bool HasKnifeReady =>
        IsSpecialBought && Clock.HasReached(lastKnifeFixedTime + BattleParams.Instance.GorvashKnifeCooldownSeconds);

    /// <summary>Whether hits of this type push: blows do, thrown knives don't.</summary>
    public override bool IsPushableDamageTypeForCreature(DamageType damageType) => damageType != DamageType.Range;

    protected override IEnumerator<float> CoOnSetNewTarget(ICommonBehaviour target)
    {
        yield return Timing.WaitFor(base.CoOnSetNewTarget(target));
        if (!IsDead && HasKnifeReady && CanHit(target))
            yield return Timing.WaitFor(CoPlayClipOnce(ClipData.HashSuper, () => KnifeThrown(target)));
    }

    bool CanHit(ICommonBehaviour target) => !target.IsDead && Targeter.IsValidDistantTarget(target, targetIsNotBaseFilter);

    /// <summary>Throws a knife, which hits the target at once.</summary>
    void KnifeThrown(ICommonBehaviour target)
    {
        lastKnifeFixedTime = Clock.Fixed;
        if (!CanHit(target))
            return;

        GameController.Instance.BattleEffects.ShowKnife(XYZ, target.XYZ);
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayKnifeThrow(BattleUnit.AudioSource));
        AttackManager.DoAttack(this, target, Creature.MeleeDamage.Value, DamageType.Range, MoveDirectionX);
    }
}
