using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// The levels and bonuses of the player's units: those of the default <see cref="Career"/> for the <paramref name="cards"/>, and a single
/// level for others.
/// </summary>
sealed class PlannedPlayer(int level, IReadOnlyList<Career.Card>? cards = null) : LevelledPlayer(level)
{
    public IReadOnlyList<CreatureType> Powers { get; init; } = [];

    public override int GetLevel(CreatureType unitId) => FindCard(unitId)?.Level ?? base.GetLevel(unitId);

    public override bool IsSpecialPowerBought(CreatureType creatureType) => Powers.Contains(creatureType);

    public override UnitUpgradeManager.BonusBattle GetBonus(CreatureTemplate creatureTemplate, Spawner.SpawnInfo info) =>
        FindCard(creatureTemplate.UnitId) is { } card
            ? Career.Default.Bonuses.GetValueOrDefault(card.Type)?[card.Level] ?? UnitUpgradeManager.BonusBattle.None
            : base.GetBonus(creatureTemplate, info);

    Career.Card? FindCard(CreatureType type) => cards?.FirstOrDefault(it => it.Type == type);
}
