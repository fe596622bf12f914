namespace Skelmoor.Workbench;

/// <summary>
/// Upgrades for the workbench's battles. The <paramref name="cards"/> are as they were in the usual <see cref="Career"/>. All others
/// are on one level, with what items usually bring until then: common ones at first, better ones later.
/// </summary>
sealed class PlannedPlayer(int level, IReadOnlyList<Career.Card>? cards = null) : CreatureUpgradesProvider.FromCurrentUser
{
    readonly int points = (int)Math.Round(0.7 * level + 0.072 * level * level);

    public IReadOnlyList<CreatureType> Powers { get; init; } = [];

    public override int GetSkin(CreatureType realUnitId) => 0;

    public override int GetLevel(CreatureType unitId) => FindCard(unitId)?.Level ?? level;

    public override bool HasLevelData(CreatureType unitId) => true;

    public override bool IsSpecialPowerBought(CreatureType creatureType) => Powers.Contains(creatureType);

    public override UnitUpgradeManager.BonusBattle GetBonus(CreatureTemplate creatureTemplate, Spawner.SpawnInfo info)
    {
        if (FindCard(creatureTemplate.UnitId) is { } card)
            return Career.Usual.Bonuses.GetValueOrDefault(card.Type)?[card.Level] ?? UnitUpgradeManager.BonusBattle.None;
        int each = creatureTemplate.UpgradeCategory == CreatureTemplate.CreatureUpgradeCategory.Golden
            ? UnitUpgradeManager.GoldenUpgradeBonus * level
            : points;
        return new UnitUpgradeManager.BonusBattle
        {
            Health = each,
            MeleeDamage = creatureTemplate.IsRanged ? 0 : each,
            RangedDamage = creatureTemplate.IsRanged ? each : 0,
            Agility = 3 * each,
            MeleeDamageCritChance = 0.01f * each,
        };
    }

    public override float GetItemParameterValue(
        CreatureType itemId, BattleItemUpgradeManager.UpgradeType upgradeType, Spawner.SpawnInfo spawnInfo) =>
        BattleItemUpgradeManager.Instance.GetParameterValue(itemId, upgradeType, GetLevel(itemId));

    Career.Card? FindCard(CreatureType type) => cards?.FirstOrDefault(it => it.Type == type);
}
