/*
 * Fills the Offers and Rewards tabs, and adds the arena's entry that AddTools puts under its own.
 * Offers are tested by moving a discount clock that lives in two switches: Skip sets it and turns
 * it on, and a button or the closing of the menu turns it off. Rewards are lines of text, saved
 * together as one string and parsed only when they are given.
 */
namespace Skelmoor.Debugging;

/// <summary>The ways to other screens, and the testers of offers and rewards.</summary>
public sealed partial class DebugMenu
{
    /// <summary>
    /// Used while no list is saved. Each '#' starts a new line of the tab, whereas ';' stays inside
    /// a line and is left to QuestReward.Parse.
    /// </summary>
    const string DefaultRewards = "xp 25#stamina 2#Coins 2#Prem 2#Spins 2#Tickets 2#Pumpkin 2#shop_box1 1;legbox 1#item_bread 1#buff EnhancedTeam 1"
        + "#carpart_Window2#paint red#RandomItems 1#RandomBuffs 1#unit h_farmer;unit item_turret#Feature.set_8";

    static void AddPanelOpeners(DebugRows rows)
    {
        rows.Button("PVP", static () => Open<PVPMenu>(static menu => menu.Init()));
    }

    static void AddOffers(DebugRows rows)
    {
        var (offers, bundles) = (DiscountsManager.Instance, DiscountsManager.Instance.ShopBundleService);
        rows.Text(() => $"NOW: {DiscountsManager.Now:yyyy dd MMM HH:mm:ss}", cells: 2);
        rows.Text(() => $"Tier [{bundles.CurrentTier}] {bundles.Current?.Element.ProductId}", cells: 2);
        // Caption and click each work out the time anew, so the skip covers what is left at the
        // press.
        rows.Button(() => "TIMELEFT: " + TimeUtils.GetFormatTimerTextHMS(TimeLeft()), () => Skip(TimeLeft()));
        rows.Button(() => "COOLDOWN: " + TimeUtils.GetFormatTimerTextHMS(Cooldown()), () => Skip(Cooldown()));
        rows.Button("Back to the real clock", static () => Switches.IsDebugDiscounts = false);
        rows.NewLine();
        foreach (var product in ProductsManager.Instance.GetProducts(ProductId.ProductCategory.UnitBundle))
            rows.Button("Buy " + product.Id.ShortId, () => ProductsManager.Instance.RequestPayment(product));
        rows.NewLine();
        foreach (var skin in AllSkins.Where(static it => UnitsManager.Instance.IsUnitOwned(it.CreatureType) && ProductsManager.Instance.HasUnitSkinBundle(it)))
        {
            rows.Button($"Offer {skin}", () =>
            {
                offers.DebugProcessSkinsDiscount(skin);
                Open<ShopMenu>(static shop => shop.Init(ShopMenu.OpenState.Skins));
            });
        }

        TimeSpan TimeLeft() => offers.GetTimeLeft(Discount.ServiceType.ShopBundle);

        // A date that has passed gives zero, not a negative time that would turn the clock back.
        TimeSpan Cooldown() => bundles.CooldownCompleteDate - DiscountsManager.Now is { Ticks: > 0 } left ? left : TimeSpan.Zero;

        void Skip(TimeSpan time)
        {
            // The extra tick lands just after the deadline, not on it. The offers are processed
            // last, when both switches already hold the new time.
            Switches.DebugDiscountsTime = DiscountsManager.Now + time + TimeSpan.FromTicks(1);
            Switches.IsDebugDiscounts = true;
            offers.ProcessDiscounts(Discount.ProcessReasons.MapLoader);
        }
    }

    /// <summary>The offers follow the trusted date again.</summary>
    protected override void OnDisable() => Switches.IsDebugDiscounts = false;

    /// <summary>The last line is empty, for one more; a line that is emptied goes.</summary>
    static void AddRewards(DebugRows rows)
    {
        string stored = string.IsNullOrEmpty(Switches.DebugMenuRewardsList) ? DefaultRewards : Switches.DebugMenuRewardsList;
        // Emptied lines are dropped here: "xp 25##stamina 2" becomes two lines and the empty one
        // at the end.
        string[] texts = [.. stored.Split('#', StringSplitOptions.RemoveEmptyEntries), ""];
        // Gives each pass its own line. The counter of a for loop would be shared by the closures
        // and point past the end when they run.
        foreach (int line in Enumerable.Range(0, texts.Length))
        {
            rows.Input(() => texts[line], typed =>
            {
                // Any edit saves the whole list, with its empty lines; they vanish when the tab is
                // next filled.
                texts[line] = typed;
                Switches.DebugMenuRewardsList = string.Join('#', texts);
            }, cells: 3);
            rows.Button("Give", () => QuestReward.Parse(texts[line], Toast).Give(animate: false, markAsGiven: true, DropManager.RandomSeed.Common));
        }
    }
}
