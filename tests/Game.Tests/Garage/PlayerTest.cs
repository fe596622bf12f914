using Skelmoor.SaveGame;

namespace Skelmoor.Tests;

/// <summary>A test with the game's own configuration and a new player, who can be saved and loaded.</summary>
public abstract class PlayerTest : EngineTest
{
    static ISaveable[] Saveables =>
    [
        MoneyManager.Instance, CarPartsManager.Instance, ItemStorage.Instance, Shop.Instance, StaminaManager.Instance, RankStorage.Instance,
        UnitsManager.Instance, UnitUpgradeManager.Instance, BusManager.Instance, PaintManager.Instance, BuffManager.Instance,
        DropManager.Instance, ProductsManager.Instance, UnitSkinsManager.Instance,
    ];

    protected PlayerTest()
    {
        Assets.Load();
        FreshStart.LoadConfig();
        Load(SaveGameLoaders.Default);
    }

    protected static void Load(ILoader profile) => FreshStart.Load(Saveables, profile);

    /// <summary>Loads a player whose save contains only this item.</summary>
    protected static void LoadItem(string name, string value, int version = SaveGameJsonSaver.Version)
    {
        var saver = new SaveGameJsonSaver();
        saver.SaveItem("saver.version", version);
        saver.SaveItem(name, value);
        Load(SaveGameJsonLoader.FromServerJsonObject(saver.JsonObject));
    }

    protected static void SaveAndLoad()
    {
        var saver = new SaveGameJsonSaver();
        saver.SaveItem("saver.version", SaveGameJsonSaver.Version);

        foreach (var saveable in Saveables)
            saveable.OnSave(new SaveGameJsonSaver(), saver);

        Load(SaveGameJsonLoader.FromServerJsonObject(saver.JsonObject));
    }
}
