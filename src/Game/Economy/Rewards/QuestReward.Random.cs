/*
 * Describes the parts of a reward that are still undecided: a span of amounts, and a number of
 * draws from a set of rarities. Spans combine end by end. Elements combine by adding their counts,
 * but only when category and rarity set agree, which IsSameKind decides for both merging and
 * equality.
 */
namespace Skelmoor;

public sealed partial class QuestReward
{
    /// <summary>A random amount. Both ends are inclusive.</summary>
    public readonly record struct RandomRange(int Min, int Max)
    {
        public bool IsZero => this == default;

        public static RandomRange operator +(RandomRange a, RandomRange b) => new(a.Min + b.Min, a.Max + b.Max);

        public static RandomRange operator *(RandomRange range, int multiplier) => new(range.Min * multiplier, range.Max * multiplier);
    }

    /// <summary>A number of random items or parts of the bus, from certain rarities.</summary>
    public sealed class RandomElement(RandomElement.Category category, IEnumerable<ItemType> types, int count) : IEquatable<RandomElement>
    {
        public enum Category { None, Item, CarPart, Unit }

        public Category ItemCategory { get; } = category;
        public HashSet<ItemType> AvailableTypes { get; } = [.. types];
        public int Count { get; set; } = count;

        /// <summary>Adds this to a list, merging elements of the same kind.</summary>
        public void AddToList(List<RandomElement> elements)
        {
            // Without a match this very instance enters the list, and later merges raise its
            // Count. Add a Clone if the element also belongs to another reward.
            if (elements.Find(IsSameKind) is { } existingElement)
                existingElement.Count += Count;
            else
                elements.Add(this);
        }

        public RandomElement Clone() => new(ItemCategory, AvailableTypes, Count);

        public bool Equals(RandomElement? other) => other != null && Count == other.Count && IsSameKind(other);

        public override bool Equals(object? obj) => Equals(obj as RandomElement);

        /// <summary>
        /// Only the number of rarities is hashed, because equal sets can list their members in
        /// different orders.
        /// </summary>
        public override int GetHashCode() => HashCode.Combine(ItemCategory, Count, AvailableTypes.Count);

        bool IsSameKind(RandomElement other) => ItemCategory == other.ItemCategory && AvailableTypes.SetEquals(other.AvailableTypes);
    }
}
