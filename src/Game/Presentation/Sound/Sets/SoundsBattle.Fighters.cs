/*
 * Chooses battle sounds by who acts or suffers: the dealer's type, the gender, the burning target
 * or the weapon. People and zombies hit on different sources, so that one side doesn't take over
 * the sounds of the other. The public methods change no field of the set: they pick a clip and a
 * source and hand them to Play, PlayRandom or a SoundList. A case without a sound ends silently.
 */
namespace Skelmoor;

/// <summary>Sounds that depend on the unit that strikes, shoots or dies.</summary>
public sealed partial class SoundsBattle
{
    public void MeleeHit(bool isCritical, ICommonBehaviour? dealer)
    {
        // A missing dealer counts as a zombie, since null isn't Human. For people, null lets the
        // list take its next shuffled clip, while a critical clip is played without using up one
        // of the round.
        if (dealer?.Type == UnitType.Human)
            soundsMeleeAttacksHumans.PlaySound(isCritical ? soundMeleeCritAttack : null);
        else if (isCritical)
            Play(soundMeleeCritAttack, sourceZombieAttack);
        else
            PlayRandom(soundsMeleeAttackZombie, sourceZombieAttack);
    }

    /// <summary>Plays a critical blow, for people with a special sound for it.</summary>
    public void SpecialMeleeHit(ICommonBehaviour dealer, AudioSource source)
    {
        if (dealer.Type != UnitType.Human)
            return;

        // Nothing here tests whether the blow was critical; the caller decides that. Without a
        // creature, crit is null and no branch matches.
        var crit = dealer.Creature?.Template.Traits.CriticalSound;
        if (crit == CreatureTraits.CritSound.Jailer)
            Play(soundMeleeCritJailer, source);
        else if (crit == CreatureTraits.CritSound.Librarian)
            Play(soundMeleeCritLibrarian, source);
    }

    public void RangeHit(ICommonBehaviour? dealer)
    {
        var source = dealer?.Type == UnitType.Human ? sourceHumanAttack : sourceZombieAttack;
        PlayRandom(soundsRangeHit, source);
    }

    public void PlayHumanDeath(CreatureTemplate.CreatureGender gender)
    {
        bool isWoman = gender == CreatureTemplate.CreatureGender.Female;
        PlayRandom(isWoman ? soundsCommonHumanWomenDeath : soundsCommonHumanManDeath, sourceHumanDeath);
    }

    /// <summary>Plays the sound of a burning unit or barrel. A unit whose source is already playing stays silent.</summary>
    public void PlayFireDamage(ICommonBehaviour burningTarget)
    {
        // Only units ask for the check of a playing source; each call for a barrel requests a new
        // take.
        if (burningTarget is CommonUnitBehaviour unit && unit.BattleUnit.Exists())
            PlayRandom(soundsFireDamage, unit.BattleUnit.AudioSource, checkAlreadyPlaying: true);
        else if (burningTarget is BarrelBehaviour)
            PlayRandom(soundsFireDamage, sourceBarrel);
    }

    /// <param name="soundList">the turret's own list, because it shoots too fast for one source</param>
    public void WeaponShoot(AudioSource source, Weapon.WeaponType type, SoundList? soundList = null)
    {
        // Turrets are handled first, because GetShotSounds gives null for them. Without a list
        // they are silent.
        if (type == Weapon.WeaponType.Turret)
            soundList?.PlaySound(soundWeaponTurret);
        else if (GetShotSounds(type) is { } shotSounds)
            PlayRandom(shotSounds, source);
    }

    /// <summary>
    /// Null means silence in WeaponShoot, so a new weapon type needs an arm here or a method of its
    /// own.
    /// </summary>
    SoundClip[]? GetShotSounds(Weapon.WeaponType type) => type switch
    {
        Weapon.WeaponType.Pistol => soundsWeaponPistol,
        Weapon.WeaponType.Shotgun => soundsWeaponShotgun,
        Weapon.WeaponType.Uzi => soundsWeaponUzi,
        Weapon.WeaponType.Smoker => soundsSmoker,
        Weapon.WeaponType.Rifle => soundsWeaponRifle,
        Weapon.WeaponType.Spas => soundsWeaponSpas,
        Weapon.WeaponType.Mp5 => soundsWeaponMp5,
        Weapon.WeaponType.AK47 => soundsWeaponAK47,
        Weapon.WeaponType.Taser => soundsWeaponTaser,
        Weapon.WeaponType.Silencer => soundsWeaponSilencer,
        Weapon.WeaponType.Nailgun => soundsWeaponNailgun,
        _ => null,
    };
}
