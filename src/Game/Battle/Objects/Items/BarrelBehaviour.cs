namespace Skelmoor;

/// <summary>A barrel that stands in the way. Whoever comes has to go through it.</summary>
public class BarrelBehaviour : CommonBaseBehaviour
{
    const float BarrelDepth = 19;
    const float BarHeight = 44;

    Footprint boxCollider = null!;

    protected Animator Animator { get; private set; } = null!;

    /// <summary>It belongs to the place, and was there before the bus.</summary>
    public bool IsMissionObject { get; init; }

    /// <summary>A developer has scattered it.</summary>
    public bool IsBuffObject { get; init; }

    public override CreatureType CreatureType => CreatureType.item_barrel;
    public override bool IsHired => !IsMissionObject && !IsBuffObject;

    protected override void OnCreate()
    {
        Animator = ThingBody.AddTo(Object, CreatureType);
        boxCollider = Object.Add(new Footprint { Radius = Animator.Figure!.Radius });
        // One can come nearer than its shape says.
        Width = boxCollider.Radius;
        Depth = BarrelDepth;
    }

    public override void Init(Spawner.SpawnInfo spawnInfo)
    {
        base.Init(spawnInfo);
        Creature = new CreatureInstance(UnitsManager.Instance.GetCreature(CreatureType)!, spawnInfo);
        const BattleItemUpgradeManager.UpgradeType health = BattleItemUpgradeManager.UpgradeType.HitPoints;
        float max = IsMissionObject
            ? BattleItemUpgradeManager.Instance.GetParameterValue(CreatureType, health, 0)
            : spawnInfo.Spawner!.UnitUpgradesProvider.GetItemParameterValue(CreatureType, health, spawnInfo);
        HealthPoints = new HealthPoints((int)max, 0);
        float lift = ApplySpriteOffsetY.Get(Object.WorldDepth);
        HealthBar = GameController.Instance.BattleEffects.MakeBaseBar(Object, new Vector3(0, BarHeight + lift, 0), isEnemy: false);
        HealthBar?.Init(HealthPoints, big: false);
        Masks.Add(Animator.Object.Get<Renderer>()!);
        Type = UnitType.Support;
        GameController.Instance.UnitRegister.RegisterUnit(this);
        Animator.Play(ClipData.HashIdle);
    }

    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        if (IsDead)
            return false;
        int loss = ApplyResistToDamage(dealer, dmgType, damage);
        if (loss > 0)
        {
            HealthPoints.Subtract(loss, options.DamagePastShield);
            DoBlinkOnHit();
            SpawnDamageTextOnHit(XYZ - new Vector3(0, 10, 0), loss);
        }
        base.Attacked(dealer, loss, dmgType, dmgDirX, options);
        if (IsDead)
        {
            Die();
            SoundManager.TryPlayOn<SoundsBattle>(static it => it.BarrelExplosion());
            return true;
        }
        if (options.PlaySound)
            SoundManager.TryPlayOn<SoundsBattle>(static it => it.BarrelHit());
        return false;
    }

    protected virtual void Die()
    {
        Animator.Event += Destroy;
        Animator.Play(ClipData.HashDeath, ClipData.StartTime);
        boxCollider.Enabled = false;
        GameController.Instance.UnitRegister.UnregisterUnit(this);
    }

    public override void Destroy()
    {
        MarkDisintegrated();
        Animator.Event -= Destroy;
        RaiseDied();
        base.Destroy();
    }
}
