namespace Skelmoor;

/// <param name="ID">the number of the configuration row; the ids of past offers are saved</param>
public sealed record DiscountSequenceItem(int ID, DiscountElementShopBundle Element)
{
    public int Tier => Element.Tier;
}

/// <summary>
/// Chooses the next bundle: from a higher tier after a purchase, otherwise from the same tier or a lower one. Instead of a lower tier, a
/// player who has never bought a bundle or a value pack gets a last-chance offer.
/// </summary>
/// <param name="bundles">the bundles, in order within each tier</param>
public sealed class DiscountSequenceCostTiers(IReadOnlyList<DiscountSequenceItem> bundles, IReadOnlyList<DiscountSequenceItem> lastChances)
{
    public IReadOnlyList<DiscountSequenceItem> Bundles => bundles;

    /// <summary>The last-chance offers.</summary>
    public IReadOnlyList<DiscountSequenceItem> AlternativeSequence => lastChances;

    static bool HasBoughtBundleOrPack => ProductsManager.Instance.IsAnyProductBoughtFromCategory(ProductId.ProductCategory.UnitBundle)
        || ProductsManager.Instance.IsAnyProductBoughtFromCategory(ProductId.ProductCategory.ValuePack);

    /// <summary>Returns the bundle to offer after one of this tier; null if there is nothing left to sell.</summary>
    /// <param name="offeredIds">the ids offered in this round; cleared when a new round starts</param>
    public DiscountSequenceItem? SelectNext(int tier, HashSet<int> offeredIds, Discount.SelectNextReasons reason)
    {
        var selectable = GetSelectable(bundles);
        var sameTier = selectable.Find(it => it.Tier == tier);
        var higherTier = selectable.Where(it => it.Tier > tier).MinBy(it => it.Tier);
        var lowerTier = selectable.Where(it => it.Tier < tier).MaxBy(it => it.Tier);
        return reason switch
        {
            Discount.SelectNextReasons.Purchase => higherTier ?? sameTier ?? Restart(),
            Discount.SelectNextReasons.CooldownComplete => sameTier ?? GetLowerTierOrLastChance() ?? higherTier ?? Restart(),
            _ => throw new ArgumentException("Unexpected Discount.SelectNextReasons " + reason),
        };

        List<DiscountSequenceItem> GetSelectable(IEnumerable<DiscountSequenceItem> items) =>
            [.. items.Where(it => it.Element.IsAvailable && !offeredIds.Contains(it.ID))];

        DiscountSequenceItem? GetLowerTierOrLastChance()
        {
            if (HasBoughtBundleOrPack)
                return lowerTier;

            var remaining = GetSelectable(lastChances);
            return remaining.Count == 0 ? null : DropManager.GenerateDrop(remaining.Count, i => remaining[i], _ => 1);
        }

        DiscountSequenceItem? Restart()
        {
            offeredIds.Clear();
            return GetSelectable(bundles).MinBy(it => it.Tier);
        }
    }
}
