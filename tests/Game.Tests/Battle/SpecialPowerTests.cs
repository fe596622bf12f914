using System.Text;
using Skelmoor.SaveGame;
using static Skelmoor.CreatureType;
using static Skelmoor.SpecialPowerManager.DeathrattleManager;
using static Skelmoor.SpecialPowerManager.Operations;
using static Skelmoor.SpecialPowerManager.OverrideStatManager;

namespace Skelmoor.Tests;

/// <summary>The special powers of people in a battle.</summary>
public sealed class SpecialPowerTests : BattleTest
{
    public SpecialPowerTests()
    {
        GivenTables.Load(("specialPower_AddShield", "ModifyStat|Shield|Set|40"),
            ("specialPower_BulletArmorPenetration", "ModifyStat|AntiRangeResist|Set|0.5"),
            ("specialPower_SetRangeCrit", "ModifyStat|WeaponCrit|Set|0.3"),
            ("specialPower_BoostCriticalDamageX3", "ModifyStat|CritMultiplier|Set|4"),
            ("specialPower_DoubleShot", "ModifyStat|BulletClip|Multiply|1.5|WeaponCrit|Set|0.2"),
            ("specialPower_AddMoveSpeed", "ModifyStat|MeleeDamage|Multiply|1.3|MoveSpeed|Set|12"));

        BattleItemUpgradeManager.Instance.OnLoad(SaveGameLoaders.Default, SaveGameLoaders.Default);
    }

    [Theory]
    [InlineData("ModifyStat|MoveSpeed|Add|-5", SpecialPowerManager.SpecialPowerEventType.OnSpawn)]
    [InlineData("ModifyStat|MoveSpeed|Add|-5|OnHit", SpecialPowerManager.SpecialPowerEventType.OnHit)]
    public void A_power_row_names_a_trigger_and_a_value_that_may_be_negative(string row, SpecialPowerManager.SpecialPowerEventType trigger)
    {
        var powers = new SpecialPowerManager();
        string json = $$"""{ "specialPower_AddMoveSpeed": "{{row}}", "unitSpecialPower_h_naked": "AddMoveSpeed" }""";
        powers.LoadItems(ConfigValues.Read(Encoding.UTF8.GetBytes(json), new ConfigReport()));

        var power = powers.GetPowerData(h_naked)!;
        Assert.Equal((trigger, -5), (power.OptionType, ((OverrideValue)power.PowerData!).Value));
    }

    [Theory]
    [InlineData(OverrideOperation.Multiply, 1.3f, "30")]
    [InlineData(OverrideOperation.Multiply, 2.5f, "150")]
    [InlineData(OverrideOperation.Set, 0.3f, "30")]
    public void The_text_of_a_special_power_shows_the_whole_gain_in_percent(OverrideOperation operation, float value, string percent)
    {
        var power = new OverrideValue(OverrideStatType.MeleeDamage, operation, value);
        Assert.Equal([percent], power.DescriptionArgs);
    }

    static readonly Dictionary<CreatureType, Func<CommonUnitBehaviour, float>> stats = new()
    {
        [h_cop] = it => it.Creature.HealthPoints.ShieldCurrent,
        [h_sniper] = it => it.GetAntiResist(DamageType.Range),
        [h_charlotte] = it => it.Creature.Weapon!.Damage.CritChance,
        [h_carol] = it => it.Creature.CritMultiplier,
        [h_lightSoldier] = it => ((HumanRangeBehaviour)it).IsFireBullet ? 1 : 0,
    };

    [Theory]
    [InlineData(h_cop, 40)]
    [InlineData(h_sniper, 0.5f)]
    [InlineData(h_charlotte, 0.3f)]
    [InlineData(h_carol, 4)]
    [InlineData(h_lightSoldier, 1)]
    public void Only_units_that_learnt_a_special_power_have_it_in_battle(CreatureType type, float valueWithPower)
    {
        Begin();
        Assert.NotEqual(valueWithPower, stats[type](Put(type, 0)));
        Assert.Equal(valueWithPower, stats[type](PutWithPower(type)));
    }

    [Fact]
    public void A_special_power_can_change_two_values_at_once()
    {
        Begin();

        var normal = WeaponOf(Put(h_farmer, 0));
        var improvedWeapon = WeaponOf(PutWithPower(h_farmer));
        Assert.Equal(1.5f * normal.Cage.Current, improvedWeapon.Cage.Current);
        Assert.Equal((0, 0.2f), (normal.Damage.CritChance, improvedWeapon.Damage.CritChance));

        var speed = PutWithPower(h_naked).Creature.Speed;
        speed.SetRandomSpeedDelta(0);
        Assert.Equal(speed.DefaultSpeed + 12, speed.MoverSpeed);

        static Weapon WeaponOf(CommonUnitBehaviour shooter) => shooter.Creature.Weapon!;
    }

    [Fact]
    public void Some_special_powers_add_damage_with_each_hit_or_kill_and_one_adds_it_against_barricades()
    {
        Begin();

        var zombie = Put(z_naked, 200);

        int GetDamage(CommonUnitBehaviour unit, ICommonBehaviour target, DamageType damageType) =>
            Battle.BattleSpecialPowerManager.ModifyDamage(unit, target, 100, damageType);

        // 3 % more with each shot that hits
        var jailerRifle = PutWithPower(h_jailerrifle);
        Assert.Equal(100, GetDamage(jailerRifle, zombie, DamageType.Range));

        for (int i = 0; i < 3; i++)
            jailerRifle.RaiseWasAttacking(zombie, damage: 1, DamageType.Range, dmgDirX: 1, isKill: false);

        Assert.Equal((109, 100), (GetDamage(jailerRifle, zombie, DamageType.Range), GetDamage(jailerRifle, zombie, DamageType.Melee)));

        // a fifth more with each kill, and two of these hits kill
        var shielder = PutWithPower(h_ballisticShielder);
        for (int i = 0; i < 4; i++)
            shielder.RaiseWasAttacking(zombie, damage: 1, DamageType.Melee, dmgDirX: 1, isKill: i % 2 == 0);

        Assert.Equal(144, GetDamage(shielder, zombie, DamageType.Melee));

        // but only with the first eight
        for (int i = 0; i < 20; i++)
            shielder.RaiseWasAttacking(zombie, damage: 1, DamageType.Melee, dmgDirX: 1, isKill: true);

        Assert.Equal(429, GetDamage(shielder, zombie, DamageType.Melee));

        var welder = PutWithPower(h_welder);
        Assert.Equal(140, GetDamage(welder, Battle.RightTeam.Base!, DamageType.Melee));
        Assert.Equal(100, GetDamage(welder, zombie, DamageType.Melee));
    }

    [Fact]
    public void Some_special_powers_leave_a_medkit_or_a_barrel_when_their_unit_dies()
    {
        Begin();
        foreach (var type in new[] { h_carlos, h_chopper })
            Kill(PutWithPower(type));

        new SpawnValue(DeathrattleItem.Barrel).Execute(Put(h_naked, 0));
        Seconds(4);
        Assert.Single(Battle.UnitRegister.Medkits);
        Assert.Equal(1, Battle.UnitRegister.CountUnitsForTeam(UnitTeam.Left, item_barrel));
    }

    [Fact]
    public void The_grenade_that_a_special_power_throws_at_death_lands_far_ahead()
    {
        Begin();

        var near = Put(z_naked, 100);
        var far = Put(z_naked, 190);
        foreach (var zombie in new[] { near, far })
        {
            zombie.Creature.HealthPoints = new HealthPoints(10000, shieldMax: 0);
            zombie.Creature.Speed.SetCustomSpeed(0);
        }

        var thrower = Put(h_grenader, 0);
        Kill(thrower);
        new SpawnValue(DeathrattleItem.Grenade).Execute(thrower);
        Seconds(5);
        Assert.True(near.Creature.HealthPoints.IsMax);
        Assert.False(far.Creature.HealthPoints.IsMax);
    }

    [Fact]
    public void The_berserker_is_faster_while_he_is_badly_hurt()
    {
        Begin();

        var berserker = PutWithPower(h_berserker);
        var speed = berserker.Creature.Speed;
        var health = berserker.Creature.HealthPoints;
        float normalSpeed = speed.MoverSpeed;
        health.Subtract(health.Max * 6 / 10);
        Assert.True(speed.MoverSpeed > normalSpeed * 1.2f && speed.AnimatorSpeed > 1.3f);
        health.Restore(health.Max);
        Assert.Equal((normalSpeed, 1), (speed.MoverSpeed, speed.AnimatorSpeed));
    }
}
