namespace Skelmoor.Debugging;

/// <summary>
/// The upgrades in simulated battles: all cards have the same level, with the bonuses that most players have at that level.
/// </summary>
class SimulatedUpgrades(int level) : CreatureUpgradesProvider.FromCurrentUser
{
    /// <summary>An estimate of the points that most players have in each stat of a unit at this level.</summary>
    readonly int points = (int)Math.Round(0.7 * level + 0.072 * level * level);

    public override int GetSkin(CreatureType realUnitId) => 0;

    public override int GetLevel(CreatureType unitId) => level;

    public override bool HasLevelData(CreatureType unitId) => true;

    public override bool IsSpecialPowerBought(CreatureType creatureType) => false;

    public override UnitUpgradeManager.BonusBattle GetBonus(CreatureTemplate creatureTemplate, Spawner.SpawnInfo info)
    {
        int statBonus = creatureTemplate.UpgradeCategory == CreatureTemplate.CreatureUpgradeCategory.Golden
            ? UnitUpgradeManager.GoldenUpgradeBonus * level
            : points;
        // with the factors that UnitUpgradeManager uses for luck
        return new UnitUpgradeManager.BonusBattle
        {
            Health = UnitUpgradeManager.GetStatBonus(UnitUpgradeManager.UpgradeType.Health, statBonus),
            MeleeDamage = creatureTemplate.IsRanged ? 0 : statBonus,
            RangedDamage = creatureTemplate.IsRanged ? statBonus : 0,
            Agility = 3 * statBonus,
            MeleeDamageCritChance = 0.01f * statBonus,
        };
    }

    public override float GetItemParameterValue(
        CreatureType itemId, BattleItemUpgradeManager.UpgradeType upgradeType, Spawner.SpawnInfo spawnInfo) =>
        BattleItemUpgradeManager.Instance.GetParameterValue(itemId, upgradeType, GetLevel(itemId));
}
