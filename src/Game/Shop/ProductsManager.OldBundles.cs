using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Converts bundles that older versions sold under other names to current products.</summary>
public sealed partial class ProductsManager
{
    /// <summary>The last version that saved bundles under their old names.</summary>
    const int LastVersionWithOldBundles = 26999;

    readonly List<Shop.ObsoleteShopBundleType> oldBundles = [];

    void LoadOldBundles(ILoader loader)
    {
        if (loader.LoadedVersion > LastVersionWithOldBundles)
            return;

        foreach (string name in SavedLists.ParseStrings(loader.LoadItem("Shop.boughtShopBundles", ""), ';'))
        {
            if (EnumUtils.TryParseStored(name, out Shop.ObsoleteShopBundleType bundle) && bundle != Shop.ObsoleteShopBundleType.None)
                AddOldBundle(bundle);
            else
                Log.Warning("Failed to parse obsolete shop bundle type in Shop.ISaveable.OnLoad(): " + name);
        }

        if (loader.LoadItem("Shop.StarterPackWasBought", false))
            AddOldBundle(Shop.ObsoleteShopBundleType.Starter);
    }

    void AddOldBundle(Shop.ObsoleteShopBundleType bundle)
    {
        if (!oldBundles.Contains(bundle))
            oldBundles.Add(bundle);
    }

    /// <summary>Marks the current products of old bundles as bought, and gives the player people and paints added to them since.</summary>
    internal void ConvertOldBundles()
    {
        var missedReward = new QuestReward();
        foreach (var bundle in oldBundles)
        {
            if (FindCurrentProductId(bundle) is not { } id || !TryGetProduct(id, out var product, showWarning: true))
                continue;

            missedReward += product.Reward.ExtractUnits() + product.Reward.ExtractPaints();
            boughtProducts[id] = boughtProducts.GetValueOrDefault(id) + 1;
        }

        oldBundles.Clear();
        if (!missedReward.IsEmpty)
            missedReward.Give(animate: false, markAsGiven: true, DropManager.RandomSeed.Common);
    }

    /// <returns>null for a pack that only contained currency</returns>
    static ProductId? FindCurrentProductId(Shop.ObsoleteShopBundleType bundle) => bundle switch
    {
        Shop.ObsoleteShopBundleType.StarterSale => new ProductId(ProductId.ProductCategory.UnitBundle, "Starter"),
        >= Shop.ObsoleteShopBundleType.CoinsBundle1 and <= Shop.ObsoleteShopBundleType.PremBundle5 => null,
        _ => ProductId.Parse(bundle.ToString()),
    };
}
