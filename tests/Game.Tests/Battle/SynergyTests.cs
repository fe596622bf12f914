using Skelmoor.SaveGame;
using static Skelmoor.CreatureType;

namespace Skelmoor.Tests;

/// <summary>What those of one set do for each other on the road, by the game's own rows.</summary>
public sealed class SynergyTests : BattleTest
{
    [Theory]
    [InlineData(DamageType.Range, 115, h_cop, h_guard)]
    [InlineData(DamageType.Melee, 100, h_cop, h_guard)]
    [InlineData(DamageType.Range, 100, h_cop, h_mechanic)]
    public void Two_of_the_constabulary_shoot_harder(DamageType how, int loss, params CreatureType[] deck)
    {
        Begin(deck: deck);
        var victim = Put(z_naked, 200);
        victim.Creature!.HealthPoints = new HealthPoints(1000, 0);
        AttackManager.DoAttack(null, victim, 100, how, 1);
        Assert.Equal(1000 - loss, victim.Creature.HealthPoints.Current);

        // The bus itself gains nothing from it, and nothing is left when the deck changes.
        Assert.Equal(100, Battle.LeftTeam.DamageModificationManager.ModifyReceivedDamage(how, 100, victim));
        Battle.LeftTeam.SetDeck([]);
        Assert.Equal(100, Battle.RightTeam.DamageModificationManager.ModifyReceivedDamage(how, 100, victim));
    }

    [Theory]
    [InlineData(0.8f, item_barrel, h_mechanic, h_welder, item_barrel)]
    [InlineData(1, h_mechanic, h_mechanic, h_welder, item_barrel)]
    [InlineData(0.9f, h_farmer, h_farmer, h_hero, item_barrel)]
    [InlineData(1, item_barrel, h_farmer, h_hero, item_barrel)]
    public void Things_or_people_are_ready_sooner(float share, CreatureType card, params CreatureType[] deck)
    {
        Begin(deck: deck);
        Battle.CooldownManager!.UpdateLastCallTime(card);
        float seconds = share * (float)UnitsManager.Instance.GetCreature(card)!.Cooldown.TotalSeconds;
        Seconds(seconds - 0.2f);
        Assert.False(Battle.CooldownManager.IsCooldownOver(card));
        Seconds(0.4f);
        Assert.True(Battle.CooldownManager.IsCooldownOver(card));
    }

    [Fact]
    public void The_retained_crew_gets_a_tea_urn_now_and_then_and_the_regulars_stay_dead()
    {
        BattleItemUpgradeManager.Instance.OnLoad(SaveGameLoaders.Default, SaveGameLoaders.Default);
        Begin(deck: [h_firefighter, h_medic, h_judi, h_glenn]);
        Assert.True(Battle.CorpseManager.IsZombieResurrectionLocked(UnitTeam.Left));
        Assert.False(Battle.CorpseManager.IsZombieResurrectionLocked(UnitTeam.Right));
        Seconds(14);
        Assert.Empty(Battle.UnitRegister.Medkits);
        Seconds(3);
        Assert.Single(Battle.UnitRegister.Medkits);
    }
}
