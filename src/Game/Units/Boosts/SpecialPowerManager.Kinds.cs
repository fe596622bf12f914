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
        bool ChangesDamage => ManagerType == SpecialPowerManagerType.BoostDamage;

        /// <summary>Whether the event triggers powers of this family.</summary>
        bool IsEventHandled => OptionType switch
        {
            SpecialPowerEventType.None => ManagerType == SpecialPowerManagerType.None,
            SpecialPowerEventType.OnKill => true,
            SpecialPowerEventType.OnCalculatingDamage or SpecialPowerEventType.OnHitRow => ChangesDamage,
            _ => !ChangesDamage,
        };

        /// <returns>why the power can't affect such a unit; null if it can</returns>
        public string? ExplainNoEffect(CreatureTemplate creature)
        {
            if (!IsEventHandled)
                return $"{OptionType} never triggers {ManagerType}";
            if (OptionType == SpecialPowerEventType.OnHitRow && !creature.IsRanged)
                return "it has no weapon";

            return PowerData?.ExplainNoEffect(creature);
        }
    }
}
