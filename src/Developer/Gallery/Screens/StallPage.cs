/*
 * Opens the shop for a player with no wins who has been given random items and a car part.
 * PreparePlayer sets up the progress and the goods, and Open presents the shop in the page's
 * state. If a caption key was given, a delayed call then presses the matching button.
 */
using Skelmoor.Skedra;

namespace Skelmoor.Debugging;

/// <summary>The jumble stall, for a player with some things to spare.</summary>
/// <param name="press">the key of the caption of a button that is pressed</param>
sealed class StallPage(ShopMenu.OpenState state, string? press = null) : MapPage(wins: 0)
{
    public static new IEnumerable<NamedPage> Pages =>
    [
        new("stall", () => new StallPage(ShopMenu.OpenState.ShopButton)),
        new("stall:sell", () => new StallPage(ShopMenu.OpenState.Seller, "menu.trader.sell")),
        new("stall:craft", () => new StallPage(ShopMenu.OpenState.Seller, "menu.craft.craft")),
    ];

    /// <summary>
    /// Longer than the delay of 1 before the press in Open, so the picture shows the result of the
    /// press.
    /// </summary>
    public override double SecondsBeforeShot => 2;

    protected override void PreparePlayer()
    {
        TutorialStorage.Instance.PassAll();
        StarsPage.WinStars(24, 24);
        Shop.Instance.MarkAsViewedByShopButton();
        Give("RandomItems 6 CommonItem;RandomItems 1 LegendaryItem;RandomCarParts 1 CommonItem");
    }

    protected override void Open() => Menus.Present<ShopMenu>(shop =>
    {
        shop.Init(state);
        if (press != null)
            Timing.CallDelayed(1, () => Press(shop, LocalizationManager.Instance.Get(press).ToCapitals()), shop.Object);
    });

    /// <summary>
    /// Compares with the capitalised, translated caption, so the key must belong to a button in the
    /// open section; First throws if no caption matches.
    /// </summary>
    static void Press(ShopMenu shop, string caption) => shop.Object.GetInChildren<GreenButton>().First(it => it.Text?.Text == caption).Clicked!();
}
