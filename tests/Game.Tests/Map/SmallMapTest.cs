using System.Text;
using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor.Tests;

/// <summary>A test with a new player in a game of two sets and three missions.</summary>
public abstract class SmallMapTest : EngineTest
{
    const string Rows = """
        "MissionsParallax_List": "",
        "mission_1": { "set": 1, "coins": "40 10", "xp": "11 4", "rewardItems": "item_bread 100;item_brush 0;item_blood 100",
                       "extraWave": "Van(1 2;z_dog)", "extraReward": "Van(item_stew 1)" },
        "mission_2": { "set": 1, "coins": "40 30", "xp": "11 4", "startWave": "z_dog", "hasBoss": true, "cutscene": "Set2Boss" },
        "mission_3": { "set": 2, "coins": "50 10", "xp": "11 4" },
        "StarsRoad_0": { "ID": "a", "Stars": 1, "MainReward": "Coins 5" },
        "StarsRoad_1": { "ID": "b", "Stars": 2, "MainReward": "unit h_farmer", "ExtraReward": "Feature.set_2" },
        "StarsRoad_2": { "ID": "c", "Stars": 9, "MainReward": "Coins 7" },
        "Feature_0": { "ID": "Feature.set_1", "FeatureType": "Set", "AutoUnLockStars": "> -1" },
        "Feature_1": { "ID": "Feature.set_2", "FeatureType": "Set" },
        "Feature_2": { "ID": "Feature.Mission_3", "FeatureType": "Mission", "AutoLockStars": "< 2", "AutoUnLockStars": "> 3" }
        """;

    /// <summary>The fields that every mission needs, inserted before its set.</summary>
    const string CommonMissionFields = """
        "isAdditional": false, "zombieBaseHp": 10, "water": "30 8", "noiseLevel": 1, "noiseWave": "",
        "inBattleReward": "", "backgroundName": "bg1", "foregroundName": "fg1", "set"
        """;

    /// <summary>Decides what the player owns and can win, and records what he is given.</summary>
    private protected FakeRewardServices World { get; } = new();

    protected static MissionsStorage Missions => MissionsStorage.Instance;
    protected static StarsManager Stars => StarsManager.Instance;

    static ISaveable[] Saveables =>
    [
        MissionsStorage.Instance, StarsManager.Instance, FeaturesLocker.Instance, MoneyManager.Instance, TilesStorage.Instance,
        RankStorage.Instance, TutorialStorage.Instance, SetManager.Instance,
    ];

    protected SmallMapTest()
    {
        RewardServices.Instance = World;
        StartAnew(new JsonObject());
    }

    /// <summary>Restarts the managers of the map, and loads this profile.</summary>
    protected static void StartAnew(JsonObject profile)
    {
        MissionsStorage.Instance = new MissionsStorage();
        StarsManager.Instance = new StarsManager();
        FeaturesLocker.Instance = new FeaturesLocker();

        // each set has three tiles in a row
        TilesStorage.Instance = new TilesStorage(set => SetLayout.Read("0 0 0 0 1 1 0 1 2 0 1", GetMissions(set)));
        TutorialStorage.Instance = new TutorialStorage();
        SetManager.Instance = new SetManager();

        var sets = SetManager.AllVisibleSetsIds.Select(set => $$"""
            "set_{{set}}": { "OpenedTileExp": 2 }
            """);
        string rows = $"{{ {Rows.Replace("\"set\"", CommonMissionFields)}, {string.Join(',', sets)} }}";
        var readers = new ConfigPipeline(StarsManager.Instance, FeaturesLocker.Instance, MissionsStorage.Instance, SetManager.Instance);
        Assert.True(readers.Apply(ConfigValues.Read(Encoding.UTF8.GetBytes(rows), new ConfigReport())));

        foreach (var saveable in Saveables)
            saveable.CleanupBeforeOnLoad();

        foreach (var saveable in Saveables)
            saveable.OnLoad(SaveGameLoaders.Default, SaveGameJsonLoader.FromServerJsonObject(profile));
    }

    /// <summary>Returns the missions of a set, with their numbers and places.</summary>
    static string GetMissions(int set) => set switch
    {
        1 => "1 0 0 2 2 0",
        2 => "3 0 0",
        _ => "",
    };

    protected static JsonObject Save()
    {
        var saver = new SaveGameJsonSaver();
        foreach (var saveable in Saveables)
            saveable.OnSave(new SaveGameJsonSaver(), saver);

        return saver.JsonObject;
    }
}
