namespace Skelmoor.Debugging;

/// <summary>Starts the offer for any skin of a unit that the player owns.</summary>
sealed class DebugMenuSkinOffer : DebugPanel
{
    protected override void AddEntries()
    {
        Rows.Button("Open the shop", OpenShop);
        Rows.NewLine();

        var skinsForOwnedUnits =
            DiscountSkinService.AvailableSkinnedCreatures.Where(it => UnitsManager.Instance.IsUnitOwned(it.CreatureType));
        foreach (var skin in skinsForOwnedUnits.Where(ProductsManager.Instance.HasUnitSkinBundle))
        {
            Rows.Button($"{skin}", () =>
            {
                DiscountsManager.Instance.DebugProcessSkinsDiscount(skin);
                OpenShop();
            });
        }
    }

    static void OpenShop() => Present<ShopMenu>(shop => shop.Init(ShopMenu.OpenState.Skins));
}
