namespace Skelmoor;

/// <summary>Ordinary zombies with a trick of their own.</summary>
public static partial class UnitBehaviours
{
    static readonly Dictionary<CreatureType, Func<CommonBehaviour>> zombies = new()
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
    };
}
