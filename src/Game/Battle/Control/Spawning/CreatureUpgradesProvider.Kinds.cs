/*
 * Supplies the providers for the player's own side and for sides without upgrades. FromCurrentUser
 * keeps no state and asks the managers at each call. ZeroProvider answers with fixed neutral
 * values, and ZombieProvider changes only its bonus, which follows the level in the spawn info.
 */
namespace Skelmoor;

public abstract partial class CreatureUpgradesProvider
{
    /// <summary>The player's own units, always with their current levels and skins.</summary>
    public class FromCurrentUser : CreatureUpgradesProvider
    {
        public override int GetSkin(CreatureType realUnitId) => UnitSkinsManager.Instance.GetCurrentSkin(realUnitId);

        public override UnitUpgradeManager.BonusBattle GetBonus(CreatureTemplate creatureTemplate, Spawner.SpawnInfo info) =>
            UnitUpgradeManager.Instance.GetBonusBattle(creatureTemplate.UnitId);

        public override bool HasLevelData(CreatureType unitId) => UnitUpgradeManager.Instance.GetRecord(unitId) != null;

        /// <summary>
        /// A unit without a record gets level 0 instead of an exception; HasLevelData tells that
        /// case from a real level 0.
        /// </summary>
        public override int GetLevel(CreatureType unitId) => UnitUpgradeManager.Instance.GetRecord(unitId)?.CurrentRank ?? 0;

        public override bool IsSpecialPowerBought(CreatureType creatureType) =>
            SpecialPowerManager.Instance.IsSpecialPowerBought(creatureType);

        /// <summary>Returns the value for the level of the unit that threw the item, or else of the item itself.</summary>
        public override float GetItemParameterValue(
            CreatureType itemId, BattleItemUpgradeManager.UpgradeType upgradeType, Spawner.SpawnInfo spawnInfo)
        {
            var items = BattleItemUpgradeManager.Instance;
            // Checked first, so a level set in the spawn options is ignored for thrown items. A
            // thrower without a record counts as level 0.
            if (spawnInfo.SpawnedByUnit != CreatureType.None)
                return items.GetParameterValue(itemId, upgradeType, GetLevel(spawnInfo.SpawnedByUnit));

            // UnsetLevel is a marker, not a level, so it must not reach the overload that takes
            // one.
            return spawnInfo.Options.Level == Spawner.Options.UnsetLevel
                ? items.GetParameterValue(itemId, upgradeType)
                : items.GetParameterValue(itemId, upgradeType, spawnInfo.Options.Level);
        }
    }

    /// <summary>Gives units no levels, skins or special powers.</summary>
    class ZeroProvider : CreatureUpgradesProvider
    {
        public override int GetSkin(CreatureType realUnitId) => 0;

        public override UnitUpgradeManager.BonusBattle GetBonus(CreatureTemplate creatureTemplate, Spawner.SpawnInfo info) =>
            UnitUpgradeManager.BonusBattle.EmptyBonusBattle;

        /// <summary>
        /// True although there are no records, so a caller that checks this before GetLevel goes on
        /// with level 0.
        /// </summary>
        public override bool HasLevelData(CreatureType unitId) => true;

        public override int GetLevel(CreatureType unitId) => 0;

        public override bool IsSpecialPowerBought(CreatureType creatureType) => false;

        public override float GetItemParameterValue(
            CreatureType itemId, BattleItemUpgradeManager.UpgradeType upgradeType, Spawner.SpawnInfo spawnInfo) => 0;
    }

    sealed class ZombieProvider : ZeroProvider
    {
        /// <summary>
        /// The level has to come from the spawn, because GetLevel stays 0 here: two zombies of one
        /// type spawned at levels 1 and 3 pass 1 and 3 to FromEnemy.
        /// </summary>
        public override UnitUpgradeManager.BonusBattle GetBonus(CreatureTemplate creatureTemplate, Spawner.SpawnInfo info) =>
            UnitUpgradeManager.BonusBattle.FromEnemy(creatureTemplate, info.Options.Level);
    }
}
