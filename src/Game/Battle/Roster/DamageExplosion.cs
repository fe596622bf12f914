namespace Skelmoor;

/// <summary>A unit whose explosions also poison.</summary>
public interface IPoisonExplosionApplyer
{
    int PoisonDamage { get; }
}

/// <summary>An explosion on the road. It hurts all units that it touches while it lasts, on either side, but no bases.</summary>
public sealed class DamageExplosion : Component, IFixedStepHandler
{
    /// <param name="DamageValue">the damage of an explosion of medium strength</param>
    public sealed record ExplosionInfo(int Strength, CommonUnitBehaviour Dealer, int DamageValue)
    {
        /// <summary>Units that aren't hit. The list is read during the explosion, so later entries count too.</summary>
        public List<CommonBehaviour>? IgnoreTargets { get; init; }
        public UnitTeam? IgnoreTeam { get; init; }
    }

    public const int MaxUnitExplosionStrength = 3;

    const float UnitExplosionSeconds = 0.1f;
    const int LightingDmg = 300, LightingExpRadius = 50;

    /// <summary>Range of a unit's explosion of strength 1, 2 or 3, and the factor on its damage.</summary>
    static readonly (float Radius, float DamageFactor)[] strengths = [(20, 2), (40, 1), (100, 0.5f)];

    CommonBehaviour? dealer;

    /// <summary>Null for lightning.</summary>
    ExplosionInfo? info;
    DamageType damageType;
    int damage;
    double end;

    /// <summary>Creates an explosion. Call one of the two Init… methods right afterwards.</summary>
    public static DamageExplosion Create(Vector3 position) =>
        new SceneObject("explosion") { Position = position, Layer = BattleLayers.AllAttacker }.Add<DamageExplosion>();

    public void InitUnitExplosion(ExplosionInfo explosion)
    {
        if (explosion.Strength < 1 || explosion.Strength > MaxUnitExplosionStrength)
            throw new InvalidOperationException(
                $"DamageExplosion unexpected strength: {explosion.Strength}; dealer: {explosion.Dealer.CreatureType}");

        info = explosion;

        var (radius, damageFactor) = strengths[explosion.Strength - 1];
        int value = (int)MathF.Round(damageFactor * explosion.DamageValue, MidpointRounding.ToEven);
        Begin(explosion.Dealer, DamageType.Explosion, value, radius, UnitExplosionSeconds);
        BlastVisuals.ShowBurst(Object.WorldPosition, explosion.Strength, radius, isPoison: dealer is IPoisonExplosionApplyer);
    }

    /// <summary>Starts the explosion of a lightning strike.</summary>
    public void InitLightingExplosion(CommonBehaviour? dealer, float explosionTime)
    {
        Begin(dealer, DamageType.Fire, LightingDmg, LightingExpRadius, explosionTime);
        BlastVisuals.ShowLightning(Object.WorldPosition, LightingExpRadius);
    }

    void Begin(CommonBehaviour? dealer, DamageType damageType, int damage, float radius, float seconds)
    {
        this.dealer = dealer;
        this.damageType = damageType;
        this.damage = damage;
        end = Clock.Fixed + seconds;
        Object.Add(new Footprint { Radius = radius }).Entered += OnEntered;
    }

    public void OnFixedStep()
    {
        if (Clock.HasReached(end))
            Object.Destroy();
    }

    void OnEntered(Footprint other)
    {
        if (other.Object.GetInParents<CommonBehaviour>() is not { } target || target.Type == UnitType.Base)
            return;

        bool isIgnored = info?.IgnoreTargets?.Contains(target) == true || info?.IgnoreTeam == target.Team;
        if (isIgnored)
            return;

        int direction = target.XZ.X > Object.WorldPosition.X ? 1 : -1;
        AttackManager.DoAttack(dealer, target, damage, damageType, direction);

        if (dealer is IPoisonExplosionApplyer poisoner)
            GameController.Instance.PoisonManager?.MakeRepeatDamage(target, poisoner.PoisonDamage);
    }
}
