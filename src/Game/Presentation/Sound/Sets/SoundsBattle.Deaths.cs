namespace Skelmoor;

/// <summary>Deaths and explosions.</summary>
public sealed partial class SoundsBattle
{
    readonly SoundClip[] soundsCommonZombieDeath = LoadClips();
    readonly SoundClip[] soundsBigZombieDeath = LoadClips();
    readonly SoundClip[] soundsCarBumperZombieDeath = LoadClips();
    readonly SoundClip[] soundsCommonHumanManDeath = LoadClips();
    readonly SoundClip[] soundsCommonHumanWomenDeath = LoadClips();
    readonly SoundClip soundZombieDogDeath = LoadClip();
    readonly SoundClip soundSphereDeath = LoadClip();
    readonly SoundClip soundInsectDeath = LoadClip();
    readonly SoundClip soundEggDeath = LoadClip();
    readonly SoundClip soundUnitSmalllExplosion = LoadClip();
    readonly SoundClip soundFreezeBlast = LoadClip();
    readonly SoundClip soundBarrelExplosion = LoadClip();
    readonly SoundClip soundObjectExplosion = LoadClip();
    readonly SoundClip soundBaseExplosion = LoadClip();
    readonly SoundClip soundGrenadeBlast = LoadClip();
    readonly SoundClip soundTelecineticBlast = LoadClip();

    public void CommonZombieDeath() => PlayRandom(soundsCommonZombieDeath, sourceZombieDeath);

    public void BigZombieDeath() => PlayRandom(soundsBigZombieDeath, sourceBigZombieDeath);

    public void CarBumperZombieDeath() => PlayRandom(soundsCarBumperZombieDeath, sourceZombieDeath);

    public void DogZombieDeath() => Play(soundZombieDogDeath, sourceZombieDeath);

    public void PlaySphereDeath() => Play(soundSphereDeath, sourceZombieDeath);

    public void PlayInsectDeath() => Play(soundInsectDeath, sourceZombieDeath);

    public void PlayEggDeath() => Play(soundEggDeath, sourceZombieDeath);

    public void SmallExplosion(AudioSource source) => Play(soundUnitSmalllExplosion, source);

    public void NitrogenExplosion() => Play(soundFreezeBlast, sourceBarrel);

    public void BarrelExplosion() => Play(soundBarrelExplosion, sourceBarrel);

    /// <summary>Plays the explosion of a turret or a generator.</summary>
    public void ObjectExplosion(AudioSource source) => Play(soundObjectExplosion, source);

    public void PlayBaseExplosion(AudioSource source) => Play(soundBaseExplosion, source);

    public void PlayGrenadeBlast() => Play(soundGrenadeBlast, sourceBattleEffects);

    public void PlayTelecineticBlast(AudioSource source) => Play(soundTelecineticBlast, source);
}
