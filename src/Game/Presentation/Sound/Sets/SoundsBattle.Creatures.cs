namespace Skelmoor;

/// <summary>Sounds that only one kind of creature makes.</summary>
public sealed partial class SoundsBattle
{
    // Each clip is read from the file with its field's name.
    readonly SoundClip soundCephStart = LoadByFieldName();
    readonly SoundClip soundCephMelee = LoadByFieldName();
    readonly SoundClip soundCephUlt = LoadByFieldName();
    readonly SoundClip soundWitchCry = LoadByFieldName();
    readonly SoundClip soundBossKick = LoadByFieldName();

    /// <summary>The lightning. Its file is misspelt, too.</summary>
    readonly SoundClip soundLighting = LoadByFieldName();
    readonly SoundClip soundKamikazeCharge = LoadByFieldName();
    readonly SoundClip soundShielderSneeze = LoadByFieldName();
    readonly SoundClip soundDemonEating = LoadByFieldName();
    readonly SoundClip soundSphereAgression = LoadByFieldName();
    readonly SoundClip soundAlienCopHeal = LoadByFieldName();
    readonly SoundClip soundInsectJump = LoadByFieldName();
    readonly SoundClip soundInsectFall = LoadByFieldName();
    readonly SoundClip soundHatching = LoadByFieldName();
    readonly SoundClip soundPsyWindUp = LoadByFieldName();
    readonly SoundClip soundBarrowCharge = LoadByFieldName();
    readonly SoundClip soundMegavoltCharge = LoadByFieldName();
    readonly SoundClip soundDemonOmen = LoadByFieldName();
    readonly SoundClip soundDemonWave = LoadByFieldName();
    readonly SoundClip[] soundsRising = LoadTakesByFieldName();
    readonly SoundClip[] soundsSpade = LoadTakesByFieldName();
    readonly SoundClip[] soundsVomit = LoadTakesByFieldName();
    readonly SoundClip[] soundsHook = LoadTakesByFieldName();

    public void PlayRising() => PlayRandom(soundsRising, sourceRising);

    /// <summary>Plays the sound of a zombie charged with electricity.</summary>
    public void PlayMegavoltCharge(AudioSource source) => Play(soundMegavoltCharge, source);

    public void PlayDemonOmen(AudioSource source) => Play(soundDemonOmen, source);

    public void PlayDemonWave(AudioSource source) => Play(soundDemonWave, source);

    public void PlaySpade(AudioSource source) => PlayRandom(soundsSpade, source);

    public void PlayVomit(AudioSource source) => PlayRandom(soundsVomit, source);

    /// <summary>Plays the sound of a hook that has caught something and pulls its thrower along.</summary>
    public void PlayHook(AudioSource source) => PlayRandom(soundsHook, source);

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
