namespace Skelmoor;

/// <summary>What an empty item chooser shows: that there is nothing, and buttons to where something can be had.</summary>
public static class PutItemPanelNoItems
{
    /// <summary>One place to get items from.</summary>
    /// <param name="ButtonLocalization">the key of its button's text</param>
    public sealed record Shortcut(string ButtonLocalization, Action ButtonPressed);

    const float MessageHeight = 30, ButtonHeight = 32;

    /// <summary>In the order of their buttons; each answers none when it can't help.</summary>
    static readonly Func<PutItemMenuOptions, Shortcut?>[] shortcuts = [ToSeller, ToBattle, ToShop, ToTimeBoxes];

    /// <returns>its height</returns>
    public static float Add(SceneObject list, PutItemMenuOptions options)
    {
        const float width = PutItemPanel.PanelDefaultWidth;
        var message = list.AddRect("no items", TextAnchor.UpperCenter, 0, 0, width, MessageHeight).Object;
        message.AddSentence(Texts.Get("gui.menu.putitem.noItems"), TextAnchor.MiddleCenter, 0, 0, TextColorPalette.OnPaper, width - 8);
        float height = MessageHeight;
        foreach (var shortcut in shortcuts.Select(offer => offer(options)).OfType<Shortcut>())
        {
            string caption = Texts.Capitals(shortcut.ButtonLocalization);
            list.AddBlueButton(caption, TextAnchor.UpperCenter, 0, -height, width, ButtonHeight, 12).Clicked = shortcut.ButtonPressed;
            height += ButtonHeight + 1;
        }
        return height;
    }

    static Shortcut? ToSeller(PutItemMenuOptions options)
    {
        var seller = SellerManager.Instance;
        bool isAnythingWelcome = options is { IsItemFromBattleNeeded: null, IsRewardSuitable: null };
        return !options.DenySellerButton && seller.IsSellerUnlocked
            && (isAnythingWelcome || seller.HasRewardToSell(options.IsItemFromBattleNeeded, options.IsRewardSuitable))
            ? new Shortcut("menu.trader.caption", static () => ShopMenu.Open(ShopMenu.OpenState.Seller, MenuManager.PresentMenuOptions.HideTopMenu))
            : null;
    }

    static Shortcut? ToBattle(PutItemMenuOptions options)
    {
        if (options.IsItemFromBattleNeeded is not { } isNeeded || MissionsStorage.Instance.FindMissionForItemSearch(isNeeded) is not { } mission)
            return null;
        return new Shortcut("gui.btn.tobattle", () => EnterTheBattleMenu.LeadTo(mission, openInfo: true));
    }

    /// <summary>No way to the seller when the shop is open already.</summary>
    static Shortcut? ToShop(PutItemMenuOptions options) => options.DenySellerButton
        ? null
        : new Shortcut("gui.menu.putitem.openShop", () => ShopMenu.Open(options.ShopPlace, MenuManager.PresentMenuOptions.HideTopMenu));

    static Shortcut? ToTimeBoxes(PutItemMenuOptions options) =>
        !options.DenyTimeBoxButton && TimeBoxes.Instance is { IsFeatureAvailable: true, CanClaim: true }
            ? new Shortcut("gui.menu.putitem.findItem", static () => TimeBoxesMenu.Open(MenuManager.PresentMenuOptions.HideTopMenu))
            : null;
}
