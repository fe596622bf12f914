using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The bandits' truck as the enemy's base. Destroying it wins the battle. It also decides when the truck makes an attack run.
/// </summary>
public sealed class BanditTruckBehaviour : CommonBaseBehaviour
{
    public const float TruckWidth = 246, TruckDepth = 10;

    const float SecondsPerExplosion = 0.3f, ExplosionSize = 1.2f;

    /// <summary>Height of the middle of its body over its wheels.</summary>
    const float BodyHeight = 48;

    static readonly Vector3 barPosition = new(-84, 152, 0);

    public BanditTruckController Truck { get; private set; } = null!;

    /// <summary>Seconds that the truck has waited since its last attack run.</summary>
    public float AttackTimer { get; private set; }

    public override CreatureType CreatureType => CreatureType.z_base;
    public override bool CanHeal => base.CanHeal && GameController.Instance.IsInProgress;

    protected override void OnCreate() => Truck = Object.Require<BanditTruckController>();

    public void InitTruck(Spawner.SpawnInfo spawnInfo, int hp)
    {
        Init(spawnInfo);
        Width = TruckWidth;
        Depth = TruckDepth;
        HealthPoints = new HealthPoints(hp, shieldMax: 0);
        HealthBar = GameController.Instance.BattleEffects.CreateBaseBar(Object, barPosition, isEnemy: true);
        HealthBar?.Init(HealthPoints, big: true);

        BlinkMasks.AddRange(Truck.Body.Object.GetInChildren<SpriteRenderer>());
        Type = UnitType.Base;
        GameController.Instance.UnitRegister.RegisterUnit(this);
        InitSounds();
        SoundManager.Instance?.AddBattleAudioChecker(Truck.CarAudioSource, isGamePaused => !isGamePaused);

        Truck.CreateBanditBill();
        Truck.ListenHpChange();

        this.RunRoutineOnSceneObject(CoMain(), Segment.FixedStep);
        var crumbleRoutine = CoCrumbleWhenAbandoned(Truck.Spawner, damage => TakeDamage(damage, XYZ));
        this.RunRoutineOnSceneObject(crumbleRoutine, Segment.FixedStep);
    }

    IEnumerator<float> CoMain()
    {
        while (!IsDead)
        {
            // During a cutscene, the time until the next attack runs at half speed. The truck's only mission has none so far.
            if (GameController.Instance.CutsceneManager?.MainCutscene != null)
                yield return Timing.WaitForFrame;
            if (Truck.CarState == CommonCar.State.Waiting && GameController.Instance.IsInProgress)
                UpdateAttack();

            yield return Timing.WaitForFrame;
        }
    }

    void UpdateAttack()
    {
        // Once all bandits are out, the truck stops attacking. Otherwise a team of shooters would never destroy it.
        if (Truck.Spawner.HaveWavesEnded)
        {
            Truck.BanditBill?.SetShouldEngage(false);
            return;
        }

        int cooldown = BattleParams.Instance.BanditTruckAttackCooldown;
        AttackTimer += Clock.Step;
        if (AttackTimer <= cooldown)
            return;

        AttackTimer -= cooldown;
        Truck.CarState = CommonCar.State.Moving;
    }

    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        PlayBarricadeAttackedSound();
        if (IsDead || !GameController.Instance.IsInProgress || Truck.CarState is CommonCar.State.Slows or CommonCar.State.MoveBack)
            return false;

        if (options.TransformPosition is { } marker)
            SpawnSparkOnHit(marker.WorldPosition);

        base.Attacked(dealer, damage, dmgType, dmgDirX, options);

        var hitPosition = options.TransformPosition?.WorldPosition ?? dealer?.XYZ ?? XYZ;
        return TakeDamage(damage, hitPosition + new Vector3(20, 0, 0), options.DamagePastShield);
    }

    /// <returns>whether the truck is destroyed</returns>
    bool TakeDamage(int damage, Vector3 position, bool pastShield = false)
    {
        HealthPoints.Subtract(damage, pastShield);
        DoBlinkOnHit();
        SpawnDamageTextOnHit(position, damage);
        Truck.ShakeCarcassOnHit();

        if (!IsDead)
            return false;

        Collapse(CoExplosions());
        return true;
    }

    IEnumerator<float> CoExplosions()
    {
        yield return MakeExplosion(-70, 15);
        Truck.BanditBill?.SetShouldEngage(false);
        Truck.CarState = CommonCar.State.MoveBack;
        yield return MakeExplosion(0, 10);
        yield return MakeExplosion(-35, 12);
        RaiseExplosionsFinished();
    }

    /// <returns>the wait until the next explosion</returns>
    float MakeExplosion(float x, float y)
    {
        PlayBarricadeExplosionSound();
        if (BattleEffects.IsShown)
            BlastChain.Show(Truck.Body.Object.WorldPosition + new Vector3(x, BodyHeight + y, -1), ExplosionSize);

        return Timing.WaitForSeconds(SecondsPerExplosion);
    }
}
