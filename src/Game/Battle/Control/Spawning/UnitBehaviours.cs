namespace Skelmoor;

/// <summary>How each kind of creature fights: those with tricks have a class of their own, the others share three.</summary>
public static partial class UnitBehaviours
{
    public static CommonBehaviour Make(Spawner.Options options)
    {
        if (options.OverrideBehaviourType is { } wanted)
            return wanted();
        var type = options.RealType;
        if (people.TryGetValue(type, out var make) || zombies.TryGetValue(type, out make) || bosses.TryGetValue(type, out make))
            return make();
        if (UnitsManager.IsZombie(type))
            return new ZombieBehaviour();
        if (!UnitsManager.IsCollectableHumanPerson(type) && !UnitsManager.IsBandit(type))
            throw new InvalidOperationException("Failed to get behaviour type for: " + type);
        return UnitsManager.Instance.GetCreature(type)!.IsRanged ? new HumanRangeBehaviour() : new HumanBehaviour();
    }
}
