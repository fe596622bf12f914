using static Skelmoor.CreatureType;

namespace Skelmoor;

/// <summary>An item or unit that a <see cref="Spawner"/> drops on the road, instead of letting it walk there.</summary>
public interface ISpawnable
{
    /// <summary>Starts the item. Called once, when it is in its place.</summary>
    void InitSpawnable(Spawner.SpawnInfo spawnInfo);
}

/// <summary>Creates items on the road, and units that land there, by their type.</summary>
public static class BattleItems
{
    const string DropPrefix = "actiondrop_";

    static readonly Dictionary<CreatureType, Func<SceneObject, ISpawnable>> factories = new()
    {
        [item_barrel] = it => it.Add(BarrelDrop.Create<BarrelBehaviour>(item_barrel)),
        [item_red_barrel] = it => it.Add(BarrelDrop.Create<RedBarrelBehaviour>(item_red_barrel)),
        [item_nitrogen] = it => it.Add(BarrelDrop.Create<NitrogenBehaviour>(item_nitrogen)),
        [item_medkit] = it => it.Add<MedkitBehaviour>(),
        [item_molotov] = it => it.Add<MolotovSpawner>(),
        [item_generator] = it => it.Add<GeneratorBehaviour>(),
        [item_turret] = it => it.Add<TurretBehaviour>(),
        [h_specops] = it => it.Add<SpecOpsDrop>(),
    };

    /// <returns>null if this type can't be dropped</returns>
    public static SceneObject? Create(CreatureType type, Vector3 position, Spawner.SpawnInfo info)
    {
        if (!factories.TryGetValue(type, out var addTo))
        {
            Log.Warning("Not a type that can be dropped: " + type);
            return null;
        }

        // A machine is there from the start; the others are still on their way.
        string name = type is item_generator or item_turret ? type.ToString() : DropPrefix + type;
        var item = new SceneObject(name) { Position = position };
        addTo(item).InitSpawnable(info);

        return item;
    }
}
