namespace Skelmoor;

/// <summary>Sounds that only one kind of creature makes.</summary>
public sealed partial class SoundsBattle
{
    readonly SoundClip soundCephStart = Clip();
    readonly SoundClip soundCephMelee = Clip();
    readonly SoundClip soundCephUlt = Clip();
    readonly SoundClip soundWitchCry = Clip();
    readonly SoundClip soundBossKick = Clip();
    readonly SoundClip soundLighting = Clip();
    readonly SoundClip soundKamikazeCharge = Clip();
    readonly SoundClip soundShielderSneeze = Clip();
    readonly SoundClip soundDemonEating = Clip();
    readonly SoundClip soundSphereAgression = Clip();
    readonly SoundClip soundAlienCopHeal = Clip();
    readonly SoundClip soundInsectJump = Clip();
    readonly SoundClip soundInsectFall = Clip();
    readonly SoundClip soundHatching = Clip();
    readonly SoundClip soundPsyWindUp = Clip();
    readonly SoundClip soundBarrowCharge = Clip();
    readonly SoundClip soundMegavoltCharge = Clip();
    readonly SoundClip soundDemonOmen = Clip();
    readonly SoundClip soundDemonWave = Clip();
    readonly SoundClip[] soundsRising = Clips();
    readonly SoundClip[] soundsSpade = Clips();
    readonly SoundClip[] soundsVomit = Clips();
    readonly SoundClip[] soundsHook = Clips();

    public void PlayRising() => PlayAny(soundsRising, sourceRising);

    /// <summary>Plays the sound of a zombie charged with electricity.</summary>
    public void PlayMegavoltCharge(AudioSource source) => Play(soundMegavoltCharge, source);

    public void PlayDemonOmen(AudioSource source) => Play(soundDemonOmen, source);

    public void PlayDemonWave(AudioSource source) => Play(soundDemonWave, source);

    public void PlaySpade(AudioSource source) => PlayAny(soundsSpade, source);

    public void PlayVomit(AudioSource source) => PlayAny(soundsVomit, source);

    /// <summary>Plays the sound of a hook that has caught something and pulls its thrower along.</summary>
    public void PlayHook(AudioSource source) => PlayAny(soundsHook, source);

    public void CephStart(AudioSource source) => Play(soundCephStart, source);

    public void CephMelee(AudioSource source) => Play(soundCephMelee, source);

    public void CephUlt(AudioSource source) => Play(soundCephUlt, source);

    public void WitchCry(AudioSource source) => Play(soundWitchCry, source);

    public void PlayBossKick(AudioSource source) => Play(soundBossKick, source);

    public void PlayLightning(AudioSource source) => Play(soundLighting, source);

    public void PlayKamikazeCharge(AudioSource source) => Play(soundKamikazeCharge, source);

    public void PlayShielderSneeze(AudioSource source) => Play(soundShielderSneeze, source);

    public void PlayDemonEating(AudioSource source) => Play(soundDemonEating, source);

    public void PlaySphereAgression(AudioSource source) => Play(soundSphereAgression, source);

    public void PlayAlienCopHeal(AudioSource source) => Play(soundAlienCopHeal, source);

    public void PlayInsectJump(AudioSource source) => Play(soundInsectJump, source);

    public void PlayInsectFall(AudioSource source) => Play(soundInsectFall, source);

    public void PlayHatching(AudioSource source) => Play(soundHatching, source);

    public void PlayPsyWindUp(AudioSource source) => Play(soundPsyWindUp, source);

    public void PlayBarrowCharge(AudioSource source) => Play(soundBarrowCharge, source);
}
