namespace Skelmoor.Tests;

/// <summary>A battle in which the test drops items on the road.</summary>
public abstract class ItemDropTest : BattleTest
{
    /// <summary>Drops an item of level 1 on the middle of the road.</summary>
    protected static SceneObject Drop(CreatureType item, float x) =>
        Battle.LeftTeam.Spawner.SpawnAction(item, new Vector3(x, 0, GameController.RoadMiddleZ),
            options: new Spawner.Options(item, x, GameController.RoadMiddleZ, level: 1))!;
}
