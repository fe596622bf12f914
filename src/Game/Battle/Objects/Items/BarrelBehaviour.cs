namespace Skelmoor;

/// <summary>A barrel that blocks the way: enemies have to destroy it to get past.</summary>
public class BarrelBehaviour : DestructibleItem
{
    const float BarrelDepth = 19;

    /// <summary>What happens at the event of the current clip.</summary>
    Action? onClipEvent;

    /// <summary>Whether the barrel belongs to the mission, and was on the road from the start.</summary>
    public bool IsMissionObject { get; set; }

    /// <summary>Whether a developer's tool placed the barrel.</summary>
    public bool IsBuffObject { get; set; }

    /// <summary>The type of the barrel, for types without their own class.</summary>
    public CreatureType Kind { get; init; } = CreatureType.item_barrel;

    public override CreatureType CreatureType => Kind;
    public override bool IsDeployed => !IsMissionObject && !IsBuffObject;

    /// <summary>The clip that the barrel plays after landing.</summary>
    protected virtual int AnimationAfterInit => ClipData.HashIdle;

    /// <summary>What happens at the event of the clip after landing; null for nothing.</summary>
    protected virtual Action? AnimationAfterInitEvent => null;

    /// <summary>A mission's own barrel is the same for every player, whatever his upgrades.</summary>
    protected override float MaxHealth => IsMissionObject
        ? BattleItemUpgradeManager.Instance.GetParameterValue(CreatureType, BattleItemUpgradeManager.UpgradeType.HitPoints, itemLevel: 0)
        : base.MaxHealth;

    protected override void OnCreate()
    {
        base.OnCreate();
        Animator.Event += () => onClipEvent?.Invoke();
        // Attackers can get closer than its shape suggests.
        Width = Footprint.Radius;
        Depth = BarrelDepth;
    }

    public override void Init(Spawner.SpawnInfo spawnInfo)
    {
        base.Init(spawnInfo);
        Animator.Play(AnimationAfterInit);
        onClipEvent = AnimationAfterInitEvent;
    }

    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        if (IsDead)
            return false;

        int damageTaken = ApplyResistToDamage(dealer, dmgType, damage);
        if (damageTaken > 0)
        {
            HealthPoints.Subtract(damageTaken, options.DamagePastShield);
            DoBlinkOnHit();
            SpawnDamageTextOnHit(XYZ + new Vector3(0, DefaultDamageTextOffsetY, 0), damageTaken);
        }

        base.Attacked(dealer, damageTaken, dmgType, dmgDirX, options);

        if (IsDead)
        {
            Die();
            SoundManager.TryPlayAt<SoundsBattle>(XYZ, it => it.BarrelExplosion());
            return true;
        }

        if (options.PlaySound)
            SoundManager.TryPlayAt<SoundsBattle>(XYZ, it => it.BarrelHit());

        return false;
    }

    protected virtual void Die()
    {
        PlayDeath();
        Footprint.Enabled = false;
        GameController.Instance.UnitRegister.UnregisterUnit(this);
    }

    protected void PlayDeath()
    {
        Animator.Play(ClipData.HashDeath, ClipData.StartTime);
        onClipEvent = DeadComplete;
    }

    void DeadComplete() => Destroy();

    public override void Destroy()
    {
        MarkDisintegrated();
        onClipEvent = null;
        RaiseDied();
        base.Destroy();
    }
}
