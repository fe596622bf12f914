namespace Skelmoor;

public sealed partial class SpecialPowerManager
{
    /// <summary>The families of powers, by what they do.</summary>
    public enum SpecialPowerManagerType { None, Spawn, ModifyStat, BoostDamage, Trait }

    /// <summary>The names of all powers. What one does stands in its row.</summary>
    public enum SpecialPowerType
    {
        None = -1,
        DeathrattleMolotov, DeathrattleBarrel, DeathrattleMedkit, DeathrattleDoubleMedkit, DeathrattleGrenade, DeathrattleRandom,
        BulletArmorPenetration, BulletFire, DoubleBulletClip, AddMoveSpeed, AddShield, AddWeaponPush,
        BoostMeleeOnKill, BoostRangeOnHit, BoostRangeOnHitRow, SetRangeCrit, AddDamageToBase, BoostDamageToBase,

        /// <summary>The unit's own class does it. Here it only has a text.</summary>
        Hardcoded,
        BoostCriticalDamageX3, EliteTeamBoost, Berserker, DoubleShot,
        Length,
    }

    /// <summary>When a power acts.</summary>
    public enum SpecialPowerEventType { None, OnSpawn, OnKill, OnHit, OnCalculatingDamage, OnHitRow, OnDeath }

    /// <param name="OptionType">the event on which it acts</param>
    /// <param name="PowerData">null for a power that only has a text</param>
    public sealed record SpecialPowerData(
        SpecialPowerType PowerType, SpecialPowerManagerType ManagerType, SpecialPowerEventType OptionType, PowerArguments? PowerData)
    {
        /// <returns>why the power would never do anything for such a unit; null if it may</returns>
        public string? FindWhyUselessFor(CreatureTemplate bearer) =>
            OptionType == SpecialPowerEventType.OnHitRow && !bearer.IsRanged ? "it counts bullets" : PowerData?.FindWhyUselessFor(bearer);
    }
}
