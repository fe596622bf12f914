/*
 * Combines, scales and compares rewards. Adding builds a new reward from both operands, while
 * multiplying works on a clone of one; MergeDictionaries, MergeLists and MultiplyDictionary do the
 * work for the collections. Amounts add up, whereas a merged list gains only the elements it
 * lacks. Both comparison operators and the object overload lead to the typed Equals, which
 * compares collections by content. An entry with the amount 0 counts as content there, so a reward
 * that holds one differs from a reward without that entry.
 */
namespace Skelmoor;

public sealed partial class QuestReward : IEquatable<QuestReward>
{
    /// <summary>Returns the combined contents. Paints, people and features are never duplicated.</summary>
    public static QuestReward operator +(QuestReward r1, QuestReward r2)
    {
        // The merge helpers and the spreads create new collections, so later changes to the sum's
        // collections don't reach r1 or r2. Parts that need more than a plain merge are filled in
        // below.
        var sum = new QuestReward
        {
            XP = r1.XP + r2.XP,
            Stamina = r1.Stamina + r2.Stamina,
            SafeCoins = r1.SafeCoins + r2.SafeCoins,
            RandomBuffs = r1.RandomBuffs + r2.RandomBuffs,
            RandomPaints = r1.RandomPaints + r2.RandomPaints,
            Currencies = MergeDictionaries(r1.Currencies, r2.Currencies),
            Items = MergeDictionaries(r1.Items, r2.Items),
            CarParts = MergeDictionaries(r1.CarParts, r2.CarParts),
            Packs = MergeDictionaries(r1.Packs, r2.Packs),
            Buffs = MergeDictionaries(r1.Buffs, r2.Buffs),
            Paints = MergeLists(r1.Paints, r2.Paints),
            Units = MergeLists(r1.Units, r2.Units),
            RandomUnitTypes = MergeLists(r1.RandomUnitTypes, r2.RandomUnitTypes),
            Features = [.. r1.Features, .. r2.Features],
            InApps = [.. r1.InApps, .. r2.InApps],
        };

        // A currency that is random in both gets one range, the sum of the two; one that isn't in
        // the sum yet starts from the default, empty range.
        foreach (var (currency, range) in r1.RandomCurrencies.Concat(r2.RandomCurrencies))
            sum.RandomCurrencies[currency] = sum.RandomCurrencies.GetValueOrDefault(currency) + range;

        // Cloned because elements are mutable: multiplying changes their Count in place, which
        // must not show up in an operand.
        foreach (var element in r1.RandomItems.Concat(r2.RandomItems))
            element.Clone().AddToList(sum.RandomItems);

        // Skins are united per unit: skins A and B in one reward, B and C in the other, give A, B
        // and C.
        foreach (var (unit, skins) in r1.UnitSkins.Concat(r2.UnitSkins))
            sum.UnitSkins[unit] = MergeLists(sum.UnitSkins.GetValueOrDefault(unit, []), skins);

        return sum;
    }

    /// <summary>
    /// Multiplies everything countable. People, paints, features and skins stay as they are, because having them twice is useless. Random
    /// people and the names of store products are left out.
    /// </summary>
    public static QuestReward operator *(QuestReward baseReward, int multiplier)
    {
        // Zero must give nothing at all. Without this exit, the people, paints, features and
        // skins, which aren't multiplied below, would remain.
        if (multiplier == 0)
            return new QuestReward();

        var product = baseReward.Clone();
        product.XP *= multiplier;
        product.Stamina *= multiplier;
        product.SafeCoins *= multiplier;
        product.RandomBuffs *= multiplier;
        product.RandomPaints *= multiplier;
        MultiplyDictionary(product.Currencies, multiplier);
        MultiplyDictionary(product.Items, multiplier);
        MultiplyDictionary(product.CarParts, multiplier);
        MultiplyDictionary(product.Packs, multiplier);
        MultiplyDictionary(product.Buffs, multiplier);

        // Reads the base's ranges and writes the product's, so the dictionary being enumerated
        // isn't the one that changes.
        foreach (var (currency, range) in baseReward.RandomCurrencies)
            product.RandomCurrencies[currency] = range * multiplier;

        // Changes the elements in place, which relies on Clone having copied them and not just the
        // list.
        foreach (var element in product.RandomItems)
            element.Count *= multiplier;

        product.RandomUnitTypes.Clear();
        product.InApps.Clear();

        // The paints stay in the product once each; this only reports that they weren't
        // multiplied.
        if (product.Paints.Count > 0)
            Log.Warning("QuestReward operator '*' can't process non random paints");

        return product;
    }

    /// <summary>
    /// Tests with "is null", because "==" between two rewards would call this operator again
    /// without end. Two nulls are equal.
    /// </summary>
    public static bool operator ==(QuestReward? r1, QuestReward? r2) => r1 is null ? r2 is null : r1.Equals(r2);

    public static bool operator !=(QuestReward? r1, QuestReward? r2) => !(r1 == r2);

    /// <summary>
    /// An object of another type becomes null here, and so compares as unequal.
    /// </summary>
    public override bool Equals(object? obj) => Equals(obj as QuestReward);

    /// <summary>Whether both have the same contents, in any order.</summary>
    public bool Equals(QuestReward? other) =>
        other is not null
        && (XP, Stamina, SafeCoins) == (other.XP, other.Stamina, other.SafeCoins)
        && (RandomBuffs, RandomPaints) == (other.RandomBuffs, other.RandomPaints)
        && AreEqual(Currencies, other.Currencies) && AreEqual(Items, other.Items) && AreEqual(CarParts, other.CarParts)
        && AreEqual(Packs, other.Packs) && AreEqual(Buffs, other.Buffs) && AreEqual(RandomCurrencies, other.RandomCurrencies)
        && AreEqual(Paints, other.Paints) && AreEqual(Units, other.Units) && AreEqual(RandomUnitTypes, other.RandomUnitTypes)
        && AreEqual(RandomItems, other.RandomItems) && Features.SetEquals(other.Features)
        && InApps.Order(StringComparer.Ordinal).SequenceEqual(other.InApps.Order(StringComparer.Ordinal))
        && HasSameSkins(other);

    /// <summary>
    /// Equal counts, with each unit of this reward found in the other, mean that both have the same
    /// units. The order of a unit's skins doesn't matter.
    /// </summary>
    bool HasSameSkins(QuestReward other) =>
        UnitSkins.Count == other.UnitSkins.Count
        && UnitSkins.All(skins => other.UnitSkins.TryGetValue(skins.Key, out var otherSkins) && AreEqual(skins.Value, otherSkins));

    /// <summary>Rewards are mutable, so they make poor keys. This hash is only good enough for a set of them.</summary>
    public override int GetHashCode() =>
        HashCode.Combine(XP, Stamina, SafeCoins, Currencies.Values.Sum(), Items.Values.Sum(), Units.Count, Features.Count);

    /// <summary>Returns the keys of both, with the sums of their amounts.</summary>
    public static TMap MergeDictionaries<TMap, TKey>(TMap dict1, IDictionary<TKey, int> dict2) where TMap : IDictionary<TKey, int>, new()
    {
        var sum = new TMap();
        foreach (var (key, amount) in dict1)
            sum[key] = amount;

        foreach (var (key, amount) in dict2)
        {
            // For a key that only dict2 has, before is 0. So {a: 2} and {a: 3, b: 1} give {a: 5,
            // b: 1}. A sum of 0 keeps its entry.
            sum.TryGetValue(key, out int before);
            sum[key] = before + amount;
        }

        return sum;
    }

    /// <summary>Returns the first list, followed by elements that are only in the second.</summary>
    public static List<T> MergeLists<T>(List<T> list1, List<T> list2)
    {
        List<T> mergedList = [.. list1];
        foreach (var element in list2)
        {
            // Looks in the growing list, so repeats within list2 are dropped too, but those
            // already in list1 stay: [1, 1] and [2, 2] give [1, 1, 2].
            if (!mergedList.Contains(element))
                mergedList.Add(element);
        }

        return mergedList;
    }

    static void MultiplyDictionary<TKey>(IDictionary<TKey, int> amounts, int multiplier)
    {
        // Takes a copy of the keys, because a dictionary may not allow writes while its keys are
        // enumerated.
        foreach (var key in amounts.Keys.ToList())
            amounts[key] *= multiplier;
    }

    // Most lists are empty. The check avoids compiling the comparison for each type, which would delay a window's first frame.
    static bool AreEqual<T>(List<T> a, List<T> b) => a.Count + b.Count == 0 || a.ToHashSet().SetEquals(b);

    static bool AreEqual<TKey, TValue>(IDictionary<TKey, TValue> a, IDictionary<TKey, TValue> b)
    {
        // Needed because the check below only walks a, and would miss keys that only b has.
        if (a.Count != b.Count)
            return false;

        return a.Count == 0 || a.All(entry => b.TryGetValue(entry.Key, out var value) && Equals(value, entry.Value));
    }
}
