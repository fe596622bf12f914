/*
 * Loads the clips of weapons, blows and damage, and plays those that need no choice by dealer or
 * weapon type. The arrays of shots are picked by GetShotSounds, the saw's clips by PlaySaw and the
 * blows by MeleeHit and SpecialMeleeHit. A turret first gets its own list from
 * CreateTurretSoundList, which then goes to WeaponShoot with each shot.
 */
namespace Skelmoor;

/// <summary>Shots, blows and fire.</summary>
public sealed partial class SoundsBattle
{
    readonly SoundClip[] soundsWeaponPistol = LoadTakesByFieldName();
    readonly SoundClip[] soundsWeaponShotgun = LoadTakesByFieldName();
    readonly SoundClip[] soundsWeaponUzi = LoadTakesByFieldName();
    readonly SoundClip[] soundsSmoker = LoadTakesByFieldName();
    readonly SoundClip[] soundsWeaponRifle = LoadTakesByFieldName();
    readonly SoundClip[] soundsWeaponSpas = LoadTakesByFieldName();
    readonly SoundClip[] soundsWeaponMp5 = LoadTakesByFieldName();
    readonly SoundClip[] soundsWeaponAK47 = LoadTakesByFieldName();
    readonly SoundClip[] soundsWeaponTaser = LoadTakesByFieldName();
    readonly SoundClip[] soundsWeaponSilencer = LoadTakesByFieldName();
    readonly SoundClip[] soundsWeaponNailgun = LoadTakesByFieldName();
    readonly SoundClip soundWeaponTurret = LoadByFieldName();
    readonly SoundClip soundWeaponGrenadeLauncher = LoadByFieldName();
    readonly SoundClip soundMinigun = LoadByFieldName();
    readonly SoundClip soundFlamethrower = LoadByFieldName();
    readonly SoundClip soundSawStart = LoadByFieldName();
    readonly SoundClip soundSawLoop = LoadByFieldName();
    readonly SoundClip soundSawRelease = LoadByFieldName();
    readonly SoundClip soundMolotov = LoadByFieldName();
    readonly SoundClip soundTurretDetect = LoadByFieldName();
    readonly SoundClip[] soundsMeleeAttackZombie = LoadTakesByFieldName();
    /// <summary>
    /// Used for critical blows of both people and zombies, but on different sources.
    /// </summary>
    readonly SoundClip soundMeleeCritAttack = LoadByFieldName();
    readonly SoundClip soundMeleeCritJailer = LoadByFieldName();
    readonly SoundClip[] soundsRangeHit = LoadTakesByFieldName();
    readonly SoundClip[] soundsBarrelHit = LoadTakesByFieldName();
    readonly SoundClip soundPoisonDamage = LoadByFieldName();
    readonly SoundClip[] soundsFireDamage = LoadTakesByFieldName();

    public void PlayGrenadeLauncherSound(AudioSource source) => Play(soundWeaponGrenadeLauncher, source);

    /// <summary>Plays a burst of the minigun, unless it is already playing.</summary>
    public void PlayMinigun(AudioSource source) => Play(soundMinigun, source, checkAlreadyPlaying: true);

    /// <summary>Plays the flamethrower. The caller must stop the source, because the sound is longer than any burst.</summary>
    public void PlayFlamethrower(AudioSource source) => Play(soundFlamethrower, source);

    public void PlayMolotov(AudioSource source) => Play(soundMolotov, source);

    public void PlayTurretDetect(AudioSource source) => Play(soundTurretDetect, source);

    /// <summary>
    /// Creates a turret's list for <see cref="WeaponShoot"/>, with two sources, so that each shot can ring out during the next.
    /// </summary>
    public SoundList CreateTurretSoundList(SceneObject turret)
    {
        // SoundList.Init gathers the audio sources of its object and the children, so the list
        // gets an object of its own; otherwise the turret's other sources would take turns with
        // it. The name hides the set's owner, so these sources belong to the turret.
        var owner = new SceneObject("shots", turret);
        // If a third shot comes while both sources are busy, it takes the one with the greater
        // time: with 0.4 and 0.1 seconds played, the first.
        var shots = CreateList(
            owner, [soundWeaponTurret], AddBattleSource, sources: 2, SoundList.OverflowBehaviour.UseWithMaxTime, pitchRange: 0.04f);
        // Init comes last, because it throws without clips or sources. Until then PlaySound finds
        // no source and plays nothing.
        shots.Init(Manager.PlaySound);
        return shots;
    }

    public void BarrelHit() => PlayRandom(soundsBarrelHit, sourceBarrel);

    public void PoisonDamage(AudioSource source) => Play(soundPoisonDamage, source);
}
