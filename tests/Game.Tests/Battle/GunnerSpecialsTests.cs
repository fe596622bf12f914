using static Skelmoor.BillBehaviour.AnimState;

namespace Skelmoor.Tests;

public sealed class GunnerSpecialsTests : BattleTest
{
    static BillBehaviour Gunner => ((BattleBus)Battle.BattleBus).Bill!;
    static WaterManager.ResourceInfo Rage => Battle.LeftTeam.WaterManager.Rage;

    static void UntilGunnerIs(BillBehaviour.AnimState state) => Until(() => Gunner.CurrentState == state, seconds: 16);

    /// <summary>Adds a zombie that never moves and survives a grenade. Keep it out of reach of the gunner's rifle.</summary>
    static CommonUnitBehaviour PutStill(float x, float z)
    {
        var unit = Put(CreatureType.z_naked, x, z, level: 20);
        Battle.FreezeManager.AddZoneFreeze(unit, duration: 60, strength: 1);
        return unit;
    }

    static int LostHealth(CommonUnitBehaviour unit) => unit.Creature.HealthPoints.Max - unit.Creature.HealthPoints.Total;

    [Fact]
    public void A_grenade_is_paid_at_once_and_lands_where_it_was_aimed_even_if_another_is_aimed_meanwhile()
    {
        Begin();

        var first = PutStill(105, z: 50);
        var second = PutStill(205, z: 20);
        var bystander = PutStill(155, z: 50);
        Rage.Resource = 40;
        XRayManager.Instance.ActivateSpecial(XRayManager.SpecialsType.Grenade, new Vector3(100, 0, 60));
        Assert.Equal(40 - WeeklyEventManager.Instance.Config.Rage.GrenadeCost, Rage.Resource);

        UntilGunnerIs(HidingGrenade);
        XRayManager.Instance.ActivateSpecial(XRayManager.SpecialsType.Grenade, new Vector3(200, 0, 30));

        // the first grenade explodes, the second doesn't yet
        Seconds(1.3f);

        int damage = WeeklyEventManager.Instance.Config.Rage.GrenadeDamage;
        Assert.Equal((damage, 0), (LostHealth(first), LostHealth(second)));
        Seconds(4);
        Assert.Equal((damage, damage, 0), (LostHealth(first), LostHealth(second), LostHealth(bystander)));
    }

    [Fact]
    public void Two_grenades_paid_before_the_first_is_thrown_are_thrown_together()
    {
        Begin();

        var victims = new[] { PutStill(105, z: 50), PutStill(205, z: 20) };
        XRayManager.Instance.ActivateSpecial(XRayManager.SpecialsType.Grenade, new Vector3(100, 0, 60));
        XRayManager.Instance.ActivateSpecial(XRayManager.SpecialsType.Grenade, new Vector3(200, 0, 30));

        Seconds(4);

        int damage = WeeklyEventManager.Instance.Config.Rage.GrenadeDamage;
        Assert.Equal([damage, damage], victims.Select(LostHealth));
    }

    [Fact]
    public void Each_burst_of_the_minigun_takes_a_fifth_of_the_health_of_a_boss()
    {
        Begin();

        var boss = Put(CreatureType.z_megavolt, 150, z: 50);
        Battle.FreezeManager.AddZoneFreeze(boss, duration: 60, strength: 1);

        int health = boss.Creature.HealthPoints.Max;
        for (int burst = 1; burst <= 2; burst++)
        {
            XRayManager.Instance.ActivateSpecial(XRayManager.SpecialsType.Minigun, battlePoint: default);
            UntilGunnerIs(FireMinigun);
            UntilGunnerIs(HidingMinigun);
            Assert.InRange(LostHealth(boss), 0.19 * burst * health, 0.2 * burst * health);
        }
    }

    [Fact]
    public void The_minigun_fires_before_a_waiting_grenade_and_uses_up_all_rage()
    {
        Begin();
        Rage.Resource = 20;
        XRayManager.Instance.ActivateSpecial(XRayManager.SpecialsType.Grenade, battlePoint: default);
        XRayManager.Instance.ActivateSpecial(XRayManager.SpecialsType.Minigun, battlePoint: default);
        Steps(2);
        Assert.Equal(AppearingMinigun, Gunner.CurrentState);

        UntilGunnerIs(FireMinigun);
        Seconds(XRayManager.Instance.Specials[XRayManager.SpecialsType.Minigun].ActionTime / 2);

        // the bar empties from full to zero, whatever it held
        Assert.InRange(Rage.Resource, 48, 50);
        UntilGunnerIs(HidingMinigun);
        Assert.Equal((0, XRayManager.SpecialsType.Default), (Rage.Resource, XRayManager.Instance.ActiveSpecial));
        UntilGunnerIs(ThrowGrenade);
    }
}
