namespace Skelmoor.Workbench;

/// <summary>Opens boxes, takes free products, and buys units on offer as soon as possible.</summary>
sealed class Shopping : Goal
{
    public override int Order => 25;

    static bool HasBoxOrFreeDeal =>
        Shop.Instance.HasUnopenedAssistantPacks || SellerManager.Instance is { IsSellerUnlocked: true, HasFreeDeal: true };

    public override bool Begin() => HasBoxOrFreeDeal && Player.Press(MapController.Instance.Buttons.ShopButton);

    public override bool HandleScreen(CommonMenu screen)
    {
        if (screen is OfferMenu)
            return Player.PressPrice(screen.Object);
        if (screen is not ShopMenu)
            return false;

        var cards = screen.Object.GetInChildren<QuestRewardCard>();
        if (PressOnCard("gui.btn.open"))
            return true;

        return SellerManager.Instance.HasFreeDeal && PressOnCard("gui.btn.free");

        bool PressOnCard(string key)
        {
            string words = Texts.GetUpper(key);
            var card = cards.Find(it => HasText(it.Object, words));
            var button = card?.Object.GetInChildren<GreenButton>().Find(it => HasText(it.Object, words));
            return Player.Press(button);
        }
    }

    static bool HasText(SceneObject item, string text) => item.GetInChildren<TextV2>().Exists(it => it.Text == text);
}
