/*
 * Answers skin, level and bonus queries from a list of server units. FromCurrentUserWithSkins
 * takes only the skin from that list and inherits the rest from FromCurrentUser, while
 * FromServerDeck also takes level, bonus and special power from it. Both go through Find at each
 * call and keep no results of their own.
 */
namespace Skelmoor;

public abstract partial class CreatureUpgradesProvider
{
    /// <summary>The player's own units, in the skins chosen for the arena.</summary>
    public sealed class FromCurrentUserWithSkins(IReadOnlyList<ServerUnit> deck) : FromCurrentUser
    {
        public override int GetSkin(CreatureType realUnitId) => Find(deck, realUnitId)?.SkinId ?? 0;
    }

    /// <summary>The units of another player. An item has the level of the unit that threw or left it.</summary>
    public sealed class FromServerDeck(IReadOnlyList<ServerUnit> deck) : CreatureUpgradesProvider
    {
        public override bool HasItemLevels => false;

        public override int GetSkin(CreatureType realUnitId) => Find(deck, realUnitId)?.SkinId ?? 0;

        public override UnitUpgradeManager.BonusBattle GetBonus(CreatureTemplate creatureTemplate, Spawner.SpawnInfo info) =>
            Find(deck, creatureTemplate.UnitId) is { } unit
                ? UnitUpgradeManager.CalculateBonusBattle(unit.CreatureType, unit.HealthBonus, unit.LuckBonus, unit.AttackBonus)
                : UnitUpgradeManager.BonusBattle.EmptyBonusBattle;

        public override bool HasLevelData(CreatureType unitId) => Find(deck, unitId) != null;

        /// <summary>
        /// Throws for a unit outside the deck, where the skin, bonus and special power fall back to
        /// neutral values, so check HasLevelData first.
        /// </summary>
        public override int GetLevel(CreatureType unitId) =>
            Find(deck, unitId)?.UnitLevel ?? throw new InvalidOperationException($"{unitId} isn't in the deck");

        public override bool IsSpecialPowerBought(CreatureType creatureType) => Find(deck, creatureType)?.HasSpecialPower ?? false;

        public override float GetItemParameterValue(
            CreatureType itemId, BattleItemUpgradeManager.UpgradeType upgradeType, Spawner.SpawnInfo spawnInfo)
        {
            // The thrower's level wins over the item's own: with a level 4 thrower and
            // Options.Level 7, the item gets the value for level 4. A thrower outside the deck
            // makes GetLevel throw.
            int level = spawnInfo.SpawnedByUnit != CreatureType.None ? GetLevel(spawnInfo.SpawnedByUnit) : spawnInfo.Options.Level;
            if (level == Spawner.Options.UnsetLevel)
                throw new InvalidOperationException("PvP Enemy cannot use battle items directly: " + itemId);

            return BattleItemUpgradeManager.Instance.GetParameterValue(itemId, upgradeType, level);
        }
    }

    /// <summary>
    /// If a type occurs twice, the first entry counts.
    /// </summary>
    static ServerUnit? Find(IReadOnlyList<ServerUnit> deck, CreatureType unit) => deck.FirstOrDefault(it => it.CreatureType == unit);
}
