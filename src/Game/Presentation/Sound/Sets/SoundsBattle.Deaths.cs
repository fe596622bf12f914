/*
 * Loads the clips of deaths and explosions and plays them, either as a single clip through Play or
 * as one of several takes through PlayRandom. Deaths go to sources that the whole set shares:
 * common and car bumper zombies, dogs, spheres, insects and eggs on one, big zombies on another.
 * The explosions of barrels, nitrogen and grenades also use shared sources, while the remaining
 * ones sound on a source that the caller passes. The takes of human deaths are only stored here,
 * for PlayHumanDeath to choose by gender.
 */
namespace Skelmoor;

/// <summary>Deaths and explosions.</summary>
public sealed partial class SoundsBattle
{
    /// <summary>
    /// The loaders get no argument and go by the name of the field, so renaming a field asks for
    /// another clip.
    /// </summary>
    readonly SoundClip[] soundsCommonZombieDeath = LoadTakesByFieldName();
    readonly SoundClip[] soundsBigZombieDeath = LoadTakesByFieldName();
    readonly SoundClip[] soundsCarBumperZombieDeath = LoadTakesByFieldName();
    readonly SoundClip[] soundsCommonHumanManDeath = LoadTakesByFieldName();
    readonly SoundClip[] soundsCommonHumanWomenDeath = LoadTakesByFieldName();
    readonly SoundClip soundZombieDogDeath = LoadByFieldName();
    readonly SoundClip soundSphereDeath = LoadByFieldName();
    readonly SoundClip soundInsectDeath = LoadByFieldName();
    readonly SoundClip soundEggDeath = LoadByFieldName();
    readonly SoundClip soundUnitSmalllExplosion = LoadByFieldName();
    readonly SoundClip soundFreezeBlast = LoadByFieldName();
    readonly SoundClip soundBarrelExplosion = LoadByFieldName();
    readonly SoundClip soundObjectExplosion = LoadByFieldName();
    readonly SoundClip soundBaseExplosion = LoadByFieldName();
    readonly SoundClip soundGrenadeBlast = LoadByFieldName();
    readonly SoundClip soundTelecineticBlast = LoadByFieldName();

    public void CommonZombieDeath() => PlayRandom(soundsCommonZombieDeath, sourceZombieDeath);

    /// <summary>
    /// The separate source keeps a stream of common deaths from taking over that of a big zombie.
    /// </summary>
    public void BigZombieDeath() => PlayRandom(soundsBigZombieDeath, sourceBigZombieDeath);

    public void CarBumperZombieDeath() => PlayRandom(soundsCarBumperZombieDeath, sourceZombieDeath);

    public void DogZombieDeath() => Play(soundZombieDogDeath, sourceZombieDeath);

    public void PlaySphereDeath() => Play(soundSphereDeath, sourceZombieDeath);

    public void PlayInsectDeath() => Play(soundInsectDeath, sourceZombieDeath);

    public void PlayEggDeath() => Play(soundEggDeath, sourceZombieDeath);

    public void SmallExplosion(AudioSource source) => Play(soundUnitSmalllExplosion, source);

    /// <summary>
    /// Shares its source with barrel hits, burning barrels and BarrelExplosion.
    /// </summary>
    public void NitrogenExplosion() => Play(soundFreezeBlast, sourceBarrel);

    public void BarrelExplosion() => Play(soundBarrelExplosion, sourceBarrel);

    /// <summary>Plays the explosion of a turret or a generator.</summary>
    public void ObjectExplosion(AudioSource source) => Play(soundObjectExplosion, source);

    public void PlayBaseExplosion(AudioSource source) => Play(soundBaseExplosion, source);

    public void PlayGrenadeBlast() => Play(soundGrenadeBlast, sourceBattleEffects);

    public void PlayTelecineticBlast(AudioSource source) => Play(soundTelecineticBlast, source);
}
