namespace Skelmoor;

public sealed partial class SpecialPowerManager
{
    /// <summary>The families of powers, each with its own arguments.</summary>
    public enum SpecialPowerManagerType { None, Spawn, ModifyStat, BoostDamage, Trait }

    /// <summary>All powers. The configuration defines their effects.</summary>
    public enum SpecialPowerType
    {
        None = -1,
        DeathrattleMolotov, DeathrattleBarrel, DeathrattleMedkit, DeathrattleDoubleMedkit, DeathrattleGrenade, DeathrattleRandom,
        BulletArmorPenetration, BulletFire, DoubleBulletClip, AddMoveSpeed, AddShield, AddWeaponPush,
        BoostMeleeOnKill, BoostRangeOnHit, BoostRangeOnHitRow, SetRangeCrit, AddDamageToBase, BoostDamageToBase,

        /// <summary>Implemented by the unit's own class. The power only has a text.</summary>
        Hardcoded,
        BoostCriticalDamageX3, EliteTeamBoost, Berserker, DoubleShot,
        Length,
    }

    /// <summary>What triggers a power.</summary>
    public enum SpecialPowerEventType { None, OnSpawn, OnKill, OnHit, OnCalculatingDamage, OnHitRow, OnDeath }

    /// <param name="OptionType">the event that triggers the power</param>
    /// <param name="PowerData">null for a power that only has a text</param>
    public sealed record SpecialPowerData(
        SpecialPowerType PowerType, SpecialPowerManagerType ManagerType, SpecialPowerEventType OptionType, PowerArguments? PowerData)
    {
        /// <returns>why the power can't affect such a unit; null if it can</returns>
        public string? ExplainNoEffect(CreatureTemplate creature) =>
            OptionType == SpecialPowerEventType.OnHitRow && !creature.IsRanged ? "it has no weapon" : PowerData?.ExplainNoEffect(creature);
    }
}
