using System.Reflection;

namespace Skelmoor;

/// <summary>
/// Maps each creature to its behaviour class. Special creatures have a class that names them with <see cref="BehaviourOfAttribute"/>, here
/// or in a program that builds on the game; the others share three.
/// </summary>
public static class UnitBehaviours
{
    static readonly Dictionary<CreatureType, Type> classes = FindClasses();

    static Dictionary<CreatureType, Type> FindClasses()
    {
        var classesByCreature =
            from type in GameTypes.GetDerivedTypes<CommonBehaviour>()
            from creature in type.GetCustomAttribute<BehaviourOfAttribute>(inherit: false)?.Creatures ?? []
            select (creature, type);
        return classesByCreature.ToDictionary();
    }

    /// <summary>Returns the creature's special behaviour class; null if it has none.</summary>
    public static Type? GetClass(CreatureType creature) => classes.GetValueOrDefault(creature);

    public static CommonBehaviour Create(Spawner.Options options)
    {
        if (options.OverrideBehaviourType is { } create)
            return create();

        var type = options.RealType;
        if (classes.TryGetValue(type, out var specialClass))
            return GameTypes.Create<CommonBehaviour>(specialClass);
        if (UnitsManager.IsZombie(type))
            return new ZombieBehaviour();
        if (!UnitsManager.IsCollectableHumanPerson(type) && !UnitsManager.IsBandit(type))
            throw new InvalidOperationException("Failed to get behaviour type for: " + type);

        return UnitsManager.IsShooter(type) ? new HumanRangeBehaviour() : new HumanBehaviour();
    }
}
