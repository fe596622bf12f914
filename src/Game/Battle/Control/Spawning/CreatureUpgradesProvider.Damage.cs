namespace Skelmoor;

public abstract partial class CreatureUpgradesProvider
{
    /// <summary>Gives each unit enough health to survive every blow.</summary>
    public static CreatureUpgradesProvider HighHealth { get; } = new HighHealthProvider();

    /// <summary>For measuring damage: all units have one level, and as many upgrades from items as possible.</summary>
    public sealed class FromDPSSettings(DPSManager.BattleSettings settings) : CreatureUpgradesProvider
    {
        /// <summary>Upgrades of health, luck and attack that a unit can have for each of its levels.</summary>
        const int StatPerLevel = 3;

        public override bool HasItemLevels => false;

        public override int GetSkin(CreatureType realUnitId) =>
            realUnitId == settings.CurrentUnit.CreatureType ? settings.CurrentUnit.Skin : UnitSkinsManager.DefaultSkinId;

        public override UnitUpgradeManager.BonusBattle GetBonus(CreatureTemplate creatureTemplate, Spawner.SpawnInfo info)
        {
            int stat = StatPerLevel * settings.UnitLevel;
            return UnitUpgradeManager.CalculateBonusBattle(info.Options.RealType, stat, stat, stat);
        }

        public override bool HasLevelData(CreatureType unitId) => true;

        public override int GetLevel(CreatureType unitId) => settings.UnitLevel;

        public override bool IsSpecialPowerBought(CreatureType creatureType) => settings.IsSpecialPowerOn;

        /// <summary>Returns the value for an item that a unit throws. Fails for items that come without a unit.</summary>
        public override float GetItemParameterValue(
            CreatureType itemId, BattleItemUpgradeManager.UpgradeType upgradeType, Spawner.SpawnInfo spawnInfo)
        {
            if (spawnInfo.SpawnedByUnit == CreatureType.None)
                throw new InvalidOperationException("DPSManager cannot use battle items");

            return BattleItemUpgradeManager.Instance.GetParameterValue(itemId, upgradeType, settings.UnitLevel);
        }
    }

    sealed class HighHealthProvider : ZeroProvider
    {
        const int Health = 9_999_999;

        static readonly UnitUpgradeManager.BonusBattle bonus = new() { Health = Health };

        public override UnitUpgradeManager.BonusBattle GetBonus(CreatureTemplate creatureTemplate, Spawner.SpawnInfo info) => bonus;
    }
}
