namespace Skelmoor;

/// <summary>Coughs a volley of cinders down the road instead of resting, even if there is no enemy.</summary>
[HasPeril(Peril.FromAfar)]
[BehaviourOf(CreatureType.z_smoker)]
public sealed class SmokerBehaviour : ZombieBehaviour
{
    /// <summary>Offset of a cinder's start from the muzzle, along the road; the upper end is exclusive.</summary>
    const int MinScatter = -12, MaxScatter = 6;

    Weapon Weapon => Creature.Weapon!;

    /// <summary>Makes him shimmer. He has no real shield.</summary>
    protected override void CustomZombieInit() => BattleUnit.SetShieldEffects(true);

    protected override IEnumerator<float> CoRest() => RollSpecial() ? CoSpecial() : base.CoRest();

    protected override IEnumerator<float> CoDoActionBeforeAttack(int clipWait) =>
        RollSpecial() ? CoSpecial() : base.CoDoActionBeforeAttack(clipWait);

    IEnumerator<float> CoSpecial()
    {
        SoundManager.TryPlayOn<SoundsBattle>(it => it.WeaponShoot(BattleUnit.AudioSource, Weapon.Type));
        return CoPlayClipOnce(ClipData.HashFire, Shoot);
    }

    void Shoot()
    {
        Weapon.Cage.SpendAmmo(1);
        for (int i = 0; i < Weapon.Charges; i++)
            SpawnBullet();
    }

    void SpawnBullet()
    {
        float distanceAhead = Weapon.OffsetX + GameController.Instance.Dice.Next(MinScatter, MaxScatter);
        Bullet.Create(XZ + new Vector2(distanceAhead * MoveDirectionX, 0))
            .Init(this, Weapon, XYZ, Weapon.ShootAngle, Object.Layer, MoveDirectionX, Team, isCritical: false);
    }
}
