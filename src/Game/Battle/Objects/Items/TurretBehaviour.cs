using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The Bird Scarer: it looks for somebody ahead, empties its magazine at him, and has to cool down, which does it no good.</summary>
public sealed class TurretBehaviour : MachineBehaviour, NoiseManager.INoiseEntity
{
    const float SecondsBetweenLooks = 0.5f, AimSeconds = 0.3f, SecondsBetweenShots = 0.45f;

    readonly UnitTargeter targeter = new();
    readonly UnitShootingUtils shootingUtils = new();

    public override CreatureType CreatureType => CreatureType.item_turret;
    public NoiseManager.NoiseEmitter? NoiseEmitter { get; set; }

    Weapon Weapon => Creature!.Weapon!;
    Vector2 BulletSpawnPos => XZ + new Vector2(Weapon.OffsetX * targeter.MoveDirectionX, 0);

    public override void Init(Spawner.SpawnInfo spawnInfo)
    {
        base.Init(spawnInfo);
        Weapon.Damage.Value = (int)Parameter(BattleItemUpgradeManager.UpgradeType.Damage);
        Weapon.Cage.SetAmmoOnReload((int)Parameter(BattleItemUpgradeManager.UpgradeType.FireDuration), setCurrent: true);
        targeter.Init(Spawner.TeamToDir(Team), this, UnitTargeter.GetHumanTargets(Team));
        shootingUtils.Init(targeter, () => BulletSpawnPos, Weapon.RangeRadius, Weapon.ShootAngle);
        InitSounds();
        this.RunRoutineOnSceneObject(CoStates(), Segment.FixedStep);
    }

    IEnumerator<float> CoStates()
    {
        ICommonBehaviour? target = null;
        while (!IsDead)
        {
            target = targeter.FindBestDistTargetForRangedHumanAttacker(target is { IsDead: false } ? target : null, shootingUtils.TargetFilterCanMiss);
            if (target == null)
            {
                yield return Timing.WaitForSeconds(SecondsBetweenLooks);
                continue;
            }
            SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayTurretDetect(AudioSource!));
            yield return Timing.WaitForSeconds(AimSeconds);
            while (!IsDead && Weapon.Cage.CanSpendAmmo(1))
            {
                Fire();
                yield return Timing.WaitForSeconds(SecondsBetweenShots);
            }
            if (!IsDead)
                Overheat();
            yield return Timing.WaitForSeconds(BattleParams.Instance.TurretRechargeTime);
            Weapon.Cage.Reload(Weapon.Cage.AmmoOnReload);
        }
    }

    /// <summary>Where it faces, not at its target: a burst goes on when that one has fallen.</summary>
    void Fire()
    {
        SoundManager.TryPlayOn<SoundsBattle>(it => it.WeaponShoot(AudioSource!, Weapon.Type));
        Weapon.Cage.SpendAmmo(1);
        for (int i = 0; i < Weapon.Charges; i++)
        {
            var bullet = Bullet.Make(BulletSpawnPos);
            bullet.Init(this, Weapon, XYZ, Weapon.ShootAngle, Object.Layer, targeter.MoveDirectionX, Team, isCritical: false);
        }
        NoiseEmitter?.EmitNoise(Weapon.WeaponNoise);
    }

    void Overheat()
    {
        SpawnSparkOnHit(XYZ + new Vector3(0, 25, 0));
        WearOut(BattleParams.Instance.TurretOnReloadDamage);
    }
}
