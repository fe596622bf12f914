using Skelmoor.Skedra;
using UpgradeType = Skelmoor.BattleItemUpgradeManager.UpgradeType;

namespace Skelmoor;

/// <summary>
/// A turret: it looks for a target ahead, empties its magazine at it, and has to cool down, which costs health. <see cref="TurretVisuals"/>
/// shows how hot it is.
/// </summary>
public sealed class TurretBehaviour : MachineBehaviour, NoiseManager.INoiseEntity
{
    readonly UnitShootingUtils shootingUtils = new();

    /// <summary>Reports an error if the main loop never waits.</summary>
    readonly TimelessWhileChecker coStatesWhileChecker = new();
    SoundList? shootSoundList;
    TurretVisuals? visuals;
    int debugBulletsSpawned;

    public override CreatureType CreatureType => CreatureType.item_turret;
    public UnitTargeter Targeter { get; } = new();
    public ICommonBehaviour? Target { get; private set; }
    public NoiseManager.NoiseEmitter? NoiseEmitter { get; set; }

    protected override int MoveDirectionX => Targeter.MoveDirectionX;
    protected override float BarHeight => 52;

    Weapon Weapon => Creature!.Weapon!;

    public override void Init(Spawner.SpawnInfo spawnInfo)
    {
        base.Init(spawnInfo);

        // Turns only the picture, because the bar looks the same on both sides.
        int direction = spawnInfo.Options.SpawnLookDirectionX;
        if (direction != 0)
            Animator.Object.Scale = new Vector2(direction, 1);

        Weapon.Damage.Value = (int)MathF.Round(GetUpgradeValue(UpgradeType.Damage));

        // The turret always empties its magazine, so the size of the magazine is how long it fires.
        Weapon.Cage.SetAmmoOnReload((int)MathF.Round(GetUpgradeValue(UpgradeType.FireDuration)), setCurrent: true);

        visuals = BattleEffects.IsShown ? Animator.Object.Add<TurretVisuals>() : null;
        visuals?.DebugText(Weapon.Cage.AmmoOnReload);

        var template = Creature!.Template;
        Targeter.Init(Spawner.TeamToDir(Team), this, UnitTargeter.GetHumanTargets(Team),
            findsTargetsEverywhere: false, template.AoeRadius, template.AoeHalfRadiusZ);
        shootingUtils.Init(Targeter, GetBulletSpawnPos, Weapon.RangeRadius, Weapon.ShootAngle);
        this.RunRoutineOnSceneObject(CoStates(), Segment.FixedStep);
    }

    public Vector2 GetBulletSpawnPos() => XZ + new Vector2(Weapon.OffsetX * MoveDirectionX, 0);

    IEnumerator<float> CoStates()
    {
        AssertAlive("Turret.CoStates(): IsDead is true.");
        yield return Timing.WaitFor(CoSpawn());

        while (!IsDead)
        {
            coStatesWhileChecker.CheckTimelessWhile(() => $"{CreatureType.item_turret} {nameof(TurretBehaviour)}");

            var livingTarget = Target is { IsDead: false } ? Target : null;
            Target = Targeter.FindBestDistTargetForRangedHumanAttacker(livingTarget, shootingUtils.TargetFilterCanMiss);
            if (Target == null)
            {
                yield return Timing.WaitFor(CoIdle());
                continue;
            }

            yield return Timing.WaitFor(CoAim());
            if (!IsDead)
                yield return Timing.WaitFor(CoShoot());
            if (!IsDead)
                Overheat();
            if (!IsDead)
                yield return Timing.WaitFor(CoReload());
        }
    }

    /// <summary>Like every step, first checks that the turret lives, so that an error names the step.</summary>
    protected override IEnumerator<float> CoSpawn()
    {
        AssertAlive("Turret.CoSpawn(): IsDead is true.");
        return base.CoSpawn();
    }

    /// <summary>Waits for one play of the idle clip.</summary>
    IEnumerator<float> CoIdle()
    {
        AssertAlive("Turret.CoIdle(): IsDead is true.");
        return CoPlay(ClipData.HashIdle);
    }

    IEnumerator<float> CoAim()
    {
        AssertAlive("Turret.CoAim(): IsDead = true.");
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayTurretDetect(AudioSource));
        return CoPlay(ClipData.HashAim);
    }

    /// <summary>Fires until the magazine is empty, even if the target has died.</summary>
    IEnumerator<float> CoShoot()
    {
        AssertAlive("Turret.CoShoot(): IsDead = true.");
        visuals?.StartSmoke();
        Animator.Play(ClipData.HashAction, ClipData.StartTime);

        while (!IsDead && Weapon.Cage.CanSpendAmmo(1))
        {
            if (IsClipEnded(ClipData.HashAction))
                Animator.Play(ClipData.HashAction, ClipData.StartTime);

            yield return Timing.WaitForFrame;
        }
    }

    protected override void OnAnimationEvent()
    {
        base.OnAnimationEvent();
        if (!IsDead && Animator.State == ClipData.HashAction)
            Fire();
    }

    void Fire()
    {
        SoundManager.TryPlayOn<SoundsBattle>(it =>
        {
            shootSoundList ??= it.CreateTurretSoundList(Object);
            it.WeaponShoot(AudioSource, Weapon.Type, shootSoundList);
        });

        Weapon.Cage.SpendAmmo(1);
        debugBulletsSpawned++;
        visuals?.DebugText(debugBulletsSpawned);

        for (int i = 0; i < Weapon.Charges; i++)
            SpawnBullet();

        NoiseEmitter?.EmitNoise(Weapon.WeaponNoise);
    }

    void SpawnBullet()
    {
        var bullet = Bullet.Create(GetBulletSpawnPos());
        bullet.Init(this, Weapon, XYZ, Weapon.ShootAngle, Object.Layer, MoveDirectionX, Team, isCritical: false);
    }

    void Overheat()
    {
        visuals?.ShowOverheat(XYZ, MoveDirectionX);
        WearDown(BattleParams.Instance.TurretOnReloadDamage, -MoveDirectionX);
    }

    IEnumerator<float> CoReload()
    {
        AssertAlive("Turret.CoReload(): IsDead is true.");

        float rechargeTime = BattleParams.Instance.TurretRechargeTime;
        visuals?.Glow(rechargeTime);

        double cooldownEnd = Clock.Fixed + rechargeTime;
        while (IsWaitingUntil(cooldownEnd))
            yield return Timing.WaitFor(CoCooldownIdle(cooldownEnd));

        debugBulletsSpawned = 0;
        Weapon.Cage.Reload(Weapon.Cage.AmmoOnReload);
    }

    /// <summary>Waits for one play of the idle clip, or less if the turret has cooled down.</summary>
    IEnumerator<float> CoCooldownIdle(double cooldownEnd)
    {
        AssertAlive("Turret.CoCooldownIdle(): IsDead is true.");
        using var idle = CoIdle();
        while (IsWaitingUntil(cooldownEnd) && idle.MoveNext())
            yield return idle.Current;
    }

    protected override void OnDying() => visuals?.Stop();

    void AssertAlive(string message)
    {
        if (IsDead)
            throw new InvalidOperationException(message);
    }
}
