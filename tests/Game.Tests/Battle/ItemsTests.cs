namespace Skelmoor.Tests;

/// <summary>What else lies on the roof rack besides barrels of cider.</summary>
public sealed class ItemsTests : BattleTest
{
    static SceneObject Drop(CreatureType item, float x) =>
        Battle.LeftTeam.Spawner.SpawnAction(item, new Vector3(x, 0, 46), options: new Spawner.Options(item, x, 46, level: 1))!;

    static int HealthOf(CommonUnitBehaviour unit) => unit.Creature!.HealthPoints.Current;

    [Fact]
    public void Tea_is_poured_for_friends_nearby_as_often_as_there_are_cups()
    {
        Begin();
        CommonUnitBehaviour near = Put(CreatureType.h_naked, 20), far = Put(CreatureType.h_naked, -150), foe = Put(CreatureType.z_naked, 40);
        foreach (var unit in new[] { near, far, foe })
        {
            unit.Creature!.HealthPoints.Subtract(HealthOf(unit) - 1, true);
            unit.Creature.Speed.AddCustomSpeedMultiplier(0);
        }
        Drop(CreatureType.item_medkit, 20);
        Seconds(0.9f);
        int first = HealthOf(near);
        Assert.True(first > 1);
        Assert.Single(Battle.UnitRegister.Medkits);
        Seconds(BattleParams.Instance.MedkitHealDelaySec);
        Assert.Equal(2 * first - 1, HealthOf(near));
        Assert.Equal((1, 1), (HealthOf(far), HealthOf(foe)));
        Seconds(BattleParams.Instance.MedkitHealCount * BattleParams.Instance.MedkitHealDelaySec + 3);
        Assert.Empty(Battle.UnitRegister.Medkits);
    }

    [Fact]
    public void The_parachutist_lands_where_he_was_called_to()
    {
        Begin();
        Drop(CreatureType.h_specops, 30);
        var unit = Assert.Single(Battle.LeftTeam.TeamUnits, static it => it.CreatureType == CreatureType.h_specops);
        Assert.Equal(30, unit.Object.Position.X, tolerance: 5f);
    }

    [Theory]
    [InlineData(CreatureType.item_red_barrel, true)]
    [InlineData(CreatureType.item_molotov, false)]
    [InlineData(CreatureType.item_nitrogen, false)]
    public void Fire_and_frost_reach_whoever_stands_there(CreatureType item, bool breaksFirst)
    {
        Begin();
        Drop(item, 0);
        Seconds(1.2f);
        var foe = Put(CreatureType.z_naked, 12);
        int health = HealthOf(foe);
        if (breaksFirst)
        {
            var drum = Battle.LeftTeam.TeamUnits.OfType<RedBarrelBehaviour>().Single();
            AttackManager.DoAttack(foe, drum, drum.HealthPoints.Total, DamageType.Melee, -1);
        }
        Seconds(1.2f);
        if (item == CreatureType.item_nitrogen)
            Assert.True(Battle.FreezeManager.IsFrozen(foe));
        else
            Assert.True(foe.IsDead || HealthOf(foe) < health);
    }

    [Fact]
    public void The_pump_gives_water_until_it_is_worn_out()
    {
        Begin();
        var pump = Drop(CreatureType.item_generator, 0).Get<GeneratorBehaviour>()!;
        int health = pump.HealthPoints.Current;
        Seconds(21);
        Assert.Equal(health - BattleParams.Instance.GeneratorOnSpawnDamage, pump.HealthPoints.Current);
        Assert.Contains(Scene.Roots, static it => it.Get<FxLoot>() != null);
        Seconds(100);
        Assert.False(pump.Exists());
    }

    [Fact]
    public void The_bird_scarer_shoots_whoever_comes_and_pays_for_each_burst()
    {
        Begin();
        var gun = Drop(CreatureType.item_turret, -50).Get<TurretBehaviour>()!;
        int health = gun.HealthPoints.Current;
        Seconds(3);
        Assert.Equal(health, gun.HealthPoints.Current);
        var foe = Put(CreatureType.z_naked, 60);
        int before = HealthOf(foe);
        Seconds(2.5f);
        Assert.True(foe.IsDead || HealthOf(foe) < before);
        foe.Destroy();
        Seconds(6);
        Assert.Equal(health - BattleParams.Instance.TurretOnReloadDamage, gun.HealthPoints.Current);
    }
}
