using Seed = Skelmoor.DropManager.RandomSeed;

namespace Skelmoor;

public sealed partial class QuestReward
{
    static readonly ItemType[] paintReplacements = [ItemType.CommonItem, ItemType.RareItem];

    /// <summary>
    /// Decides all random parts, and replaces them by the result. The order of these steps must not change, so that the same saved sequence
    /// gives the same rewards.
    /// </summary>
    /// <param name="excludeRewards">decided together with this one; their contents shouldn't be repeated</param>
    public void Resolve(Seed seed, List<QuestReward>? excludeRewards)
    {
        ResolvePaints(seed, excludeRewards);
        ResolveItems(seed, excludeRewards);
        ResolveBuffs(seed);
        ResolveUnit(seed);
        ResolveCurrencies(seed);
    }

    /// <summary>Picks the random paints. If there aren't enough left, parts of the bus replace the rest.</summary>
    void ResolvePaints(Seed seed, List<QuestReward>? excludeRewards)
    {
        if (RandomPaints > 1 && excludeRewards == null)
            Log.Warning("Trying to resolve RandomPaints but exclude is null. You can get equals paints.");

        List<QuestReward> earlierRewards = excludeRewards ?? [];
        var exclude = earlierRewards.SelectMany(reward => reward.Paints).ToList();
        // PaintsLeft still contains the paints of earlier rewards, because the player doesn't have them yet.
        int excludedCount = exclude.Count(paint => PaintManager.IsUsualPaint(paint) && !RewardServices.Instance.HasPaint(paint));
        int count = Math.Clamp(RewardServices.Instance.PaintsLeft - excludedCount, 0, RandomPaints);
        for (int i = 0; i < count; i++)
        {
            var paint = RewardServices.Instance.GetRandomPaint(exclude, seed);
            if (!Paints.Contains(paint))
                Paints.Add(paint);

            // Otherwise paints can repeat, as the warning says.
            if (excludeRewards != null)
                exclude.Add(paint);
        }

        if (RandomPaints > count)
            new RandomElement(RandomElement.Category.CarPart, paintReplacements, RandomPaints - count).AddToList(RandomItems);

        RandomPaints = 0;
    }

    void ResolveItems(Seed seed, List<QuestReward>? excludeRewards)
    {
        List<QuestReward> earlierRewards = excludeRewards ?? [];
        var excludedItems = earlierRewards.SelectMany(reward => reward.ItemsList).ToList();
        var excludedParts = earlierRewards.SelectMany(reward => reward.CarPartsList).ToList();
        foreach (var element in RandomItems)
        {
            for (; element.Count > 0; element.Count--)
            {
                if (element.ItemCategory == RandomElement.Category.CarPart)
                    ResolveCarPart(element.AvailableTypes, excludedParts, excludedItems, seed);
                else if (element.ItemCategory == RandomElement.Category.Item)
                    ResolveItem(element.AvailableTypes, excludedItems, seed);
                else
                    throw new InvalidOperationException("Failed to resolve QR: " + element.ItemCategory);
            }
        }

        RandomItems.Clear();
    }

    /// <summary>Picks a random part of the bus, or a common item if all parts are excluded.</summary>
    void ResolveCarPart(HashSet<ItemType> types, List<CarPartId> exclude, List<CollectableItem> excludedItems, Seed seed)
    {
        var part = RewardServices.Instance.GetRandomCarPart(exclude, types, seed);
        if (part == CarPartId.None)
            ResolveItem([ItemType.CommonItem], excludedItems, seed);
        else
            CarParts[part] = CarParts.GetValueOrDefault(part) + 1;
    }

    /// <summary>Picks a random item. It is only repeated if all are excluded.</summary>
    void ResolveItem(HashSet<ItemType> types, List<CollectableItem> exclude, Seed seed)
    {
        var item = RewardServices.Instance.GetRandomItem(exclude, types, seed);
        if (item == null && exclude.Count > 0)
            item = RewardServices.Instance.GetRandomItem([], types, seed);

        if (item == null)
            throw new InvalidOperationException("QuestReward. Failed to resolve reward, because failed to generate item");

        Items[item] = Items.GetValueOrDefault(item) + 1;
    }

    void ResolveBuffs(Seed seed)
    {
        for (int i = 0; i < RandomBuffs; i++)
        {
            var buff = BuffManager.GetRandomBuffType(seed);
            Buffs[buff] = Buffs.GetValueOrDefault(buff) + 1;
        }

        RandomBuffs = 0;
    }

    /// <summary>Picks a random unit, even from several rarities; none if the player has them all.</summary>
    void ResolveUnit(Seed seed)
    {
        if (RandomUnitTypes.Count == 0)
            return;

        var units = RewardServices.Instance.GetWinnableUnits(RandomUnitTypes).ToList();
        if (units.Count > 0)
            Units.Add(DropManager.Instance.GenerateBySeed(units.Count, i => units[i].Unit, i => units[i].Weight, seed));

        RandomUnitTypes.Clear();
    }

    void ResolveCurrencies(Seed seed)
    {
        foreach (var (currency, range) in RandomCurrencies)
            Currencies[currency] += DropManager.Instance.RandomInt(range.Min, range.Max + 1, seed);

        RandomCurrencies.Clear();
    }
}
