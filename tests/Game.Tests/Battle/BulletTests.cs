namespace Skelmoor.Tests;

public sealed class BulletTests : BattleTest
{
    /// <summary>Fires one bullet to the right, from the shooter's position.</summary>
    static (int Misses, Bullet Bullet) Shoot(CommonUnitBehaviour shooter, Weapon weapon, float seconds = 1)
    {
        int misses = 0;
        var bullet = Bullet.Create(shooter.XZ);
        bullet.BulletMissed += () => misses++;
        bullet.Init(shooter, weapon, shooter.XYZ, weapon.ShootAngle, shooter.Object.Layer,
            shooterMoveDirectionX: 1, shooter.Team, isCritical: false);
        Seconds(seconds);
        return (misses, bullet);
    }

    static Weapon Gun(int friendlyFireChance = 100) => new(Weapon.WeaponType.Pistol, bulletDamage: 10, ammoOnReload: 6)
    {
        BulletSpeed = 400,
        BulletMaxDist = 150,
        ShootAngle = 0,
        Charges = 1,
        FriendlyFireChance = friendlyFireChance,
        FriendlyFireMinDist = 40,
    };

    /// <summary>The shooter stands at 0. Bullets fly 150 units, and pass friends who are nearer than 40.</summary>
    [Theory]
    [InlineData(CreatureType.z_naked, 100, 100, true)]
    [InlineData(CreatureType.z_naked, 200, 100, false)]
    [InlineData(CreatureType.h_naked, 100, 100, true)]
    [InlineData(CreatureType.h_naked, 100, 0, false)]
    [InlineData(CreatureType.h_naked, 30, 100, false)]
    public void A_bullet_hits_enemies_in_range_and_friends_only_if_friendly_fire_allows(
        CreatureType type, float x, int friendlyFireChance, bool isHit)
    {
        Begin();

        var shooter = Put(CreatureType.h_cop, 0);
        shooter.Object.Require<Footprint>().Remove();

        var target = Put(type, x);
        int hits = 0;
        // 100 marks a wrong hit
        target.WasAttacked += (_, _, damage, _, direction, _) => hits += damage == 10 && direction == 1 ? 1 : 100;

        var (misses, bullet) = Shoot(shooter, Gun(friendlyFireChance), seconds: 0.4f);

        Assert.Equal(isHit ? 1 : 0, hits);
        Assert.Equal(isHit ? 0 : 1, misses);
        Assert.False(bullet.Exists());
    }

    [Fact]
    public void Bullets_fly_through_the_barricade()
    {
        Begin(barricade: 500);
        Shoot(Put(CreatureType.h_naked, 150), Gun(), seconds: 0.4f);
        Assert.Equal(500, Battle.ZombieBase.HealthPoints.Current);
    }
}
