namespace Skelmoor;

/// <summary>How a unit shows and records the hits that it takes.</summary>
public abstract partial class CommonUnitBehaviour
{
    /// <summary>What a hit splashes. None is ordinary blood.</summary>
    public enum BloodType { None, Poison, Death }

    /// <summary>At this resistance or more, bullets only make sparks.</summary>
    const float BulletproofResist = 0.5f;

    /// <summary>The fixed time until which a risen unit can't be hurt; 0 if it didn't rise from a corpse.</summary>
    double immortalResurrectTimeEnd;

    /// <summary>Direction of the fatal blow; 0 before that.</summary>
    public int FatalDamageDirectionX { get; set; }
    public UnitTeam FatalDamageDealerTeam { get; set; }
    public DamageType FatalDamageType { get; set; }

    /// <summary>Whether the unit has just risen from a corpse, and can't be hurt yet.</summary>
    public bool IsImmortal => !Clock.HasReached(immortalResurrectTimeEnd);

    /// <summary>
    /// Records a fatal blow and raises <see cref="CommonBehaviour.WasAttacked"/>. Derived classes subtract the health first.
    /// </summary>
    /// <returns>false; derived classes return whether the hit killed</returns>
    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        if (IsDead && FatalDamageDirectionX == 0)
        {
            FatalDamageDirectionX = dmgDirX;
            FatalDamageType = dmgType;
            FatalDamageDealerTeam = dealer?.Team ?? UnitTeam.None;
        }

        return base.Attacked(dealer, damage, dmgType, dmgDirX, options);
    }

    /// <summary>Whether a hit causes sparks instead of blood, like a bullet on armour.</summary>
    public bool NeedSparkSpawn(DamageType dmgType) => dmgType == DamageType.Range && GetResist(dmgType) >= BulletproofResist;

    /// <summary>Where the unit is drawn. In a crowd this is slightly beside its real position.</summary>
    public Vector3 VisualXYZ => XYZ + new Vector3(BattleUnit.VisualOffset.X, 0, BattleUnit.VisualOffset.Y);

    /// <summary>Shows the reaction to a hit, with blood or sparks.</summary>
    /// <param name="needSparkSpawn">
    /// whether the hit only makes sparks: always on a closed egg, and otherwise as <see cref="NeedSparkSpawn"/> says
    /// </param>
    public void SpawnDamageEffect(
        ICommonBehaviour? dealer, int damageDirX, int damageValue, DamageType dmgType, bool needSparkSpawn, bool isCritical = false)
    {
        if (damageValue > 0)
            Effects.ShowHitReaction(BattleUnit, damageDirX, dmgType, isCritical);

        bool isBossInvulnerable = dmgType == DamageType.ImmortalBoss;
        if (needSparkSpawn || isBossInvulnerable)
        {
            SpawnSpark(damageDirX);
            return;
        }

        if (dmgType == DamageType.Range)
        {
            bool isFireBullet = dealer?.Creature?.Template.Traits.HasFireBullets == true;
            if (isFireBullet)
                SpawnSwatShot(damageDirX);
            else
                SpawnBloodShot(damageDirX);
        }

        Effects.ShowStarBurst(this, damageDirX, dmgType);
        if (dmgType == DamageType.Melee && dealer is CommonUnitBehaviour striker)
            Effects.ShowSwing(striker, this);

        // Poison that does no damage isn't shown.
        if (damageValue > 0 || dmgType != DamageType.Poison)
            SpawnBlood(damageDirX, GetBloodType(dmgType));
    }

    BloodType GetBloodType(DamageType hit)
    {
        if (IsDead)
            return BloodType.Death;

        return hit == DamageType.Poison ? BloodType.Poison : BloodType.None;
    }

    static BattleEffects Effects => GameController.Instance.BattleEffects;

    // Ordinary hits splash back towards the attacker, hence -directionX below. Sparks fly along with the blow, and so does the blood of
    // critical and fatal hits.

    public void SpawnBloodSplashAndCritText(int directionX)
    {
        Effects.Show("fxBloodSplash", VisualXYZ, x: new FloatRange(-2, 8), y: new FloatRange(41, 49), z: -0.01f, directionX);
        Effects.ShowCriticalHit(this);
    }

    public virtual void SpawnDamageText(int dmg, DamageType dmgType, bool isCritical, ICommonBehaviour? dealer) =>
        Effects.ShowDamage(this, dmg, dmgType, isCritical);

    public void SpawnBloodShot(int directionX) =>
        Effects.Show("fxBloodShot", VisualXYZ, x: new FloatRange(-10, 10), y: new FloatRange(21, 29), z: -0.05f, -directionX);

    /// <summary>Shows the hit of an incendiary bullet.</summary>
    public void SpawnSwatShot(int directionX) =>
        Effects.Show("fxSwatShot", VisualXYZ, x: new FloatRange(-10, 10), y: new FloatRange(21, 29), z: -0.05f, -directionX);

    public void SpawnSpark(int directionX) =>
        Effects.Show("fxBigSpark", VisualXYZ, x: new FloatRange(-2, 2), y: new FloatRange(30, 40), z: -0.03f, directionX);

    public void SpawnBlood(int directionX, BloodType type)
    {
        if (type == BloodType.Death)
            Effects.Show("fxDeathBlood", VisualXYZ, x: new FloatRange(5, 10), y: new FloatRange(-12, -8), z: -0.01f, directionX);
        else if (type == BloodType.Poison)
            Effects.Show("fxPoisonBlood", VisualXYZ, x: new FloatRange(-2, 2), y: new FloatRange(13, 15), z: -0.01f, -directionX);
        else
            Effects.Show("fxCommonBlood", VisualXYZ, x: new FloatRange(-22, 22), y: new FloatRange(21, 29), z: -0.01f, -directionX);
    }
}
