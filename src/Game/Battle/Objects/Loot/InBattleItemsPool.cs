namespace Skelmoor;

public sealed partial class BattleLoot
{
    /// <summary>A drop that enemies can leave a few times per battle.</summary>
    /// <param name="ChanceWeight">relative probability of this drop</param>
    public sealed record InBattleItem(InBattleItemType Type, int AmountPerDrop, int ChanceWeight)
    {
        public int RemainingDropCount { get; set; }
    }

    /// <summary>The drops of a mission's enemies, written as "coins 3 2 50;stamina 1 2 10": type, count, amount, weight.</summary>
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
            InBattleItemType? type = tokens.FirstOrDefault() switch
            {
                "stamina" => InBattleItemType.Fuel,
                "coins" => InBattleItemType.Coins,
                "water" => InBattleItemType.Water,
                _ => null,
            };
            if (type != null && ReadNumbers(tokens.Skip(1)) is [int count, int amount, int weight])
                return new InBattleItem(type.Value, amount, weight) { RemainingDropCount = count };

            Log.Warning(tokens.Length == 4 && type == null
                ? "in battle reward, unknown item: " + tokens[0]
                : "in battle reward parsing failed: " + part);
            return null;
        }

        /// <summary>Picks one of the remaining drops at random, and counts it; null if there are none.</summary>
        public InBattleItem? GetItem(Dice dice)
        {
            int totalWeight = pool.Where(it => it.RemainingDropCount > 0).Sum(it => it.ChanceWeight);
            int roll = totalWeight > 0 ? dice.Next(0, totalWeight) : 0;
            foreach (var item in pool)
            {
                if (item.RemainingDropCount <= 0)
                    continue;

                roll -= item.ChanceWeight;
                if (roll >= 0)
                    continue;

                item.RemainingDropCount--;
                return item;
            }

            return null;
        }
    }

    /// <returns>null for each token that isn't a number</returns>
    static int?[] ReadNumbers(IEnumerable<string> tokens) =>
        [.. tokens.Select(it => ContentNumber.TryParseInt(it, out int number) ? number : (int?)null)];
}
