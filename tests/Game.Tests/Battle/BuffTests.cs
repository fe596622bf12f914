using Skelmoor.SaveGame;
using static Skelmoor.BuffManager.Type;
using static Skelmoor.CreatureType;

namespace Skelmoor.Tests;

public sealed class BuffTests : BottomRowTest
{
    static BuffActionsManager Buffs => Battle.BuffActionsManager;

    [Fact]
    public void The_team_buff_strengthens_present_units_and_those_hired_within_30_seconds_and_can_be_cleared()
    {
        Begin();

        var presentUnitDamage = Put(h_farmer, -150).Creature.MeleeDamage;
        float share = BuffManager.Instance.GetOptionValue(EnhancedTeam, BuffManager.OptionType.Value);
        int normal = presentUnitDamage.Value;
        int raisedDamage = normal + (int)MathF.Ceiling(normal * share);

        Buffs.ActivateBuff(EnhancedTeam);
        Seconds(1);
        Assert.Equal(raisedDamage, presentUnitDamage.Value);
        Seconds(28.5f);
        Assert.Equal(raisedDamage, Put(h_farmer, -150).Creature.MeleeDamage.Value);

        Seconds(1);
        Assert.Equal(normal, Put(h_farmer, -150).Creature.MeleeDamage.Value);
        Assert.Equal(raisedDamage, presentUnitDamage.Value);

        Buffs.ClearEnhancedTeamEffects();
        Assert.Equal(normal, presentUnitDamage.Value);
    }

    [Fact]
    public void The_generator_buff_drops_water_after_a_second_and_then_at_intervals_until_it_ends()
    {
        Begin();

        float interval = BuffManager.Instance.GetOptionValue(ImprovedGenerator, BuffManager.OptionType.Value);
        float duration = BuffManager.Instance.GetOptionValue(ImprovedGenerator, BuffManager.OptionType.InGameDuration);
        HashSet<FxLoot> drops = [];
        Buffs.ActivateBuff(ImprovedGenerator);

        for (int second = 0; second < duration + 10; second++)
        {
            Seconds(1);
            drops.UnionWith(Scene.Roots.SelectMany(it => it.GetInChildren<FxLoot>()));
        }

        Assert.Equal(1 + (int)((duration - 1) / interval), drops.Count);
    }

    [Fact]
    public void After_a_win_no_more_water_medkits_and_barrels_fall_on_the_road()
    {
        BattleItemUpgradeManager.Instance.OnLoad(SaveGameLoaders.Default, SaveGameLoaders.Default);
        UnitSkinsManager.Instance.SetOwnedSkin(new(h_cop, 1));
        UnitSkinsManager.Instance.SetCurrentSkin(new(h_cop, 1));
        Begin(deck: [h_firefighter, h_medic, h_specops, h_cop]);
        Put(h_specops, 0);
        Seconds(13);
        Buffs.ActivateBuff(ImprovedGenerator);

        // one death in twelve would bring a barrel
        for (int i = 0; i < 60; i++)
            Kill(Put(z_naked, 200));

        DestroyBase(Battle.ZombieBase);
        Seconds(3);
        Assert.Empty(Scene.Roots.SelectMany(it => it.GetInChildren<FxLoot>()));
        Assert.Empty(Battle.UnitRegister.Medkits);
        Assert.Empty(Battle.UnitRegister.Units.OfType<BarrelBehaviour>());
    }

    [Fact]
    public void Only_one_buff_can_be_used_at_a_time_and_a_used_up_one_leaves_the_row()
    {
        var stock = BuffManager.Instance;
        FeaturesLocker.Instance.ClaimFeature("Feature.Buffs");
        stock.AddBuffToStorage(EnergyDrink, 1);
        stock.AddBuffToStorage(EnhancedTeam, 1);
        BeginWithCards();

        var row = Hud.BuffPanel.BuffsViewer;
        var teamBuff = MiddleOf(row.Buttons[0]);
        var energyDrink = MiddleOf(row.Buttons[1]);
        Tap(energyDrink);
        Tap(teamBuff);
        Assert.Equal((0, 1), (stock.GetBuffCount(EnergyDrink), stock.GetBuffCount(EnhancedTeam)));
        Seconds(29);
        Assert.True(Battle.CooldownManager.IsBuffActive);

        Seconds(2);
        Assert.False(Battle.CooldownManager.IsBuffActive);
        Assert.Single(row.Buttons);
        Press(Key.D8);
        Assert.Equal([(EnhancedTeam, 1), (EnergyDrink, 1)], Buffs.UsedBattleBuffs);
    }

    [Fact]
    public void A_buff_keeps_its_key_when_another_is_used_up()
    {
        FeaturesLocker.Instance.ClaimFeature("Feature.Buffs");
        BuffManager.Instance.AddBuffToStorage(EnhancedTeam, 1);
        BuffManager.Instance.AddBuffToStorage(EnergyDrink, 1);
        BeginWithCards();

        Press(Key.D8);
        Seconds(32);
        Press(Key.D8);
        Assert.Equal([(EnhancedTeam, 1)], Buffs.UsedBattleBuffs);

        Press(Key.D0);
        Assert.Equal([(EnhancedTeam, 1), (EnergyDrink, 1)], Buffs.UsedBattleBuffs);
    }

    [Fact]
    public void Two_units_of_a_set_show_a_badge_that_glows_while_their_synergy_works()
    {
        BeginWithCards();
        Assert.False(Hud.SynergyBar.HasItems);
        Battle.LeftTeam.SetDeck([new SkinnedCreature(h_farmer, Skin: 0), new SkinnedCreature(h_hero, Skin: 0)]);

        var badge = Assert.Single(Hud.SynergyBar.Icons);
        Seconds(0.5f);
        Assert.Equal(0, badge.Brightness);

        // this synergy shortens the cooldowns of all people, so it works after any hire
        Tap(MiddleOf(CardOf(OwnedUnit)));
        Seconds(0.5f);
        Assert.Equal(1, badge.Brightness);
    }
}
