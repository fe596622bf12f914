/*
 * Turns a type into a scene object: two types are handed to other spawners and return early, while
 * the rest get a new object, to which the switch adds a behaviour initialized with the spawn info.
 */
namespace Skelmoor;

/// <summary>Makes the things that lie, stand or fly on the road, and whoever lands on it, by their type.</summary>
public static class BattleItems
{
    /// <returns>none if there is no such thing</returns>
    public static SceneObject? Make(CreatureType type, Vector3 position, Spawner.SpawnInfo info)
    {
        if (type == CreatureType.item_molotov)
            return GameController.Instance.AoeTemplates.Spawn(Aoe.Template.MolotovExplosion, position, info).Object;
        // Only X and Z are passed on, so the height is dropped. The result is also null when no
        // unit is spawned.
        if (type == CreatureType.h_specops)
            return info.Spawner!.SpawnUnit(new Spawner.Options(type, position.X, position.Z, Spawner.Options.UnsetLevel))?.Object;
        var thing = new SceneObject("actiondrop_" + type) { Position = position };
        switch (type)
        {
            case CreatureType.item_generator or CreatureType.item_turret:
                // The layer follows the spawner's team, so info needs a spawner here.
                thing.Layer = Spawner.LayerOf(info.Spawner!.Team);
                MachineBehaviour machine = type == CreatureType.item_turret ? new TurretBehaviour() : new GeneratorBehaviour();
                thing.Add(machine).Init(info);
                return thing;
            case CreatureType.item_medkit:
                thing.Add<MedkitBehaviour>().InitSpawnable(info);
                return thing;
            case CreatureType.item_barrel or CreatureType.item_red_barrel or CreatureType.item_nitrogen:
                thing.Add<BarrelDrop>().InitSpawnable(info, type);
                return thing;
            default:
                Log.Warning("Nobody knows how to drop " + type);
                // The object was made before its type was checked, and would otherwise stay behind
                // empty.
                thing.Destroy();
                return null;
        }
    }
}
