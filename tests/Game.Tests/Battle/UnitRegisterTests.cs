namespace Skelmoor.Tests;

public sealed class UnitRegisterTests : BattleTest
{
    static UnitRegister Register => Battle.UnitRegister;

    [Fact]
    public void A_unit_that_leaves_and_returns_is_registered_once()
    {
        Begin();

        var unit = Put(CreatureType.z_naked, 100);
        int added = 0, removed = 0, hits = 0;
        Register.UnitAdded += _ => added++;
        Register.UnitRemoved += _ => removed++;
        Register.UnitWasAttacked += (_, _, _, _, _, _) => hits++;

        Register.UnregisterUnit(unit);
        Register.UnregisterUnit(unit);
        Register.RegisterUnit(unit);
        Register.RegisterUnit(unit);
        AttackManager.DoAttack(dealer: null, unit, 1, DamageType.Melee, dmgDirX: 1);
        Assert.Equal((1, 1, 1), (added, removed, hits));
    }

    [Theory]
    [InlineData(CreatureType.z_naked, false), InlineData(CreatureType.h_agent, false), InlineData(CreatureType.h_naked, true)]
    public void Zombies_wake_when_a_unit_that_is_not_silent_gets_off(CreatureType type, bool wakes)
    {
        Begin();
        Put(type, 0);
        Assert.Equal(wakes, Register.HumanUnitHired);
    }

    [Fact]
    public void Killing_all_fighting_units_ignores_shields_and_spares_the_bases()
    {
        Begin();
        Put(CreatureType.z_naked, 100);
        Put(CreatureType.h_naked, 0).Creature.HealthPoints.SetShield(5);

        Register.KillFightingUnits();
        Assert.Equal<ICommonBehaviour>([Battle.HumanBase, Battle.ZombieBase], Register.Units);
    }

    [Fact]
    public void A_side_that_is_eliminated_loses_its_base_too()
    {
        Begin();

        var zombie = Put(CreatureType.z_naked, 100);
        var person = Put(CreatureType.h_naked, 0);

        Register.EliminateUnits(UnitTeam.Right);
        Assert.True(zombie.Disintegrated);
        Assert.True(Battle.ZombieBase.IsDead);
        Assert.False(person.IsDead);
    }
}
