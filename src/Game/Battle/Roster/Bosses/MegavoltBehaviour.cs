using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Charges up when other zombies would rest. While he glows, bullets do nothing, and the first other hit brings down lightning on
/// everybody around him. Frost makes him safe to touch.
/// </summary>
[BehaviourOf(CreatureType.z_megavolt)]
public sealed class MegavoltBehaviour : ZombieBehaviour
{
    /// <summary>The maximum time that he stays charged, and how long he can't be hurt after the lightning, in seconds.</summary>
    const float SpecialTime = 20, EffectsPause = 0.1f;

    /// <summary>The fixed time until which this zombie can't be hurt.</summary>
    double immuneUntil = double.MinValue;

    /// <summary>Whether he is charged. The first hit that isn't a bullet ends this.</summary>
    public bool IsCharged { get; private set; }

    protected override IEnumerator<float> CoRest() => RollSpecial() ? CoSpecial() : base.CoRest();

    protected override IEnumerator<float> CoDoActionBeforeAttack(int clipWait) =>
        RollSpecial() ? CoSpecial() : base.CoDoActionBeforeAttack(clipWait);

    IEnumerator<float> CoSpecial()
    {
        BattleUnit.PlayClip(ClipData.HashDischarge);
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayMegavoltCharge(BattleUnit.AudioSource));
        BattleUnit.SetGlowEffect(true, BattleUnit.GlowType.Blue);
        IsCharged = true;

        float secondsLeft = SpecialTime;
        while (!IsDead && IsCharged && secondsLeft > 0)
        {
            yield return Timing.WaitForFrame;
            // While he is frozen, the charge doesn't run out.
            if (!IsFrozen)
                secondsLeft -= Clock.Step;
        }

        IsCharged = false;

        bool isEnraged = !IsDead && Randomizer.CurrentBonus == UnitRandomizer.Bonus.Rage;
        BattleUnit.SetGlowEffect(isEnraged, BattleUnit.GlowType.Red);
    }

    public override float GetResist(DamageType dmgType) => IsCharged && dmgType == DamageType.Range ? 1 : base.GetResist(dmgType);

    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        if (!Clock.HasReached(immuneUntil) || dealer == this)
            return false;
        if (dmgType == DamageType.Range || !IsCharged || IsFrozen)
            return base.Attacked(dealer, damage, dmgType, dmgDirX, options);

        IsCharged = false;
        immuneUntil = Clock.Fixed + EffectsPause;
        GameController.Instance.BattleEffects.fxLightingSpawner.DoLightStikeByUnit(this);

        return false;
    }
}
