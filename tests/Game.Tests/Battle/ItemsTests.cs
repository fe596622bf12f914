using Skelmoor.SaveGame;
using UpgradeType = Skelmoor.BattleItemUpgradeManager.UpgradeType;

namespace Skelmoor.Tests;

/// <summary>What else lies on the roof rack besides barrels of cider and machines.</summary>
public sealed class ItemsTests : RoofRackTest
{
    static T Stand<T>(T barrel, int level = 1, float z = 46) where T : BarrelBehaviour
    {
        new SceneObject("barrel") { Position = new Vector3(0, 0, z) }.Add(barrel);
        var options = new Spawner.Options(barrel.CreatureType, 0, z, level);
        barrel.Init(new Spawner.SpawnInfo { Spawner = Battle.LeftTeam.Spawner, Options = options });
        return barrel;
    }

    static int HealthOf(CommonUnitBehaviour unit) => unit.Creature.HealthPoints.Current;

    [Fact]
    public void Tea_is_poured_for_friends_nearby_as_often_as_there_are_cups()
    {
        Begin();
        CommonUnitBehaviour near = Put(CreatureType.h_naked, 20), far =
            Put(CreatureType.h_naked, -150), foe = Put(CreatureType.z_naked, 40);
        foreach (var unit in new[] { near, far, foe })
        {
            unit.Creature.HealthPoints.Subtract(HealthOf(unit) - 1, true);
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

    /// <summary>Bullets bounce off a Brass Diver, and blasts hardly dent him; but a barrel falls on his head.</summary>
    [Theory]
    [InlineData(CreatureType.z_bulletproof, false)]
    [InlineData(CreatureType.z_monk, true)]
    public void Barrels_are_to_be_saved_only_where_they_hardly_hurt(CreatureType foe, bool isToldSo)
    {
        Begin();
        var unit = PutStill(foe, 12);
        int before = HealthOf(unit);
        Drop(CreatureType.item_barrel, 12);
        Seconds(1.5f);
        Assert.Equal((isToldSo, isToldSo), (Perils.Of(unit.Creature.Template).Contains(Peril.Blastproof), before - HealthOf(unit) < 10));
    }

    [Fact]
    public void A_plain_barrel_is_of_the_kind_that_was_dropped()
    {
        const CreatureType kind = CreatureType.item_red_barrel;
        Begin();
        var options = new Spawner.Options(kind, 0, 46, level: 1);
        new SceneObject("drop").Add(BarrelDrop.Of<BarrelBehaviour>(kind))
            .InitSpawnable(new Spawner.SpawnInfo { Spawner = Battle.LeftTeam.Spawner, Options = options });
        Until(static () => Battle.LeftTeam.TeamUnits.OfType<BarrelBehaviour>().Any());
        Assert.Equal(kind, Battle.LeftTeam.TeamUnits.OfType<BarrelBehaviour>().Single().CreatureType);
    }

    [Fact]
    public void The_parachutist_lands_where_the_player_pointed()
    {
        Begin();
        Drop(CreatureType.h_specops, 30);
        while (Battle.UnitRegister.GetUnitsCountWithDelayedSpawn(UnitTeam.Left) > 0)
            Steps(1);
        var unit = Assert.Single(Battle.LeftTeam.TeamUnits, static it => it.CreatureType == CreatureType.h_specops);
        Assert.Equal(30, unit.Object.Position.X, tolerance: 5f);
    }

    [Fact]
    public void Lamp_oil_burns_units_only_once_the_lamp_has_landed()
    {
        Begin();
        var foe = PutStill(CreatureType.z_boomer, 12);
        var lamp = Drop(CreatureType.item_molotov, 0);
        Seconds(0.2f);
        Assert.False(lamp.Exists() || Battle.FireManager.IsTargetBurning(foe));
        Seconds(0.4f);
        Assert.True(Battle.FireManager.IsTargetBurning(foe));
    }

    [Theory]
    [InlineData(false, 3)]
    [InlineData(true, 0)]
    public void A_tapped_drum_bursts_at_its_level_and_one_of_the_place_at_none(bool isMissionObject, int strength)
    {
        Begin();
        var foe = PutStill(CreatureType.z_boomer, 12, level: 20);
        var drum = Stand(new RedBarrelBehaviour { IsMissionObject = isMissionObject }, level: 3);
        int blast = 0;
        foe.WasAttacked += (_, _, damage, type, _, _) => blast += type == DamageType.Explosion ? damage : 0;
        Assert.Equal(At(UpgradeType.HitPoints), drum.HealthPoints.Max);

        drum.OnBarrelButtonClicked();
        drum.OnBarrelButtonClicked();
        Assert.Equal(At(UpgradeType.Explosive), blast);
        Seconds(1);
        Assert.False(drum.Exists());

        int At(UpgradeType type) => (int)BattleItemUpgradeManager.Instance.GetParameterValue(CreatureType.item_red_barrel, type, strength);
    }

    [Fact]
    public void When_the_battle_is_won_a_drum_ignores_taps_but_not_the_bus()
    {
        Begin();
        var drum = Stand(new RedBarrelBehaviour(), z: GameController.RoadMaxZ);
        Seconds(2);
        AttackManager.DoAttack(drum, Battle.ZombieBase, 9999, DamageType.Melee, 1);
        drum.OnBarrelButtonClicked();
        Assert.False(drum.IsDead);
        Seconds(12);
        Assert.True(drum.IsDead);
    }

    [Fact]
    public void The_drums_of_a_developer_wake_nobody()
    {
        Begin();
        BattleItemUpgradeManager.Instance.OnLoad(SaveGameLoaders.Default, SaveGameLoaders.Default);
        Battle.DropRedBarrels();
        Seconds(4);
        Assert.Equal(6, Battle.LeftTeam.TeamUnits.OfType<RedBarrelBehaviour>().DistinctBy(static it => it.XZ).Count());
        Assert.False(Battle.UnitRegister.HumanUnitHired);
    }

    static AoeObject[] Frosts => [.. Battle.AoeTemplates.Object.GetInChildren<AoeObject>().Where(static it => it.Exists())];

    [Fact]
    public void The_cold_bottle_freezes_once_and_anew_after_each_hit_however_faint()
    {
        Begin();
        var early = PutStill(CreatureType.z_boomer, 40);
        Drop(CreatureType.item_nitrogen, 0);
        Seconds(1);
        Assert.Empty(Frosts);
        Seconds(0.3f);
        var first = Assert.Single(Frosts);
        Seconds(6);
        Assert.Equal([first], Frosts);

        var bottle = Battle.LeftTeam.TeamUnits.OfType<NitrogenBehaviour>().Single();
        early.XZ = new Vector2(12, 46);
        AttackManager.DoAttack(null, bottle, 0, DamageType.Melee, -1);
        Assert.Empty(Frosts);
        Seconds(0.3f);
        Assert.True(early.IsFrozen);

        CarBumper.KillByBumper(bottle);
        Seconds(1.5f);
        Assert.Empty(Frosts);
        Assert.False(bottle.Exists());
    }

    [Fact]
    public void A_cold_bottle_that_is_broken_at_once_freezes_as_it_goes()
    {
        Begin();
        var bottle = Stand(new NitrogenBehaviour());
        CarBumper.KillByBumper(bottle);
        CarBumper.KillByBumper(bottle);
        Seconds(1.5f);
        Assert.Single(Frosts);
        Assert.False(bottle.Exists());
    }
}
