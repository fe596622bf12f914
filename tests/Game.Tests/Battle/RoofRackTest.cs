namespace Skelmoor.Tests;

/// <summary>A battle into which things are dropped.</summary>
public abstract class RoofRackTest : BattleTest
{
    protected static SceneObject Drop(CreatureType item, float x) =>
        Battle.LeftTeam.Spawner.SpawnAction(item, new Vector3(x, 0, 46), options: new Spawner.Options(item, x, 46, level: 1))!;

    /// <summary>A unit that stays where it is put.</summary>
    protected static CommonUnitBehaviour PutStill(CreatureType type, float x, int level = 0)
    {
        var unit = Put(type, x, level: level);
        unit.Creature.Speed.AddCustomSpeedMultiplier(0);
        return unit;
    }
}
