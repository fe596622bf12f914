namespace Skelmoor;

/// <summary>How each kind of creature fights: those with tricks have a class of their own, the others share three.</summary>
public static class UnitBehaviours
{
    /// <summary>One line for each who isn't like the others.</summary>
    static readonly Dictionary<CreatureType, Func<CommonBehaviour>> special = new()
    {
        [CreatureType.z_naked] = static () => new PukeBehaviour(),
        [CreatureType.z_puke] = static () => new PukeBehaviour(),
        [CreatureType.z_cop] = static () => new CopBehaviour(),
        [CreatureType.z_boomer] = static () => new BoomerBehaviour(),
        [CreatureType.z_dog] = static () => new DogBehaviour(),
        [CreatureType.z_yellowFat] = static () => new YellowFatBehaviour(),
        [CreatureType.z_putrid] = static () => new PutridBehaviour(),
        [CreatureType.z_undead] = static () => new UndeadBehaviour(),
        [CreatureType.z_soldier] = static () => new UndeadBehaviour(),
        [CreatureType.z_prisoner] = static () => new PrisonerBehaviour(),
        [CreatureType.z_chopper] = static () => new ChopperBehaviour(),
        [CreatureType.b_crazy] = static () => new ZombieBehaviour(),
    };

    public static CommonBehaviour Make(Spawner.Options options)
    {
        if (options.OverrideBehaviourType is { } wanted)
            return wanted();
        var type = options.RealType;
        if (special.TryGetValue(type, out var make))
            return make();
        if (UnitsManager.IsZombie(type))
            return new ZombieBehaviour();
        if (!UnitsManager.IsCollectableHumanPerson(type) && !UnitsManager.IsBandit(type))
            throw new InvalidOperationException("Failed to get behaviour type for: " + type);
        return UnitsManager.Instance.GetCreature(type)!.IsRanged ? new HumanRangeBehaviour() : new HumanBehaviour();
    }
}
