namespace Skelmoor;

/// <summary>Makes the things that lie, stand or fly on the road, by their type.</summary>
public static class BattleItems
{
    /// <returns>none if there is no such thing</returns>
    public static SceneObject? Make(CreatureType type, Vector3 position, Spawner.SpawnInfo info)
    {
        var thing = new SceneObject("actiondrop_" + type) { Position = position };
        switch (type)
        {
            case CreatureType.item_barrel:
                thing.Add<BarrelDrop>().InitSpawnable(info, type);
                return thing;
            default:
                Log.Warning("Nobody knows how to drop " + type);
                thing.Destroy();
                return null;
        }
    }
}
