using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>How the shooter aims, fires and reloads.</summary>
public partial class HumanRangeBehaviour
{
    public const float DefaultReloadSpeed = 1;

    const float MinAimTime = 0.3f;
    const float MaxAimTime = 0.5f;

    /// <summary>Whether the shooter has already aimed at the current target.</summary>
    bool isAimedToTarget;

    public event Action<HumanRangeBehaviour> BulletMissed = delegate { };

    /// <summary>Factor on the speed of the reload clip.</summary>
    public float ReloadSpeed { get; set; } = DefaultReloadSpeed;

    /// <summary>Whether a captain's special power has already raised this shooter's reload speed and damage.</summary>
    public bool HasCaptainBonus { get; set; }

    /// <summary>Whether the bullets may set targets on fire.</summary>
    public bool IsFireBullet { get; set; }

    protected int ClipAim { get; set; }
    protected int ClipReload { get; set; }
    protected virtual int ClipFire { get; set; }

    protected virtual Vector2 BulletSpawnPos => XZ + new Vector2(Weapon.OffsetX * MoveDirectionX, 0);

    protected override void InitAnimationClips()
    {
        base.InitAnimationClips();
        ClipAim = BattleUnit.GetClip(ClipData.HashAim);
        ClipFire = BattleUnit.GetClip(ClipData.HashFire);
        ClipReload = BattleUnit.GetClip(ClipData.HashReload);
    }

    bool HasLivingTarget => Target is { IsDead: false };

    protected bool CanShootWithoutReload() => Weapon.Cage.CanSpendAmmo(Weapon.NeedAmmoToShoot);

    /// <summary>Aims at a new target, or shoots at the current one.</summary>
    /// <returns>what the main loop yields</returns>
    float CoAimAndShoot() => Timing.WaitFor(isAimedToTarget ? CoShootWhenReady() : CoAim());

    IEnumerator<float> CoAim()
    {
        double end = Clock.Fixed + GameController.Instance.Dice.Range(MinAimTime, MaxAimTime);
        BattleUnit.PlayClip(ClipAim);

        do
            yield return Timing.WaitForFrame;
        while (!Clock.HasReached(end) && !IsDead);

        isAimedToTarget = true;
    }

    IEnumerator<float> CoShootWhenReady()
    {
        yield return Timing.WaitFor(CoAimBeforeShoot());
        if (!IsDead && HasLivingTarget)
            yield return Timing.WaitFor(CoShoot());
    }

    /// <summary>Sometimes aims again before shooting. Less aggressive shooters do so more often.</summary>
    protected IEnumerator<float> CoAimBeforeShoot()
    {
        if (GameController.Instance.Dice.Percent() < Aggression)
            yield break;

        // Without any aggression the shooter only ever aims.
        for (int i = 0; i < Creature.Template.IdleCount || Aggression == 0; i++)
        {
            yield return Timing.WaitFor(CoAim());
            if (IsDead || !HasLivingTarget)
                yield break;
        }
    }

    protected IEnumerator<float> CoShoot()
    {
        if (IsBandit)
            SpawnBalloon(UnitReplics.ReplicType.BanditShoot);
        else if (IsHumanPerson)
            SpawnBalloon(UnitReplics.ReplicType.HumanShoot);

        return CoPlayClipOnce(ClipFire, OnShootTriggered);
    }

    protected void OnShootTriggered() => Fire(spawnBullet: true, playSound: true);

    /// <summary>Fires the weapon once: sound, ammunition, bullets and noise.</summary>
    /// <param name="spawnBullet">false for kinds that make their own</param>
    protected virtual void Fire(bool spawnBullet, bool playSound)
    {
        if (playSound)
            SoundManager.TryPlayOn<SoundsBattle>(it => it.WeaponShoot(BattleUnit.AudioSource, Weapon.Type));

        bool isDouble = Weapon.GetWeaponSpecial(Weapon.Type) == Weapon.WeaponSpecialType.DoubleShot;
        // With only one round left, a double shot becomes an ordinary one.
        bool hasAmmoForCritical = !isDouble || Weapon.Cage.CanSpendAmmo(2);
        bool isCritical = spawnBullet && UseRangeCriticalAttack(hasAmmoForCritical);
        // A critical hit costs nothing, unless it is a double shot.
        if (!isCritical)
            Weapon.Cage.SpendAmmo(1);
        else if (isDouble)
            Weapon.Cage.SpendAmmo(2);

        int bulletCount = isCritical && isDouble ? 2 * Weapon.Charges : Weapon.Charges;
        for (int i = 0; spawnBullet && i < bulletCount; i++)
            SpawnBullet(isCritical);

        NoiseEmitter?.EmitNoise(Weapon.WeaponNoise);
    }

    /// <summary>Decides whether a shot is critical. Without enough ammunition, a granted critical hit is kept.</summary>
    bool UseRangeCriticalAttack(bool hasAmmo)
    {
        if (HasPendingCriticalAttack)
            return hasAmmo && UsePendingCriticalAttack();

        return Weapon.Damage.CheckIfCritical(GameController.Instance.Dice) && hasAmmo;
    }

    void SpawnBullet(bool isCritical)
    {
        var bullet = Bullet.Create(BulletSpawnPos);
        bullet.Init(this, Weapon, XYZ, Weapon.ShootAngle, Object.Layer, MoveDirectionX, Team, isCritical);
        bullet.BulletMissed += RaiseMissed;
    }

    void RaiseMissed() => BulletMissed(this);

    protected IEnumerator<float> CoReload() => CoReload(ClipReload, Weapon.Cage.AmmoOnReload);

    /// <param name="ammoOnReload">rounds in the weapon afterwards</param>
    protected IEnumerator<float> CoReload(int clip, int ammoOnReload)
    {
        if (IsDead)
            yield break;

        SpawnBalloon(IsHumanPerson ? UnitReplics.ReplicType.HumanReload : UnitReplics.ReplicType.BanditReload);

        float speed = ReloadSpeed;
        Creature.Speed.AddCustomSpeedMultiplier(speed);
        yield return Timing.WaitFor(CoPlayClipOnce(clip));
        Creature.Speed.RemoveCustomSpeedMultiplier(speed);

        if (!IsDead)
            Weapon.Cage.Reload(ammoOnReload);
    }
}
