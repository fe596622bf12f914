namespace Skelmoor;

public sealed partial class BattleLoot
{
    /// <summary>One kind of unit has quick fingers: some of the enemies that it kills pay coins at once.</summary>
    public sealed class LootByUnit
    {
        static readonly string[] fields =
            [nameof(maxLootCount), nameof(minAmountPerDrop), nameof(maxAmountPerDrop), nameof(lootDropChance)];

        CreatureType creatureType;
        int maxLootCount, minAmountPerDrop, maxAmountPerDrop, lootDropChance, spawnedLootCount;

        /// <summary>What the last one paid.</summary>
        public int AmountPerDrop { get; private set; }

        /// <param name="config">how often in a battle, the least, the most, and the chance in percent</param>
        public void Init(CreatureType creatureType, string config)
        {
            this.creatureType = creatureType;
            int?[] numbers = ReadNumbers(config.Split(' ', StringSplitOptions.RemoveEmptyEntries));
            if (numbers is [int count, int min, int max, int chance])
            {
                // The dice refuse a range that is written backwards, and no slip in a row may end a battle.
                (minAmountPerDrop, maxAmountPerDrop) = (Math.Min(min, max), Math.Max(min, max));
                (maxLootCount, lootDropChance) = (count, chance);
                return;
            }
            string reason = numbers.Length == fields.Length
                ? "Failed to parse " + fields[Array.IndexOf(numbers, null)]
                : $"Invalid tokens count: {numbers.Length} expected {fields.Length}";
            Log.Warning($"Failed to parse LootByUnit from config. CreatureType: {creatureType}, reason: {reason}");
        }

        public bool TryMakeLoot(ICommonBehaviour? dealer, Dice dice)
        {
            if (dealer?.CreatureType != creatureType || spawnedLootCount >= maxLootCount || dice.Percent() >= lootDropChance)
                return false;
            AmountPerDrop = dice.Next(minAmountPerDrop, maxAmountPerDrop + 1);
            spawnedLootCount++;
            return true;
        }
    }
}
