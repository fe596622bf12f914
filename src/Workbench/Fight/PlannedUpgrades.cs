using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// The levels and bonuses of the player's units. The <paramref name="cards"/> have their own levels, with the bonuses from the default
/// <see cref="CampaignHistory"/>. All other units have the same level.
/// </summary>
sealed class PlannedUpgrades(int level, IReadOnlyList<CampaignHistory.Card>? cards = null) : SimulatedUpgrades(level)
{
    public IReadOnlyList<CreatureType> Powers { get; init; } = [];

    public override int GetLevel(CreatureType unitId) => FindCard(unitId)?.Level ?? base.GetLevel(unitId);

    public override bool IsSpecialPowerBought(CreatureType creatureType) => Powers.Contains(creatureType);

    public override UnitUpgradeManager.BonusBattle GetBonus(CreatureTemplate creatureTemplate, Spawner.SpawnInfo info)
    {
        if (FindCard(creatureTemplate.UnitId) is not { } card)
            return base.GetBonus(creatureTemplate, info);

        // units that never levelled up have no bonuses
        bool hasBonuses = CampaignHistory.Default.Bonuses.TryGetValue(card.Type, out var bonuses);
        return hasBonuses ? bonuses![card.Level] : UnitUpgradeManager.BonusBattle.EmptyBonusBattle;
    }

    CampaignHistory.Card? FindCard(CreatureType type) => cards?.FirstOrDefault(it => it.Type == type);
}
