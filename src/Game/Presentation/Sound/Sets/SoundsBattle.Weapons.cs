namespace Skelmoor;

/// <summary>Shots, blows and fire.</summary>
public sealed partial class SoundsBattle
{
    readonly SoundClip[] soundsWeaponPistol = Clips();
    readonly SoundClip[] soundsWeaponShotgun = Clips();
    readonly SoundClip[] soundsWeaponUzi = Clips();
    readonly SoundClip[] soundsSmoker = Clips();
    readonly SoundClip[] soundsWeaponRifle = Clips();
    readonly SoundClip[] soundsWeaponSpas = Clips();
    readonly SoundClip[] soundsWeaponMp5 = Clips();
    readonly SoundClip[] soundsWeaponAK47 = Clips();
    readonly SoundClip[] soundsWeaponTaser = Clips();
    readonly SoundClip[] soundsWeaponSilencer = Clips();
    readonly SoundClip[] soundsWeaponNailgun = Clips();
    readonly SoundClip soundWeaponTurret = Clip();
    readonly SoundClip soundWeaponGrenadeLauncher = Clip();
    readonly SoundClip soundMinigun = Clip();
    readonly SoundClip soundFlamethrower = Clip();
    readonly SoundClip soundSawStart = Clip();
    readonly SoundClip soundSawLoop = Clip();
    readonly SoundClip soundSawRelease = Clip();
    readonly SoundClip soundMolotov = Clip();
    readonly SoundClip soundTurretDetect = Clip();
    readonly SoundClip[] soundsMeleeAttackZombie = Clips();
    readonly SoundClip soundMeleeCritAttack = Clip();
    readonly SoundClip soundMeleeCritJailer = Clip();
    readonly SoundClip[] soundsRangeHit = Clips();
    readonly SoundClip[] soundsBarrelHit = Clips();
    readonly SoundClip soundPoisonDamage = Clip();
    readonly SoundClip[] soundsFireDamage = Clips();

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
    public SoundList MakeTurretSoundList(SceneObject turret)
    {
        var own = new SceneObject("shots", turret);
        var shots = List(own, [soundWeaponTurret], BattleSource, 2, SoundList.OverflowBehaviour.UseWithMaxTime, pitchRange: 0.04f);
        shots.Init(Manager.PlaySound);
        return shots;
    }

    public void BarrelHit() => PlayAny(soundsBarrelHit, sourceBarrel);

    public void PoisonDamage(AudioSource source) => Play(soundPoisonDamage, source);
}
