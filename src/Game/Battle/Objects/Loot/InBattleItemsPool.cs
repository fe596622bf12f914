using System.Globalization;

namespace Skelmoor;

public sealed partial class BattleLoot
{
    /// <summary>Something that may fall, so many times.</summary>
    /// <param name="ChanceWeight">the higher, the likelier it is this one</param>
    public sealed record InBattleItem(InBattleItemType Type, int AmountPerDrop, int ChanceWeight)
    {
        public int RemainingDropCount { get; set; }
    }

    /// <summary>What a mission lets fall, written as "coins 3 2 50;stamina 1 2 10": kind, how often, how much, weight.</summary>
    public sealed class InBattleItemsPool
    {
        readonly List<InBattleItem> pool = [];

        public void Init(string text)
        {
            pool.Clear();
            foreach (string part in text.Split(';', StringSplitOptions.RemoveEmptyEntries))
            {
                if (Parse(part) is { } item)
                    pool.Add(item);
            }
        }

        static InBattleItem? Parse(string part)
        {
            string[] tokens = part.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (tokens.Length != 4 || ReadNumbers(tokens.AsSpan(1)) is not [var count, var amount, var weight])
            {
                Log.Warning("in battle reward parsing failed: " + part);
                return null;
            }
            InBattleItemType? type = tokens[0] switch
            {
                "stamina" => InBattleItemType.Fuel,
                "coins" => InBattleItemType.Coins,
                "water" => InBattleItemType.Water,
                _ => null,
            };
            if (type == null)
                Log.Warning("in battle reward, unknown item: " + tokens[0]);
            return type == null ? null : new InBattleItem(type.Value, amount, weight) { RemainingDropCount = count };
        }

        /// <summary>One of those that are left, or none.</summary>
        public InBattleItem? GetItem(Dice dice)
        {
            int sum = pool.Where(static it => it.RemainingDropCount > 0).Sum(static it => it.ChanceWeight);
            int drawn = sum > 0 ? dice.Next(0, sum) : 0;
            foreach (var item in pool)
            {
                if (item.RemainingDropCount <= 0)
                    continue;
                drawn -= item.ChanceWeight;
                if (drawn >= 0)
                    continue;
                item.RemainingDropCount--;
                return item;
            }
            return null;
        }
    }

    /// <returns>none if one of them is no number</returns>
    static int[]? ReadNumbers(ReadOnlySpan<string> tokens)
    {
        int[] numbers = new int[tokens.Length];
        for (int i = 0; i < tokens.Length; i++)
        {
            if (!int.TryParse(tokens[i], NumberStyles.Integer, CultureInfo.InvariantCulture, out numbers[i]))
                return null;
        }
        return numbers;
    }
}
