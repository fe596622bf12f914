namespace Skelmoor.Tests;

public sealed class FireFrostPoisonTests : BattleTest
{
    static int HealthOf(CommonUnitBehaviour unit) => unit.Creature.HealthPoints.Current;

    /// <summary>Adds a unit with 1000 health.</summary>
    static CommonUnitBehaviour PutSturdy(CreatureType type, float x)
    {
        var unit = Put(type, x);
        unit.Creature.HealthPoints = new HealthPoints(1000, shieldMax: 0);
        return unit;
    }

    [Fact]
    public void Each_source_of_fire_hurts_its_victim_once_a_second_until_frost_puts_it_out()
    {
        Begin();

        var bus = Battle.HumanBase;
        var barricade = Battle.ZombieBase;
        var victim = PutSturdy(CreatureType.z_naked, 150);
        var fire = Battle.FireManager;
        fire.MakeRepeatDamage(victim, FireManager.DefaultInterval, damageValue: 10, bus);
        Assert.True(fire.IsTargetIgnitedByDealer(victim, bus));
        Assert.False(fire.IsTargetIgnitedByDealer(victim, barricade));
        Seconds(0.9f);

        // one hit of 10, which varies by 20 %
        Assert.InRange(HealthOf(victim), 1000 - 12, 1000 - 8);

        fire.MakeRepeatDamage(victim, FireManager.DefaultInterval, damageValue: 100, barricade);
        Seconds(2);

        // three hits of 10 and two of 100
        Assert.InRange(HealthOf(victim), 1000 - 3 * 12 - 2 * 120, 1000 - 3 * 8 - 2 * 80);

        int healthLeft = HealthOf(victim);
        Assert.Equal(FreezeManager.FreezeResult.FireExtinguished, Battle.FreezeManager.AddZoneFreeze(victim, duration: 3, strength: 1));

        // a unit that was just put out can't catch fire again in the same step
        fire.MakeRepeatDamage(victim, FireManager.DefaultInterval, damageValue: 10, bus);
        Seconds(2);
        Assert.Equal(healthLeft, HealthOf(victim));
        Assert.False(victim.IsFrozen);
    }

    [Fact]
    public void A_barricade_or_a_frozen_unit_cannot_burn_and_a_unit_that_burns_to_death_leaves_no_body()
    {
        Begin();

        var person = Put(CreatureType.h_naked, 0);
        bool? disintegrated = null;
        person.Died += (_, wasDisintegrated) => disintegrated = wasDisintegrated;
        Assert.False(FireManager.CanBurnTarget(Battle.ZombieBase));

        // a frozen unit can't burn either
        Battle.FreezeManager.AddZoneFreeze(person, duration: 0.5f, strength: 1);
        Assert.False(FireManager.CanBurnTarget(person));
        Seconds(1);

        Battle.FireManager.MakeRepeatDamage(
            person, FireManager.DefaultInterval, damageValue: 99_999, CreatureType.item_red_barrel, UnitTeam.Left);
        Seconds(3);
        Assert.True(disintegrated);
        Assert.False(Battle.FireManager.IsTargetBurning(person));
        Assert.Empty(Battle.CorpseManager.Corpses);
    }

    [Fact]
    public void After_a_win_fire_and_poison_no_longer_hurt_the_winners()
    {
        Begin();

        var person = PutSturdy(CreatureType.h_farmer, 0);
        var barricade = Battle.ZombieBase;
        Battle.FireManager.MakeRepeatDamage(person, FireManager.DefaultInterval, damageValue: 10, barricade);
        Battle.PoisonManager!.MakeRepeatDamage(person, 10);
        Seconds(0.5f);
        DestroyBase(barricade);

        int healthLeft = HealthOf(person);
        Seconds(2);
        Battle.FireManager.MakeRepeatDamage(person, FireManager.DefaultInterval, damageValue: 10, barricade);
        Seconds(1);
        Assert.Equal(healthLeft, HealthOf(person));
        Assert.False(Battle.FireManager.IsTargetBurning(person));
    }

    [Fact]
    public void A_unit_removed_while_it_burns_or_freezes_is_forgotten_by_both_managers()
    {
        Begin();

        var burningZombie = PutSturdy(CreatureType.z_naked, 150);
        var frozenZombie = PutSturdy(CreatureType.z_naked, 100);
        Battle.FireManager.MakeRepeatDamage(burningZombie, FireManager.DefaultInterval, damageValue: 1, Battle.HumanBase);
        Battle.FreezeManager.AddZoneFreeze(frozenZombie, duration: 9, strength: 0.5f);

        burningZombie.Destroy();
        frozenZombie.Destroy();
        Seconds(1.5f);
        Assert.False(Battle.FireManager.IsAnyTargetBurning(_ => true));
        Assert.Null(Battle.FreezeManager.InfoFor(frozenZombie));
    }

    [Fact]
    public void A_stun_ends_by_itself_and_a_slowdown_keeps_its_strength_until_the_last_one_ends()
    {
        Begin();

        var unit = PutSturdy(CreatureType.z_naked, 150);
        float speed = unit.Creature.Speed.MoverSpeed;

        float GetSpeedShare() => MathF.Round(unit.Creature.Speed.MoverSpeed / speed, 2);

        Battle.FreezeManager.AddZoneFreeze(unit, duration: 3, strength: 0.5f);
        Battle.FreezeManager.AddZoneFreeze(unit, duration: 5, strength: 0.3f);
        Assert.Equal(0.5f, GetSpeedShare());

        Battle.FreezeManager.AddZoneFreeze(unit, duration: 1, strength: 1);
        Assert.Equal(0, GetSpeedShare());
        Seconds(0.9f);
        Assert.Equal(0, GetSpeedShare());
        Seconds(0.2f);
        Assert.Equal(0.5f, GetSpeedShare());

        // the stronger slowdown has ended, but the unit's speed stays the same until the last one ends
        Seconds(2.5f);
        Assert.Equal(0.5f, GetSpeedShare());
        Assert.True(unit.IsFrozen);
        Seconds(1.5f);
        Assert.Equal(1, GetSpeedShare());
        Assert.False(unit.IsFrozen);
        Assert.Throws<ArgumentOutOfRangeException>(() => Battle.FreezeManager.AddZoneFreeze(unit, duration: 1, strength: 1.01f));
    }

    [Fact]
    public void A_person_is_poisoned_only_once_and_zombies_are_immune()
    {
        Begin();

        var cop = PutSturdy(CreatureType.h_cop, -100);
        var zombie = PutSturdy(CreatureType.z_naked, 200);
        foreach (int damage in (int[])[0, 5, 20])
        {
            Battle.PoisonManager!.MakeRepeatDamage(cop, damage);
            Battle.PoisonManager.MakeRepeatDamage(zombie, damage);
        }

        Seconds(0.9f);
        Assert.Equal(1000, HealthOf(cop));
        Seconds(2);

        // two hits of 5: no damage is no poisoning, and the stronger one came too late
        Assert.Equal((1000 - 2 * 5, 1000), (HealthOf(cop), HealthOf(zombie)));
    }
}
