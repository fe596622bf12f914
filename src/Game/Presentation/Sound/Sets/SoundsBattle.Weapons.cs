namespace Skelmoor;

/// <summary>Shots, blows and fire.</summary>
public sealed partial class SoundsBattle
{
    readonly SoundClip[] soundsWeaponPistol = LoadClips();
    readonly SoundClip[] soundsWeaponShotgun = LoadClips();
    readonly SoundClip[] soundsWeaponUzi = LoadClips();
    readonly SoundClip[] soundsSmoker = LoadClips();
    readonly SoundClip[] soundsWeaponRifle = LoadClips();
    readonly SoundClip[] soundsWeaponSpas = LoadClips();
    readonly SoundClip[] soundsWeaponMp5 = LoadClips();
    readonly SoundClip[] soundsWeaponAK47 = LoadClips();
    readonly SoundClip[] soundsWeaponTaser = LoadClips();
    readonly SoundClip[] soundsWeaponSilencer = LoadClips();
    readonly SoundClip[] soundsWeaponNailgun = LoadClips();
    readonly SoundClip soundWeaponTurret = LoadClip();
    readonly SoundClip soundWeaponGrenadeLauncher = LoadClip();
    readonly SoundClip soundMinigun = LoadClip();
    readonly SoundClip soundFlamethrower = LoadClip();
    readonly SoundClip soundSawStart = LoadClip();
    readonly SoundClip soundSawLoop = LoadClip();
    readonly SoundClip soundSawRelease = LoadClip();
    readonly SoundClip soundMolotov = LoadClip();
    readonly SoundClip soundTurretDetect = LoadClip();
    readonly SoundClip[] soundsMeleeAttackZombie = LoadClips();
    readonly SoundClip soundMeleeCritAttack = LoadClip();
    readonly SoundClip soundMeleeCritJailer = LoadClip();
    readonly SoundClip[] soundsRangeHit = LoadClips();
    readonly SoundClip[] soundsBarrelHit = LoadClips();
    readonly SoundClip soundPoisonDamage = LoadClip();
    readonly SoundClip[] soundsFireDamage = LoadClips();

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
        var owner = new SceneObject("shots", turret);
        var shots = CreateList(
            owner, [soundWeaponTurret], AddBattleSource, sources: 2, SoundList.OverflowBehaviour.UseWithMaxTime, pitchRange: 0.04f);
        shots.Init(Manager.PlaySound);
        return shots;
    }

    public void BarrelHit() => PlayRandom(soundsBarrelHit, sourceBarrel);

    public void PoisonDamage(AudioSource source) => Play(soundPoisonDamage, source);
}
