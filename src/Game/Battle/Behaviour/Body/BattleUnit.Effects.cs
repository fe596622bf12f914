namespace Skelmoor;

/// <summary>What shows on somebody besides himself. Nothing of it decides anything.</summary>
public sealed partial class BattleUnit
{
    public enum GlowType { Red, Blue }

    FxBlackSmoke? blackSmoke;

    /// <summary>Sparks around him: a shield that was given, or poison.</summary>
    public void SetShieldEffects(bool isActive) => GameController.Instance.BattleEffects.SetShield(this, isActive);

    public void SetBonusRageEffects(bool isActive) => GameController.Instance.BattleEffects.SetRage(this, isActive);

    public void SetGlowEffect(bool isActive, GlowType glowType) => GameController.Instance.BattleEffects.SetGlow(this, isActive, glowType);

    /// <summary>A sign over his head.</summary>
    public void StartMoraleIndication(FearAndRageAnimation.AnimationType type) => GameController.Instance.BattleEffects.StartIndication(this, type);

    public void StopMoraleIndication(FearAndRageAnimation.AnimationType type) => GameController.Instance.BattleEffects.StopIndication(this, type);

    public void StopAllMoraleIndications() => GameController.Instance.BattleEffects.StopIndications(this);

    void OnWasAttacked(ICommonBehaviour? dealer, ICommonBehaviour attacked, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        if (dmgType != DamageType.Fire || !GameController.Instance.FireManager.IsTargetBurning(attacked))
            return;
        ColorController.UpdateFireColor(instant: false);
        if (!blackSmoke.Exists())
            blackSmoke = GameController.Instance.BattleEffects.MakeBlackSmoke(SpriteContainer);
    }

    void OnFreezeEffectChanged(ICommonBehaviour behaviour)
    {
        if (behaviour.IsFrozen)
            KillSmoke();
    }

    public void KillSmoke()
    {
        blackSmoke?.Kill();
        blackSmoke = null;
    }
}
