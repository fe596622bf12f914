using System.Globalization;

namespace Skelmoor;

public sealed partial class UnitUpgradeManager
{
    /// <summary>A unit's level, and the points that each level added.</summary>
    public sealed class UnitUpgradeRecord
    {
        /// <summary>For each <see cref="UpgradeType"/>, the points by level.</summary>
        readonly List<int>[] upgrades = [[], [], [], [], []];

        /// <summary>The level, from 0.</summary>
        public int CurrentRank { get; private set; }

        /// <summary>Returns the points that all levels have added to a stat.</summary>
        public int GetTotalUpgrade(UpgradeType type) => upgrades[(int)type].Sum();

        /// <param name="level">from 1</param>
        public int GetUpgrade(UpgradeType type, int level)
        {
            Check(type, level);
            return upgrades[(int)type][level - 1];
        }

        /// <param name="level">from 1</param>
        public void SetUpgrade(UpgradeType type, int level, int value)
        {
            Check(type, level);
            upgrades[(int)type][level - 1] = value;
        }

        void Check(UpgradeType type, int level)
        {
            if (level < 1 || level > upgrades[(int)type].Count)
                throw new ArgumentOutOfRangeException(nameof(level), "level is " + level);
        }

        /// <summary>Adds a level with these points.</summary>
        public void GainNextRank(BonusTotal bonus)
        {
            CurrentRank++;

            for (var type = UpgradeType.Health; type < UpgradeType.Count; type++)
            {
                if (bonus.GetValue(type) > 0)
                    upgrades[(int)type].Add(bonus.GetValue(type));
            }
        }

        /// <summary>Takes the last level and its points away.</summary>
        public void RemoveCurrentRank()
        {
            // Stats that the unit's levels don't raise have no points.
            foreach (var values in upgrades.Where(values => values.Count >= CurrentRank))
                values.RemoveAt(CurrentRank - 1);

            CurrentRank--;
        }

        public void ResetUpgrade()
        {
            CurrentRank = 0;
            foreach (var values in upgrades)
                values.Clear();
        }

        /// <summary>The level, then the points of each stat that has any: "2 1 2 3 3 1 1".</summary>
        public override string ToString() => string.Join(' ', upgrades.SelectMany(values => values).Prepend(CurrentRank));

        /// <param name="version">the version of the save, for the error message</param>
        public static UnitUpgradeRecord Parse(string s, CreatureTemplate creature, int version)
        {
            int[] numbers = ParseNumbers(s);
            int level = numbers.Length == 0 ? -1 : numbers[0];
            if (level < 0 || (numbers.Length - 1) % UpgradeSlotCount != 0)
                throw new FormatException(
                    $"UnitUpgradeRecord.Parse length mismatch, got {numbers.Length} for version {version}, s: {s}");

            // Takes as many points for each slot as there are levels. Further numbers are ignored, and missing ones left out.
            return FromStats(level, creature, slot => numbers.Skip(1 + slot * level).Take(level));
        }

        /// <summary>Reads the format of older saves: the level, and the total points of each stat.</summary>
        /// <param name="version">the version of the save, for the error message</param>
        public static UnitUpgradeRecord ParseOldUpgradeSystem(string s, CreatureTemplate creature, int version)
        {
            const int expectedCount = 1 + (int)UpgradeType.Count;
            int[] numbers = ParseNumbers(s);
            if (numbers.Length != expectedCount)
                throw new FormatException(
                    $"UnitUpgradeRecord.ParseOldUpgradeSystem length mismatch, expected {expectedCount} but got {numbers.Length} "
                    + $"for version {version}, s: {s}");

            int level = numbers[0];
            return FromStats(level, creature, slot =>
            {
                var stat = GetUpgradeTypeForSlot(slot, creature);
                return Distribute(numbers[1 + (int)stat], level);
            });
        }

        static UnitUpgradeRecord FromStats(int level, CreatureTemplate creature, Func<int, IEnumerable<int>> getSlotValues)
        {
            var record = new UnitUpgradeRecord { CurrentRank = level };
            for (int slot = 0; slot < UpgradeSlotCount; slot++)
            {
                var values = record.upgrades[(int)GetUpgradeTypeForSlot(slot, creature)];
                values.AddRange(getSlotValues(slot).Select(ClampPoints));
            }

            return record;
        }

        /// <summary>Limits the points that a level gives a stat. They come from items, so the limits are those of items.</summary>
        static int ClampPoints(int value) => Math.Clamp(value, ItemStorage.MinItemLevel, ItemStorage.MaxItemLevel);

        /// <summary>Gives each level the points of the weakest item, then fills the highest levels with the rest.</summary>
        static int[] Distribute(int total, int level)
        {
            if (level == 0 && total != 0)
                throw new FormatException("Level is 0, but any stat isn't 0");

            int min = ItemStorage.MinItemLevel * level, max = ItemStorage.MaxItemLevel * level;
            if (total < min || total > max)
                throw new FormatException($"Value is too large or too small. Here: {total}. Min: {min}. Max: {max}");

            int[] values = new int[level];
            int remainingPoints = total - min;
            for (int i = level - 1; i >= 0; i--)
            {
                int extraPoints = Math.Min(remainingPoints, ItemStorage.MaxItemLevel - ItemStorage.MinItemLevel);
                values[i] = ItemStorage.MinItemLevel + extraPoints;
                remainingPoints -= extraPoints;
            }

            return values;
        }

        static int[] ParseNumbers(string s) =>
            [.. s.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(it => int.Parse(it, CultureInfo.InvariantCulture))];
    }
}
