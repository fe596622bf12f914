/*
 * Creates a page for each kind of bundle except None. The enum's name serves twice: in lower case
 * for the page, and unchanged as the key of the product, so renaming a member affects both.
 */
namespace Skelmoor.Debugging;

/// <summary>The window of each bundle over the map.</summary>
sealed class OfferPage(OfferContent.Content kind) : MapPage
{
    public static new IEnumerable<NamedPage> Pages => Enum.GetValues<OfferContent.Content>().Except([OfferContent.Content.None])
        .Select(kind => new NamedPage("offer:" + kind.ToString().ToLowerInvariant(), () => new OfferPage(kind)));

    protected override void Open() => Menus.Present<OfferMenu>(menu =>
        menu.OfferContent.InitShopBundle(ProductsManager.Instance.GetProduct(ProductId.ProductCategory.UnitBundle, kind.ToString())));
}
