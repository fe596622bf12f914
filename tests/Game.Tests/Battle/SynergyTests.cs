using Skelmoor.SaveGame;
using static Skelmoor.CreatureType;

namespace Skelmoor.Tests;

/// <summary>The effects that units of one set have on each other in a battle, with the game's own tables.</summary>
public sealed class SynergyTests : BattleTest
{
    [Theory]
    [InlineData(DamageType.Range, 115, h_cop, h_guard)]
    [InlineData(DamageType.Melee, 100, h_cop, h_guard)]
    [InlineData(DamageType.Range, 100, h_cop, h_mechanic)]
    public void Two_units_of_the_Cops_set_strengthen_all_shots(DamageType damageType, int loss, params CreatureType[] deck)
    {
        Begin(deck: deck);

        var victim = Put(z_naked, 200);
        victim.Creature.HealthPoints = new HealthPoints(1000, shieldMax: 0);
        AttackManager.DoAttack(dealer: null, victim, 100, damageType, dmgDirX: 1);
        Assert.Equal(1000 - loss, victim.Creature.HealthPoints.Current);

        // the bonus remains when a barricade is replaced, as in CornFarm
        Battle.CreateBarricade().InitCornFarmBarricade(barricadeLevel: 2, healthPoints: 1000);
        AttackManager.DoAttack(dealer: null, victim, 100, damageType, dmgDirX: 1);
        Assert.Equal(1000 - 2 * loss, victim.Creature.HealthPoints.Current);

        // the player's own side takes no more damage, and without the set in the deck the enemies don't either
        Assert.Equal(100, Battle.LeftTeam.DamageModificationManager.ModifyReceivedDamage(damageType, 100, victim));
        Battle.LeftTeam.SetDeck([]);
        Assert.Equal(100, Battle.RightTeam.DamageModificationManager.ModifyReceivedDamage(damageType, 100, victim));
    }

    /// <summary>Each row has the share of the usual cooldown, the card, and the deck.</summary>
    [Theory]
    [InlineData(0.8f, item_barrel, h_mechanic, h_welder, item_barrel)]
    [InlineData(1, h_mechanic, h_mechanic, h_welder, item_barrel)]
    [InlineData(0.9f, h_farmer, h_farmer, h_hero, item_barrel)]
    [InlineData(1, item_barrel, h_farmer, h_hero, item_barrel)]
    public void A_synergy_shortens_the_cooldowns_of_items_or_of_people(float share, CreatureType card, params CreatureType[] deck)
    {
        Begin(deck: deck);
        Battle.CooldownManager.UpdateLastCallTime(card);

        float seconds = share * (float)UnitsManager.GetTemplate(card).Cooldown.TotalSeconds;
        Seconds(seconds - 0.2f);
        Assert.False(Battle.CooldownManager.IsCooldownOver(card));
        Seconds(0.4f);
        Assert.True(Battle.CooldownManager.IsCooldownOver(card));
    }

    [Fact]
    public void The_IF_set_gets_a_medkit_now_and_then_and_the_Patriots_set_stops_its_dead_from_rising()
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

    [Fact]
    public void A_unit_that_gets_off_gives_a_bonus_if_another_of_its_set_is_in_the_deck()
    {
        Begin(deck: [h_builder, h_saw, h_sonya, h_carol, h_lightSoldier, h_soldierCap, h_swat]);

        var bus = Battle.LeftTeam.Base!.HealthPoints;
        bus.Subtract(60);
        int damagedHealth = bus.Current;

        // no other of this unit's set is in the deck
        Put(h_cop, 0);
        Assert.Equal(damagedHealth, bus.Current);

        // this set repairs the bus
        Put(h_builder, 0);
        Assert.Equal(damagedHealth + 25, bus.Current);

        // this set makes the unit fully agile and aggressive
        var sonya = Put(h_sonya, 0);
        Assert.Equal((100, 100), (sonya.Agility, sonya.Aggression));

        // this set gives the unit a shield
        var health = Put(h_lightSoldier, 0).Creature.HealthPoints;
        Assert.Equal((int)MathF.Ceiling(health.Max * 0.2f), health.ShieldCurrent);
    }

    [Fact]
    public void A_death_strengthens_teammates_of_the_same_set_once()
    {
        Begin(deck: [h_agent, h_austin, h_turbogirl]);

        var teammate = Put(h_austin, 0);
        var stranger = Put(h_naked, 0);
        int before = teammate.Creature.MeleeDamage.Value;
        int strangerDamage = stranger.Creature.MeleeDamage.Value;
        for (int i = 0; i < 2; i++)
            Kill(Put(h_turbogirl, 0));

        float share = BuffManager.Instance.GetOptionValue(BuffManager.Type.EnhancedTeam, BuffManager.OptionType.Value);
        Assert.Equal(before + (int)MathF.Ceiling(before * share), teammate.Creature.MeleeDamage.Value);
        Assert.Equal(strangerDamage, stranger.Creature.MeleeDamage.Value);
    }

    [Fact]
    public void Some_synergies_grant_critical_attacks_after_hits_and_drop_loot_at_deaths()
    {
        Begin(deck: [h_jailer, h_jailerrifle, h_gorvash, h_queen, h_sniper, h_naked]);

        var jailer = Put(h_jailer, 0);
        jailer.Creature.HealthPoints = new HealthPoints(10000, shieldMax: 0);

        int criticalAnswers = 0;
        for (int i = 0; i < 200; i++)
        {
            AttackManager.DoAttack(dealer: null, jailer, 1, DamageType.Melee, dmgDirX: 1);
            criticalAnswers += jailer.UsePendingCriticalAttack() ? 1 : 0;
        }

        // 15 % of the hits
        Assert.InRange(criticalAnswers, 10, 60);

        // half of the deaths of h_queen drop water, and a quarter of the kills by h_naked rage
        var killer = Put(h_naked, 0);
        for (int i = 0; i < 20; i++)
        {
            Kill(Put(h_queen, 0));
            AttackManager.DoAttack(killer, Put(z_naked, 100), 9999, DamageType.Melee, dmgDirX: 1);
        }

        List<(BattleLoot.InBattleItemType, int)> collected = [];
        Battle.BattleEffects.LootEarned += (_, type, count) => collected.Add((type, count));
        Battle.LootRegister.CollectAll(instant: false);
        Assert.InRange(collected.Count(it => it == (BattleLoot.InBattleItemType.Water, 8)), 4, 16);
        Assert.InRange(collected.Count(it => it == (BattleLoot.InBattleItemType.Rage, 5)), 1, 12);
    }
}
