namespace Skelmoor;

/// <summary>Makes the things that lie, stand or fly on the road, by their type.</summary>
public static class BattleItems
{
    /// <returns>none if there is no such thing</returns>
    public static SceneObject? Make(CreatureType type, Vector3 position, Spawner.SpawnInfo info) => null;
}
