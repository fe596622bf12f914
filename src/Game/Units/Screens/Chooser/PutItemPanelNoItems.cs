/*
 * Fills the list when PutItemMenu.Init has no entries to show, and returns the height that Init
 * gives to the list. Add writes a message, which names a holder of the needed item if there is
 * one, then asks each finder in turn for a shortcut and stacks a button for each one it gets. The
 * finders decide from the options' filters and deny flags and from the current state of the
 * seller, missions and time boxes. That state is read once, so the buttons don't change while the
 * list is open.
 */
namespace Skelmoor;

/// <summary>Fills an empty item chooser with a message, and with buttons to places where the player can get something.</summary>
public static class PutItemPanelNoItems
{
    /// <summary>A place to get items from.</summary>
    /// <param name="ButtonLocalization">the key of its button's text</param>
    public sealed record Shortcut(string ButtonLocalization, Action ButtonPressed);

    const float MessageHeight = 30, ButtonHeight = 32;

    /// <summary>In display order. Each returns null if it can't help now.</summary>
    static readonly Func<PutItemMenuOptions, Shortcut?>[] shortcuts =
        [FindSellerShortcut, FindBattleShortcut, FindShopShortcut, FindTimeBoxesShortcut];

    /// <returns>the total height</returns>
    public static float Add(SceneObject list, PutItemMenuOptions options)
    {
        const float width = PutItemPanel.PanelDefaultWidth;
        var message = list.AddRect("no items", TextAnchor.UpperCenter, 0, 0, width, MessageHeight).Object;
        string text = FindHolder(options) is { } holder
            ? Texts.Format("gui.menu.putitem.heldBy", UnitsManager.GetLocalizedName(new SkinnedCreature(holder, Skin: 0)))
            : Texts.Get("gui.menu.putitem.noItems");
        message.AddSentence(text, TextAnchor.MiddleCenter, 0, 0, width - 8, TextColorPalette.OnPaper);

        float height = MessageHeight;
        // Finders that return null drop out before a button is placed, so they leave no gap. The
        // first button is at -30 and the second at -63; two buttons give a height of 30 + 2 * 33 =
        // 96.
        foreach (var shortcut in shortcuts.Select(findShortcut => findShortcut(options)).OfType<Shortcut>())
        {
            string caption = Texts.GetUpper(shortcut.ButtonLocalization);
            list.AddBlueButton(caption, TextAnchor.UpperCenter, 0, -height, width, ButtonHeight, size: 12).Clicked = shortcut.ButtonPressed;
            height += ButtonHeight + 1;
        }

        return height;
    }

    /// <summary>Finds a person who has such an item in a slot.</summary>
    static CreatureType? FindHolder(PutItemMenuOptions options)
    {
        // Without an item filter there is nothing to look for in the slots, so Add shows the
        // general message.
        if (options.IsItemFromBattleNeeded is not { } isNeeded)
            return null;

        var reservedItems = ItemStorage.Instance.UnitReservedItems;
        foreach (var person in UnitsManager.Instance.CollectableHumanPeople)
        {
            // The first match in the order of the people wins, even if others hold such an item
            // too.
            if (reservedItems.GetItems(person.UnitId).OfType<CollectableItem>().Any(isNeeded))
                return person.UnitId;
        }

        return null;
    }

    static Shortcut? FindSellerShortcut(PutItemMenuOptions options)
    {
        var seller = SellerManager.Instance;
        if (options.DenySellerButton || !seller.IsSellerUnlocked)
            return null;

        // Without any filter, an unlocked seller is enough. With at least one, he must also have a
        // reward that fits.
        bool acceptsAnything = options is { IsItemFromBattleNeeded: null, IsRewardSuitable: null };
        bool hasSuitableReward = acceptsAnything || seller.HasRewardToSell(options.IsItemFromBattleNeeded, options.IsRewardSuitable);
        return hasSuitableReward ? new Shortcut("menu.trader.caption", () => OpenShop(options, ShopMenu.OpenState.Seller)) : null;
    }

    static Shortcut? FindBattleShortcut(PutItemMenuOptions options)
    {
        if (options.IsItemFromBattleNeeded is not { } isNeeded
            || MissionsStorage.Instance.FindMissionForItemSearch(isNeeded) is not { } mission)
            return null;

        // The button keeps the mission found while the list was built; pressing it doesn't search
        // again.
        return new Shortcut("gui.btn.tobattle", () => EnterTheBattleMenu.NavigateTo(mission, openInfo: true));
    }

    /// <summary>
    /// Doesn't check what the shop has. Unless DenySellerButton is set, an empty list therefore has
    /// at least this button and a height of 30 + 33 = 63.
    /// </summary>
    static Shortcut? FindShopShortcut(PutItemMenuOptions options) => options.DenySellerButton
        ? null
        : new Shortcut("gui.menu.putitem.openShop", () => OpenShop(options, options.ShopState));

    /// <summary>Opens the shop at the seller's deal if he has the missing item, otherwise at this section.</summary>
    static void OpenShop(PutItemMenuOptions options, ShopMenu.OpenState fallback)
    {
        const MenuManager.PresentMenuOptions presentOptions = MenuManager.PresentMenuOptions.HideTopMenu;
        var seller = SellerManager.Instance;
        // Runs on the press, not when the list is built, so if the deal has gone by then, the
        // fallback section opens. The shop button comes through here too, and also prefers a deal
        // to its own section.
        if (seller.IsSellerUnlocked && seller.FindDealSlot(options.IsItemFromBattleNeeded, options.IsRewardSuitable) is { } slot)
            ShopMenu.OpenAtDeal(slot, presentOptions);
        else
            ShopMenu.Open(fallback, presentOptions);
    }

    static Shortcut? FindTimeBoxesShortcut(PutItemMenuOptions options)
    {
        var boxes = TimeBoxes.Instance;
        // The item and reward filters play no part here: a claimable box is offered whatever the
        // caller needs.
        if (options.DenyTimeBoxButton || !boxes.IsFeatureAvailable || !boxes.CanClaim)
            return null;

        return new Shortcut("gui.menu.putitem.findItem", () => TimeBoxesMenu.Open(MenuManager.PresentMenuOptions.HideTopMenu));
    }
}
