namespace Skelmoor.Tests;

/// <summary>How shooters use their ammunition, and where they stand.</summary>
public sealed class BehaviourShootingTests : BattleTest
{
    /// <summary>Adds a zombie that never moves, does no damage and survives many hits.</summary>
    static CommonUnitBehaviour PutDummy(float x)
    {
        var dummy = Put(CreatureType.z_cop, x);
        dummy.Creature.HealthPoints = new HealthPoints(9_999, shieldMax: 0);
        dummy.Creature.MeleeDamage.Value = 0;
        dummy.Creature.Speed.SetCustomSpeed(0);
        return dummy;
    }

    [Theory]
    [InlineData(CreatureType.h_farmer, false, 2, 1, 1, false)]
    [InlineData(CreatureType.h_farmer, true, 2, 2, 0, false)]
    [InlineData(CreatureType.h_farmer, true, 1, 1, 0, true)]
    [InlineData(CreatureType.h_cop, true, 2, 1, 2, false)]
    public void A_granted_critical_shot_costs_no_cartridge_or_fires_both_barrels_and_waits_until_they_are_loaded(
        CreatureType type, bool isGranted, int cartridges, int barrels, int cartridgesLeft, bool isKept)
    {
        Begin();

        var dummy = PutDummy(160);
        var shooter = (HumanRangeBehaviour)Put(type, 100);
        var weapon = shooter.Creature.Weapon!;
        weapon.Cage.Reload(cartridges);
        weapon.Damage.CritChance = 0;
        shooter.HasPendingCriticalAttack = isGranted;

        int bullets = 0;
        shooter.BulletMissed += _ => bullets++;
        dummy.WasAttacked += (_, _, _, _, _, _) => bullets++;

        Until(() => bullets > 0, seconds: 10);
        Seconds(0.2f); // for the other barrel, but not for another shot

        Assert.Equal((barrels * weapon.Charges, cartridgesLeft, isKept), (bullets, weapon.Cage.Current, shooter.HasPendingCriticalAttack));
    }

    /// <summary>The shooter stands at 100.</summary>
    [Theory]
    [InlineData(130, 1, DamageType.Range)]
    [InlineData(130, 0, DamageType.Melee)]
    [InlineData(190, 0, DamageType.Range)]
    public void A_shooter_with_an_empty_gun_reloads_unless_an_enemy_is_close(float x, int cartridges, DamageType first)
    {
        Begin();
        var shooter = Put(CreatureType.h_lightSoldier, 100);
        shooter.Creature.Weapon!.Cage.Reload(cartridges);

        var hits = new List<DamageType>();
        PutDummy(x).WasAttacked += (_, _, _, type, _, _) => hits.Add(type);
        Seconds(8);
        Assert.Equal(first, hits[0]);
    }

    [Fact]
    public void A_shooter_stops_where_the_barricade_comes_into_range_and_again_after_a_push()
    {
        Begin(final: "z_naked");

        var shooter = Put(CreatureType.h_cop, 0);
        var weapon = shooter.Creature.Weapon!;
        float stop = Battle.RightTeam.Spawner.XPosUnderShooterFire + shooter.ExtraMoveX + 1 - weapon.RangeRadius - weapon.OffsetX;
        Seconds(8);
        Assert.InRange(shooter.XZ.X, stop, stop + 1);

        shooter.XZ -= new Vector2(20, 0);
        Seconds(4);
        Assert.InRange(shooter.XZ.X, stop, stop + 1);
    }

    [Fact]
    public void A_shooter_who_waits_at_the_barricade_turns_to_an_enemy_close_behind_and_then_back()
    {
        Begin(final: "z_naked");
        var shooter = Put(CreatureType.h_cop, 0);
        Seconds(8);

        var dummy = PutDummy(shooter.XZ.X - 35);
        Until(() => !dummy.Creature.HealthPoints.IsMax, seconds: 5);
        Kill(dummy);
        Until(() => shooter.MoveDirectionX == 1, seconds: 5);
    }

    [Theory]
    [InlineData(CreatureType.h_lightSoldier)]
    [InlineData(CreatureType.h_charlotte)]
    [InlineData(CreatureType.h_flamethrower)]
    public void A_shooter_at_the_barricade_strikes_and_spends_no_ammunition(CreatureType type)
    {
        Begin();
        var shooter = Put(type, 185);
        Until(() => !Battle.ZombieBase.HealthPoints.IsMax, seconds: 5);
        Assert.True(shooter.Creature.Weapon!.Cage.IsReloaded());
    }

    [Fact]
    public void A_bandit_stops_where_the_door_of_the_bus_comes_into_range()
    {
        Begin();
        var bandit = Put(CreatureType.b_cap, 200);
        Seconds(30);

        var weapon = bandit.Creature.Weapon!;
        float stop = Battle.LeftTeam.Spawner.XPosUnderShooterFire - bandit.ExtraMoveX - 1 + weapon.RangeRadius + weapon.OffsetX;
        Assert.InRange(bandit.XZ.X, stop - 1, stop);
        Assert.Equal(100, Battle.HumanBase.HealthPoints.CurrentInPercent);
    }
}
