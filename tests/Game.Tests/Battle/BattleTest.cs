using System.Text;

namespace Skelmoor.Tests;

/// <summary>
/// A battle without a window, with the game's own tables, a mission made by the test, and a fixed seed. X runs along the road, from the
/// player's bus (HumanBase, -187) to the enemy's barricade (ZombieBase, 238), and z is its depth, from 0 at the front to 92.
/// </summary>
public abstract class BattleTest : EngineTest
{
    protected static GameController Battle => GameController.Instance;

    protected BattleTest()
    {
        Assets.Load();
        FreshStart.LoadConfig();
    }

    /// <summary>
    /// Begins a battle with bus, barricade and these waves. A wave lists pauses in seconds and creatures: "5 2z_naked^3" brings two of
    /// level 3 after five seconds. The bus arrives within two seconds.
    /// </summary>
    /// <param name="start">the enemies on the road from the start</param>
    /// <param name="main">repeated until the final wave; by default only a pause</param>
    /// <param name="final">played once, after three minutes</param>
    /// <param name="barricade">its health</param>
    /// <param name="deck">the units and items that the player can hire; h_naked if none are named</param>
    protected static void Begin(
        string start = "", string main = "60", string final = "", uint barricade = 1000, int seed = 7,
        params IReadOnlyList<CreatureType> deck)
    {
        GameController.Settings.SetCampaign(CreateMission(start, main, final, barricade));
        GameController.Settings.Deck = deck.Count > 0 ? deck : [CreatureType.h_naked];
        BeginWithSettings(seed);
    }

    /// <summary>Begins a mission without a main wave, with these additional columns in JSON.</summary>
    protected static void BeginWith(string columns, int set = 1, string start = "")
    {
        GameController.Settings.SetCampaign(ReadMission(
            $$""" "set": {{set}}, "zombieBaseHp": 1000, "startWave": "{{start}}", "mainWave": "60", {{columns}} """));
        GameController.Settings.Deck = [CreatureType.h_naked];
        BeginWithSettings();
    }

    /// <summary>Begins the battle described by <see cref="GameController.Settings"/>.</summary>
    protected static void BeginWithSettings(int seed = 7)
    {
        GameController.Seed = seed;
        new SceneObject("battle").Add<GameController>();
        Steps(1);
    }

    protected static MissionInfo CreateMission(
        string start = "", string main = "60", string final = "", uint barricade = 1000, int id = 1) =>
        ReadMission(
            $""" "set": 1, "zombieBaseHp": {barricade}, "startWave": "{start}", "mainWave": "{main}", "finalWave": "{final}" """, id);

    static MissionInfo ReadMission(string columns, int id = 1)
    {
        string row = $$"""{ "mission_1": { {{columns}} } }""";
        var table = ConfigValues.Read(Encoding.UTF8.GetBytes(row), new ConfigReport());
        return MissionInfo.Read(id, CommonReader.GetValues(table, "mission_1", warn: true)!);
    }

    /// <summary>Plays this many fixed steps of 1/60 s.</summary>
    protected static void Steps(int count) => Frames(count);

    /// <summary>Plays this long, as on a slow machine: with three steps per frame.</summary>
    protected static void Seconds(float seconds) => Frames((int)MathF.Round(seconds * 20), steps: 3);

    /// <summary>Plays until a condition is true. Fails after this many seconds.</summary>
    protected static void Until(Func<bool> condition, float seconds = 30)
    {
        for (int i = 0; i < seconds / Clock.Step && !condition(); i++)
            Steps(1);

        Assert.True(condition(), $"The condition is still false after {seconds} s.");
    }

    /// <summary>Adds a unit at this place, in the team to which its type belongs.</summary>
    protected static CommonUnitBehaviour Put(CreatureType type, float x, float z = GameController.RoadMiddleZ, int level = 0)
    {
        var team = Battle.GetTeam(Spawner.GetSpawnTeamForUnit(type, UnitTeam.None));
        return team.Spawner.SpawnUnit(new Spawner.Options(type, x, z, level))!;
    }

    /// <summary>Adds a unit that never moves.</summary>
    protected static CommonUnitBehaviour PutStill(CreatureType type, float x, float z = GameController.RoadMiddleZ, int level = 0)
    {
        var unit = Put(type, x, z, level);
        unit.Creature.Speed.SetFreezeMult(0);
        return unit;
    }

    /// <summary>Adds a unit with its special power.</summary>
    protected static CommonUnitBehaviour PutWithPower(CreatureType type, float x = 0)
    {
        SpecialPowerManager.Instance.SetSpecialPowerOpen(type, true);
        return Put(type, x);
    }

    /// <summary>Kills a unit with one blow, whatever its health.</summary>
    protected static void Kill(ICommonBehaviour unit) =>
        AttackManager.DoAttack(dealer: null, unit, 1_000_000, DamageType.Melee, dmgDirX: 1);

    /// <summary>Destroys a base with one blow, whatever its shield. That decides the battle.</summary>
    protected static void DestroyBase(CommonBaseBehaviour it) =>
        AttackManager.DoAttackPastShield(it, it, it.HealthPoints.Total, DamageType.Melee, dmgDirX: 1);
}
