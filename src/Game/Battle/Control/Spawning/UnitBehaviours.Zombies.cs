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
        [CreatureType.z_freehugs] = static () => new TutorialZombieBehaviour(),
        [CreatureType.z_witch] = static () => new WitchBehaviour(),
        [CreatureType.z_kamikaze] = static () => new KamikazeBehaviour(),
        [CreatureType.z_smoker] = static () => new SmokerBehaviour(),
        [CreatureType.z_builderRun] = static () => new BuilderRunBehaviour(),
        [CreatureType.z_crank] = static () => new CrankBehaviour(),
        [CreatureType.z_psy] = static () => new PsyBehaviour(),
        [CreatureType.z_shielder] = static () => new ShielderBehaviour(),
        [CreatureType.z_preAlien] = static () => new PreAlienBehaviour(),
        [CreatureType.z_alienCop] = static () => new AlienCopBehaviour(),
        [CreatureType.z_preEgg] = static () => new PreEggBehaviour(),
        [CreatureType.z_egg] = static () => new EggBehaviour(),
        [CreatureType.z_insect] = static () => new InsectBehaviour(),
        [CreatureType.z_megavolt] = static () => new MegavoltBehaviour(),
        [CreatureType.z_demon] = static () => new DemonBehaviour(),
    };
}
