using System.Text.Json.Nodes;

namespace Skelmoor.Tests;

/// <summary>Checks that every unit, item and product has a text, and that texts contain the right numbers.</summary>
public sealed class GameTextsTests : EngineTest
{
    readonly LocalizationManager texts = LocalizationManager.Instance;

    public GameTextsTests()
    {
        Assets.Load();
        texts.LoadLanguage(Language.English, LocalizationManager.AssetLocation.Resources);
        GivenTables.Load(("Synergy_1", Effect("Mechanics", "SpawnCooldown; MultiplySpawnCooldown 0.8; SpawnCooldownUnits HumanItem")),
            ("Synergy_2", Effect("Cops", "DamageMultiplier; DamageType Range; DamageMultiplier 1.15")));
    }

    static JsonObject Effect(string unitSet, string effect) => new()
    {
        ["ClassName"] = "SynergyContinuousEffect",
        ["Parameters"] = $"SynergyConditionUnitSetDeckMin; UnitSet {unitSet}; DeckMin 2\nSynergyEffect{effect}",
    };

    [Fact]
    public void Every_unit_has_a_name_and_a_description_and_every_item_a_name()
    {
        var roster = UnitsManager.Instance;
        var people = roster.HumanUnits.SelectMany(unit => new[] { $"unit.{unit.UnitId}", $"unit.description.{unit.UnitId}" });
        var enemies = roster.Zombies.Concat(roster.Bandits)
            .SelectMany(unit => new[] { $"zombiepedia.unit.name.{unit.UnitId}", $"zombiepedia.unit.descr.{unit.UnitId}" });
        var items = ItemStorage.Instance.AllItems.Select(item => "item." + item.Id);
        Assert.Equal([], people.Concat(enemies).Concat(items).Where(key => !texts.Contains(key)));
    }

    [Fact]
    public void Every_product_has_a_name()
    {
        // no screen sells a CoinBundle; players would read the key of its missing title
        var shown = ProductsManager.Instance.Products.Where(it => it.Category != ProductId.ProductCategory.CoinBundle);
        Assert.All(shown, it => Assert.DoesNotContain("gui.menu", ProductsManager.GetTitleForProduct(it)));
        var parts = CarPartsManager.Instance.AllPartInfos.Select(it => "carpart." + it.Id);
        Assert.Equal([], parts.Where(key => !texts.Contains(key)));
    }

    [Fact]
    public void Numbers_in_texts_come_from_the_configuration()
    {
        Assert.Equal("All your bullets do 15% more damage.", SynergyManager.Instance.GetSynergy(2).Description);
        Assert.Equal("Everything on the roof rack is ready 20% sooner.", SynergyManager.Instance.GetSynergy(1).Description);

        var synergies = SynergyManager.Instance.Configs.Select(it => SynergyManager.Instance.GetSynergy(it.Index).Description);
        var powers = UnitsManager.Instance.HumanUnits
            .Select(it => SpecialPowerManager.Instance.GetSpecialPowerDescription(it.UnitId));
        Assert.DoesNotContain(synergies.Concat(powers), text => text.Contains('{'));
        Assert.DoesNotContain(Lines, line => line.StartsWith("translation not found"));
    }

    [Fact]
    public void Numbers_in_texts_are_formatted_for_the_language()
    {
        texts.LoadLanguage(Language.German, LocalizationManager.AssetLocation.Resources);
        Assert.Contains("15\u00a0%", SynergyManager.Instance.GetSynergy(2).Description);
        Assert.Equal("1,5", new SpecialPowerManager.BoostDamageManager.BoostValue(CreatureType.None, default, 1.5f).DescriptionArgs[0]);
    }
}
