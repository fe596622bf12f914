using System.Text;
using Skelmoor.SaveGame;

namespace Skelmoor.Tests;

/// <summary>A test with a new player in a game with few units and items, and three levels of the bus.</summary>
public abstract class RosterTest : EngineTest
{
    /// <summary>The fields that every creature needs in the configuration.</summary>
    protected const string Body = """
        "cooldown": 5, "presentationOrderId": 1, "healthPoints": 70, "damage": 7, "critChance": 0.05, "moveSpeed": 7,
        "pushResist": 0.2, "agility": 90, "aggression": 85, "AoeX": 0, "AoeHalfZ": 0, "spawnShift": 0, "IdleCount": 1,
        "meleeResist": 0, "rangeResist": 0, "antiRangeResist": 0, "explosionResist": 0, "fireResist": 0, "antiFireResist": 0,
        "poisonResist": 0, "Moral": 4, "BDMoral": 1, "MoralDistanceForward": 60, "MoralDistanceBack": 30, "AggressionPenalty": 0.4,
        "AgilityPenalty": 0.4
        """;

    /// <summary>The further fields of a creature that shoots.</summary>
    protected const string Gun = """
        "WeaponName": "Pistol", "BulletSpawnOffsetX": 14, "BulletMaxDist": 165, "rangeRadius": 140, "needAmmoToShoot": 1, "charges": 1,
        "bulletDamage": 12, "bulletSpeed": 500, "ammoOnReload": 6, "friendlyFireChance": 5, "friendlyFireMinDist": 30, "ShootAngle": 5
        """;

    /// <summary>The fields of an item that raises nothing.</summary>
    const string Item = """
        "healthPoints": 0, "damage": 0, "bulletDamage": 0, "moveSpeed": 0, "fortune": 0, "chanceDropExplore": 1,
        "buyPrice": 8, "sellPrice": 60
        """;

    static readonly ConfigPipeline readers = new(WebConfigParams.Reader, UnitsManager.Instance, ItemStorage.Instance,
        UnitUpgradeManager.Instance, BattleItemUpgradeManager.Instance, UnitSetManager.Instance, SynergyManager.Instance);

    static ISaveable[] Saveables =>
    [
        MoneyManager.Instance, ItemStorage.Instance, UnitsManager.Instance, UnitUpgradeManager.Instance, BattleItemUpgradeManager.Instance,
        BuffManager.Instance, UnitSkinsManager.Instance, SpecialPowerManager.Instance,
    ];

    protected RosterTest()
    {
        Assert.True(readers.Apply(Table($$"""
            { "param_MaxBusLevel": 3, "upgCost_everybody": "10,20,30", {{string.Join(",", People())}}, {{string.Join(",", Items())}},
              "unit_item_barrel": { {{Body}}, "rageCost": 20, "PlayerRank": 1 }, "itemUpg_item_barrel": { "Damage": "45,53,61,69.5" } }
            """)), string.Join("\n", Lines));

        Load(SaveGameLoaders.Default);
        Lines.Clear();
    }

    static IEnumerable<string> People()
    {
        foreach (string name in (string[])["h_naked", "h_farmer", "h_builder", "h_carlos", "h_jailer", "h_judi"])
            yield return $$""" "unit_{{name}}": { {{Body}}, "cost": 20, "PlayerRank": 1, "unlockCoins": 100 } """;

        yield return $$""" "unit_h_cop": { {{Body}}, {{Gun}}, "cost": 20, "PlayerRank": 1, "unlockCoins": 100 } """;
        yield return $$""" "unit_h_guard": { {{Body}}, "cost": 20, "PlayerRank": 1, "unlockCoins": 100, "UpgradeCategory": "Golden" } """;
    }

    /// <summary>Returns the rows of twelve items. Each raises one stat, by 1, 2 or 3.</summary>
    static IEnumerable<string> Items()
    {
        (string Stat, string[] Names)[] stats =
        [
            ("healthPoints", ["bread", "stew", "blood"]), ("damage", ["brush", "flank", "glue"]),
            ("bulletDamage", ["powder", "radio", "drug"]), ("fortune", ["fizzy", "chocolate", "tablets"]),
        ];

        foreach (var (stat, names) in stats)
        {
            for (int i = 0; i < names.Length; i++)
            {
                string fields = Item.Replace($"\"{stat}\": 0", $"\"{stat}\": {i + 1}");
                yield return $$""" "item_{{names[i]}}": { "type": "{{(ItemType)i}}", {{fields}} } """;
            }
        }
    }

    protected static ConfigValues Table(string json) => ConfigValues.Read(Encoding.UTF8.GetBytes(json), new ConfigReport(null));

    protected static void Load(ILoader profile) => FreshStart.Load(Saveables, profile);

    protected static SaveGameJsonSaver Save()
    {
        var saver = new SaveGameJsonSaver();
        foreach (var saveable in Saveables)
            saveable.OnSave(new SaveGameJsonSaver(), saver);

        return saver;
    }

    /// <summary>Gives the player these items, and puts them into a unit's slots.</summary>
    protected static void Reserve(CreatureType unit, params ReadOnlySpan<string> items)
    {
        for (int slot = 0; slot < items.Length; slot++)
        {
            var item = ItemStorage.Instance.GetAbstractItem(items[slot], throwIfUnknown: true)!;
            ItemStorage.Instance.AddItem(item.Id, 1);
            ItemStorage.Instance.UnitReservedItems.AddItem(unit, item, slot);
        }
    }
}
