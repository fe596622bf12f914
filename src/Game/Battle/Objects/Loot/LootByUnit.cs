namespace Skelmoor;

public sealed partial class BattleLoot
{
    /// <summary>One kind of people has quick fingers: some of those whom they kill pay coins at once.</summary>
    public sealed class LootByUnit
    {
        CreatureType creatureType;
        int maxLootCount, minAmountPerDrop, maxAmountPerDrop, lootDropChance, spawnedLootCount;

        /// <summary>What the last one paid.</summary>
        public int AmountPerDrop { get; private set; }

        /// <param name="config">how often in a battle, the least, the most, and the chance in percent</param>
        public void Init(CreatureType creatureType, string config)
        {
            this.creatureType = creatureType;
            string[] tokens = config.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (tokens.Length == 4 && ReadNumbers(tokens) is [var count, var min, var max, var chance])
                (maxLootCount, minAmountPerDrop, maxAmountPerDrop, lootDropChance) = (count, min, max, chance);
            else
                Log.Warning($"Failed to parse LootByUnit from config. CreatureType: {creatureType}, expected 4 numbers: \"{config}\"");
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
