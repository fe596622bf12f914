namespace Skelmoor;

/// <summary>Shots, blows and fire.</summary>
public sealed partial class SoundsBattle
{
    readonly SoundClip soundWeaponPistol = Clip();
    readonly SoundClip soundWeaponShotgun = Clip();
    readonly SoundClip soundWeaponUzi = Clip();
    readonly SoundClip soundSmoker = Clip();
    readonly SoundClip soundWeaponRifle = Clip();
    readonly SoundClip soundWeaponSpas = Clip();
    readonly SoundClip soundWeaponMp5 = Clip();
    readonly SoundClip soundWeaponAK47 = Clip();
    readonly SoundClip soundWeaponTaser = Clip();
    readonly SoundClip soundWeaponSilencer = Clip();
    readonly SoundClip soundWeaponNailgun = Clip();
    readonly SoundClip soundWeaponTurret = Clip();
    readonly SoundClip soundWeaponGrenadeLauncher = Clip();
    readonly SoundClip soundMinigun = Clip();
    readonly SoundClip soundFlamethrower = Clip();
    readonly SoundClip soundSawStart = Clip();
    readonly SoundClip soundSawLoop = Clip();
    readonly SoundClip soundSawRelease = Clip();
    readonly SoundClip soundMolotov = Clip();
    readonly SoundClip soundTurretDetect = Clip();
    readonly SoundClip soundMeleeAttackZombie = Clip();
    readonly SoundClip soundMeleeCritAttack = Clip();
    readonly SoundClip soundMeleeCritJailer = Clip();
    readonly SoundClip soundRangeHit = Clip();
    readonly SoundClip soundBarrelHit = Clip();
    readonly SoundClip soundPoisonDamage = Clip();
    readonly SoundClip soundFireDamage = Clip();

    public void PlayGrenadeLauncherSound(AudioSource source) => Play(soundWeaponGrenadeLauncher, source);

    /// <summary>Asked for with every shot; one burst plays to its end.</summary>
    public void PlayMinigun(AudioSource source) => Play(soundMinigun, source, checkAlreadyPlaying: true);

    /// <summary>It lasts longer than a tank; whoever starts it stops it.</summary>
    public void PlayFlamethrower(AudioSource source) => Play(soundFlamethrower, source);

    public void PlayMolotov(AudioSource source) => Play(soundMolotov, source);

    public void PlayTurretDetect(AudioSource source) => Play(soundTurretDetect, source);

    /// <summary>For <see cref="WeaponShoot"/>: each turret has its own, so that one shot rings out under the next.</summary>
    public SoundList MakeTurretSoundList(SceneObject turret)
    {
        var own = new SceneObject("shots", turret);
        var shots = List(own, [soundWeaponTurret], BattleSource, 2, SoundList.OverflowBehaviour.UseWithMaxTime, pitchRange: 0.04f);
        shots.Init(Manager.PlaySound);
        return shots;
    }

    public void BarrelHit() => Play(soundBarrelHit, sourceBarrel);

    public void PoisonDamage(AudioSource source) => Play(soundPoisonDamage, source);
}
