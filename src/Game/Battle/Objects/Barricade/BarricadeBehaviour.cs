using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The barricade at the right end of the road. Enemies come from behind it, and destroying it wins the battle.
/// <see cref="BarricadeVisuals"/> shows it.
/// </summary>
public sealed class BarricadeBehaviour : CommonBaseBehaviour
{
    public const float BarricadeWidth = 88, BarricadeDepth = 1000;

    const float BarX = 10, BarY = 146;

    /// <summary>The explosions that destroy the barricade. The third leaves only a wreck.</summary>
    static readonly BlastChain.Blast[] explosions = [new(-35, 35, 0.85f), new(18, 90, 0.95f), new(-8, 58, 1.55f), new(5, 28, 1.05f)];

    BarricadeVisuals visuals = null!;
    bool makeImmortalAfterBattleEnd;
    float? delayedDestroyAfterExplosions;

    public override CreatureType CreatureType => CreatureType.z_base;
    public ZombieSpawner ZombieSpawner { get; private set; } = null!;

    /// <summary>Contains the pieces that fly off when the barricade explodes; null before.</summary>
    public SceneObject? ParticleContainer { get; private set; }

    /// <summary>Whether hits are shown but do no damage.</summary>
    public bool IsImmortal { get; set; }

    protected override void OnCreate()
    {
        ZombieSpawner = new SceneObject("spawner", Object).Add<ZombieSpawner>();
        visuals = new SceneObject("picture", Object).Add<BarricadeVisuals>();
        GameController.Instance.BattleEnded += OnBattleEnded;
    }

    public void InitCampaignBarricade()
    {
        var mission = GameController.Settings.Mission;
        InitBarricade((int)mission.HP, isImmortalAfterBattleEnd: true);

        string kind = mission.MainWaveHasBandits ? BarricadeVisuals.BanditKind : BarricadeVisuals.ZombieKind;
        visuals.Show(new SetBattleResourcesAsset(mission.SetId), kind, HealthPoints);

        var crumbleRoutine = CoCrumbleWhenAbandoned(ZombieSpawner, damage => TakeDamage(damage, XYZ));
        this.RunRoutineOnSceneObject(crumbleRoutine, Segment.FixedStep);
    }

    /// <summary>Sets up one of a series of barricades: it shows its number, and its wreck is removed.</summary>
    public void InitCornFarmBarricade(int barricadeLevel, int healthPoints)
    {
        InitBarricade(healthPoints, destroyDelay: 1, isImmortalAfterBattleEnd: true);
        visuals.Show(SetBattleResourcesAsset.First, "cornFarm/barricade", HealthPoints);

        if (!BattleEffects.IsShown)
            return;

        var label = new SceneObject("level", Object) { Position = new Vector3(-30, BarY, -2) };
        var canvas = new SceneObject("canvas", label).Add(new Canvas { IsWorldSpace = true });
        canvas.Object.AddLevelBadge(barricadeLevel, TextAnchor.MiddleCenter, 0, 0, scale: 1.5f);
        BaseDestroyed += label.Destroy;
    }

    /// <param name="destroyDelay">seconds from the last explosion until the wreck is removed; null to keep it</param>
    public void InitBarricade(int healthPoints, float? destroyDelay = null, bool isImmortalAfterBattleEnd = false)
    {
        Init(new Spawner.SpawnInfo { Spawner = ZombieSpawner, Options = new Spawner.Options(CreatureType, XZ.X, XZ.Y, level: 0) });
        Width = BarricadeWidth;
        Depth = BarricadeDepth;

        HealthPoints = new HealthPoints(healthPoints, shieldMax: 0);
        HealthBar = GameController.Instance.BattleEffects.CreateBaseBar(Object, new Vector3(BarX, BarY, 0), isEnemy: true);
        HealthBar?.Init(HealthPoints, big: true);

        InitSounds();
        BlinkMasks.AddRange([visuals.Body, visuals.Stakes]);
        Type = UnitType.Base;
        GameController.Instance.UnitRegister.RegisterUnit(this);

        delayedDestroyAfterExplosions = destroyDelay;
        makeImmortalAfterBattleEnd = isImmortalAfterBattleEnd;
    }

    void OnBattleEnded() => IsImmortal |= makeImmortalAfterBattleEnd;

    protected override void OnDisable()
    {
        base.OnDisable();
        if (GameController.Instance.Exists())
            GameController.Instance.BattleEnded -= OnBattleEnded;
    }

    public override bool Attacked(ICommonBehaviour? dealer, int damage, DamageType dmgType, int dmgDirX, AttackOptions options)
    {
        PlayBarricadeAttackedSound();
        if (IsDead || dealer == null)
            return false;

        if (options.TransformPosition is { } marker)
            SpawnSparkOnHit(marker.WorldPosition);

        base.Attacked(dealer, damage, dmgType, dmgDirX, options);
        return TakeDamage(damage, GetHitEffectPosition(dealer, options) + new Vector3(20, 0, 0), options.DamagePastShield);
    }

    /// <returns>whether the barricade is destroyed</returns>
    bool TakeDamage(int damage, Vector3 position, bool pastShield = false)
    {
        if (!IsImmortal && !Settings.Instance.LocalSave.IsImmortalBasesOn)
            HealthPoints.Subtract(damage, pastShield);

        DoBlinkOnHit();
        visuals.Shudder();
        SpawnDamageTextOnHit(position, damage);

        if (!IsDead)
            return false;

        Collapse(CoMainBaseExplosions());
        return true;
    }

    Vector3 GetHitEffectPosition(ICommonBehaviour dealer, AttackOptions options)
    {
        if (options.TransformPosition is { } marker)
            return marker.WorldPosition;

        return dealer is CommonUnitBehaviour { HitsFromAnywhere: true } ? XYZ - new Vector3(20, 0, 0) : dealer.XYZ;
    }

    IEnumerator<float> CoMainBaseExplosions()
    {
        PlayBarricadeExplosionSound();
        ParticleContainer = new SceneObject("BarricadeDestroyingParticles", Object.Parent);
        yield return Timing.WaitFor(BlastChain.CoExplode(XYZ.X, explosions, (number, position) =>
        {
            visuals.ShowBlastDamage(number);
            BarricadeBreakParticle.SpawnBarricadeParticles(ParticleContainer, position);
        }));

        RaiseExplosionsFinished();
        if (delayedDestroyAfterExplosions is not { } delay)
            yield break;

        yield return Timing.WaitForSeconds(delay);
        ParticleContainer.Destroy();
        Destroy();
    }
}
