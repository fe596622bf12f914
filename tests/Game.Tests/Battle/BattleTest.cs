using System.Text;

namespace Skelmoor.Tests;

/// <summary>A battle without a window: the game's own rows, a mission of the test's, the same dice each time.</summary>
public abstract class BattleTest : EngineTest
{
    protected static GameController Battle => GameController.Instance;

    protected BattleTest()
    {
        Assets.Load();
        FreshStart.LoadConfig();
    }

    /// <summary>Bus and barricade stand, and the mission's waves set out.</summary>
    /// <param name="deck">the wild swimmer alone unless others are named</param>
    protected static void Begin(
        string start = "", string main = "60", string final = "", uint barricade = 1000, int seed = 7,
        params IReadOnlyList<CreatureType> deck)
    {
        GameController.Settings.SetCampaign(MakeMission(start, main, final, barricade));
        GameController.Settings.Deck = deck.Count > 0 ? deck : [CreatureType.h_naked];
        BeginAsSet(seed);
    }

    /// <summary>A mission without waves that has these further columns, written as JSON.</summary>
    protected static void BeginWith(string columns, int set = 1, string start = "")
    {
        GameController.Settings.SetCampaign(ReadMission(
            $$""" "set": {{set}}, "zombieBaseHp": 1000, "startWave": "{{start}}", "mainWave": "60", {{columns}} """));
        GameController.Settings.Deck = [CreatureType.h_naked];
        BeginAsSet();
    }

    /// <summary>The battle that the settings name.</summary>
    protected static void BeginAsSet(int seed = 7)
    {
        GameController.Seed = seed;
        new SceneObject("battle").Add<GameController>();
        Steps(1);
    }

    protected static MissionInfo MakeMission(string start = "", string main = "60", string final = "", uint barricade = 1000, int id = 1) =>
        ReadMission($""" "set": 1, "zombieBaseHp": {barricade}, "startWave": "{start}", "mainWave": "{main}", "finalWave": "{final}" """, id);

    static MissionInfo ReadMission(string columns, int id = 1)
    {
        string row = $$"""{ "mission_1": { {{columns}} } }""";
        var table = ConfigValues.Read(Encoding.UTF8.GetBytes(row), new ConfigReport());
        return MissionInfo.Read(id, CommonReader.GetValues(table, "mission_1", warn: true)!);
    }

    protected static void Steps(int count) => Frames(count);

    protected static void Seconds(float seconds) => Frames((int)MathF.Round(seconds * 20), steps: 3);

    /// <summary>Plays until something is so, and fails if it isn't in time.</summary>
    protected static void Until(Func<bool> isSo, float seconds = 30)
    {
        for (int i = 0; i < seconds / Clock.Step && !isSo(); i++)
            Steps(1);
        Assert.True(isSo(), $"Still not so after {seconds} s.");
    }

    /// <summary>Puts a unit on the road, on the side where its kind belongs.</summary>
    protected static CommonUnitBehaviour Put(CreatureType type, float x, float z = GameController.RoadMiddleZ, int level = 0)
    {
        var team = Battle.GetTeam(Spawner.GetSpawnTeamForUnit(type, UnitTeam.None));
        return team.Spawner.SpawnUnit(new Spawner.Options(type, x, z, level))!;
    }
}
