namespace Skelmoor.Tests;

public sealed class BattleFlowTests : BattleTest
{
    [Fact]
    public void A_battle_begins_with_both_bases_and_the_start_wave_and_the_main_wave_comes_on_time()
    {
        Begin(start: "2z_naked^3", main: "3 z_cop 60");

        Assert.Equal([CreatureType.h_base], Battle.LeftTeam.TeamUnits.Select(it => it.CreatureType));
        Assert.Equal([CreatureType.z_base, CreatureType.z_naked, CreatureType.z_naked],
            Battle.RightTeam.TeamUnits.Select(it => it.CreatureType));

        // clear of both bases
        Assert.All(Battle.RightTeam.TeamUnits.Skip(1), it => Assert.InRange(it.XZ.X, 82, 360));
        Seconds(2.9f);
        Assert.Equal(3, Battle.RightTeam.TeamUnits.Count);
        Seconds(0.2f);
        Assert.Equal(CreatureType.z_cop, Battle.RightTeam.TeamUnits.Last().CreatureType);
    }

    [Fact]
    public void Hiring_costs_water_at_once_and_the_unit_gets_off_when_the_door_opens()
    {
        Begin();
        Battle.LeftTeam.WaterManager.Water.Resource = 50;

        ((HumanSpawner)Battle.LeftTeam.Spawner).SpawnFromDoorAndPay(CreatureType.h_naked);

        int price = Battle.LeftTeam.CostManager.GetCost(CreatureType.h_naked).Amount;
        Assert.Equal(50 - price, Battle.LeftTeam.WaterManager.Water.Resource);
        Seconds(2);

        var person = Battle.LeftTeam.TeamUnits.Last();
        Assert.Equal(CreatureType.h_naked, person.CreatureType);
        Assert.True(Battle.UnitRegister.HumanUnitHired);
    }

    [Fact]
    public void The_battle_is_won_when_the_barricade_falls_and_destroying_the_bus_afterwards_changes_nothing()
    {
        Begin(barricade: 100);

        var person = Put(CreatureType.h_naked, 0);

        // the second of these blows destroys the barricade
        Assert.False(AttackManager.DoAttack(person, Battle.ZombieBase, 99, DamageType.Melee, dmgDirX: 1));
        Assert.True(AttackManager.DoAttack(person, Battle.ZombieBase, 99, DamageType.Melee, dmgDirX: 1));
        Assert.True(Battle.IsTeamWon(UnitTeam.Left));

        // the battle is already decided, so destroying the bus changes nothing
        AttackManager.DoAttack(Put(CreatureType.z_naked, 0), Battle.HumanBase, 99_999, DamageType.Melee, dmgDirX: -1);
        Assert.True(Battle.IsTeamWon(UnitTeam.Left));
    }
}
