namespace Skelmoor;

public sealed partial class BattleLoot
{
    /// <summary>Decides which enemies killed by one kind of unit pay coins at once.</summary>
    public sealed class LootByUnit
    {
        static readonly string[] fieldNames =
            [nameof(maxLootCount), nameof(minAmountPerDrop), nameof(maxAmountPerDrop), nameof(lootDropChance)];

        CreatureType creatureType;
        int maxLootCount, minAmountPerDrop, maxAmountPerDrop, lootDropChance, spawnedLootCount;

        /// <summary>How many coins the last kill paid.</summary>
        public int AmountPerDrop { get; private set; }

        /// <param name="config">four numbers: maximum count per battle, minimum and maximum coins, and the chance in percent</param>
        public void Init(CreatureType creatureType, string config)
        {
            this.creatureType = creatureType;

            int?[] numbers = ReadNumbers(config.Split(' ', StringSplitOptions.RemoveEmptyEntries));
            if (numbers is [int count, int min, int max, int chance])
            {
                // The dice throw for a reversed range, and a mistake in a row mustn't end a battle.
                minAmountPerDrop = Math.Min(min, max);
                maxAmountPerDrop = Math.Max(min, max);
                maxLootCount = count;
                lootDropChance = chance;
                return;
            }

            string reason = numbers.Length == fieldNames.Length
                ? "Failed to parse " + fieldNames[Array.IndexOf(numbers, null)]
                : $"Invalid tokens count: {numbers.Length} expected {fieldNames.Length}";
            Log.Warning($"Failed to parse LootByUnit from config. CreatureType: {creatureType}, reason: {reason}");
        }

        /// <summary>Decides at random whether this kill pays, and how much: see <see cref="AmountPerDrop"/>.</summary>
        public bool TryMakeLoot(ICommonBehaviour? dealer, Dice dice)
        {
            if (dealer?.CreatureType != creatureType || spawnedLootCount >= maxLootCount)
                return false;
            if (dice.Percent() >= lootDropChance)
                return false;

            AmountPerDrop = dice.Next(minAmountPerDrop, maxAmountPerDrop + 1);
            spawnedLootCount++;
            return true;
        }
    }
}
