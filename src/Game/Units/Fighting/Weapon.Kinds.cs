/*
 * Lists the kinds of guns and derives from a gun's kind whether its critical shots are special.
 */
namespace Skelmoor;

public sealed partial class Weapon
{
    public enum WeaponType
    {
        None, Pistol, Shotgun, Uzi, Smoker, Rifle, Spas, Flamethrower, Mp5, AK47, Turret, Taser, Silencer, Nailgun,
    }

    public enum WeaponSpecialType
    {
        None,

        /// <summary>A critical shot fires both barrels.</summary>
        DoubleShot,
    }

    /// <summary>
    /// An empty name gives None directly; other names go through the enum parser.
    /// </summary>
    public static WeaponType GetTypeFromString(string name) => name.Length == 0 ? WeaponType.None : EnumUtils.Parse<WeaponType>(name);

    public static WeaponSpecialType GetWeaponSpecial(WeaponType type) =>
        type == WeaponType.Shotgun ? WeaponSpecialType.DoubleShot : WeaponSpecialType.None;
}
