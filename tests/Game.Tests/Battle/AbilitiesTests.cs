using static Skelmoor.UnitAbilitiesManager;

namespace Skelmoor.Tests;

public sealed class AbilitiesTests : BattleTest
{
    static string Names(IEnumerable<Ability> abilities) => string.Join(' ', abilities.Select(it => it.Id));

    static string AbilitiesOf(CreatureType unit) => Names(Instance.GetAbilitiesForUnit(UnitsManager.GetTemplate(unit)));

    static string AbilitiesOfOffer(params CreatureType[] units)
    {
        var reward = new QuestReward();
        reward.Units.AddRange(units);
        return Names(Instance.GetAbilitiesForBundle(new Product(ProductId.StarterSale, ProductCost.FromReward(new QuestReward()), reward)));
    }

    [Fact]
    public void A_units_abilities_come_from_its_template_and_special_ones_come_first()
    {
        Assert.StartsWith("HeadStart SilentKill DoubleAttack", AbilitiesOf(CreatureType.h_agent));
        Assert.StartsWith("Dodge FastShooting", AbilitiesOf(CreatureType.h_judi));
        Assert.Contains("Resurrection", AbilitiesOf(CreatureType.h_glenn));
        Assert.DoesNotContain("Resurrection", AbilitiesOf(CreatureType.h_naked));
    }

    [Fact]
    public void An_offer_shows_only_the_abilities_that_all_its_units_have()
    {
        string shared = AbilitiesOfOffer(CreatureType.item_red_barrel, CreatureType.item_red_barrel, CreatureType.item_barrel);
        Assert.Contains("Drop", shared);
        Assert.DoesNotContain("FireDamage", shared);
        Assert.Empty(AbilitiesOfOffer());
    }

    [Fact]
    public void Each_ability_has_icons_and_a_text()
    {
        LocalizationManager.Instance.Apply(Assets.ReadBytes("texts/localization.json"), Language.English);

        // the first value is "None"
        Assert.Equal(Enum.GetValues<AbilityId>()[1..], Instance.All.Select(it => it.Id));

        Assert.All(Instance.All, it =>
        {
            Assert.True(Assets.TryGetSprite(it.Icon, out _) && Assets.TryGetSprite(it.PressedIcon, out _));
            Assert.EndsWith(".", Instance.GetDescription(it.Id));
        });
    }
}
