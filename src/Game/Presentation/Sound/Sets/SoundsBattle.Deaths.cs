namespace Skelmoor;

/// <summary>Deaths and explosions.</summary>
public sealed partial class SoundsBattle
{
    readonly SoundClip[] soundsCommonZombieDeath = Clips();
    readonly SoundClip[] soundsBigZombieDeath = Clips();
    readonly SoundClip[] soundsCarBumperZombieDeath = Clips();
    readonly SoundClip[] soundsCommonHumanManDeath = Clips();
    readonly SoundClip[] soundsCommonHumanWomenDeath = Clips();
    readonly SoundClip soundZombieDogDeath = Clip();
    readonly SoundClip soundSphereDeath = Clip();
    readonly SoundClip soundInsectDeath = Clip();
    readonly SoundClip soundEggDeath = Clip();
    readonly SoundClip soundUnitSmalllExplosion = Clip();
    readonly SoundClip soundFreezeBlast = Clip();
    readonly SoundClip soundBarrelExplosion = Clip();
    readonly SoundClip soundObjectExplosion = Clip();
    readonly SoundClip soundBaseExplosion = Clip();
    readonly SoundClip soundGrenadeBlast = Clip();
    readonly SoundClip soundTelecineticBlast = Clip();

    public void CommonZombieDeath() => PlayAny(soundsCommonZombieDeath, sourceZombieDeath);

    public void BigZombieDeath() => PlayAny(soundsBigZombieDeath, sourceBigZombieDeath);

    public void CarBumperZombieDeath() => PlayAny(soundsCarBumperZombieDeath, sourceZombieDeath);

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
