namespace Skelmoor.Workbench;

/// <summary>Opens boxes, takes what costs nothing, and buys units on offer as soon as possible.</summary>
sealed class Shopping : Goal
{
    public override int Order => 25;

    static bool HasReason =>
        Shop.Instance.HasUnopenedAssistantPacks || SellerManager.Instance is { IsSellerUnlocked: true, HasFreeDeal: true };

    public override bool Begin() => HasReason && Player.Press(MapController.Instance.Buttons.ShopButton);

    public override bool GoOn(CommonMenu screen)
    {
        if (screen is OfferMenu)
            return Player.PressPrice(screen.Object);
        if (screen is not ShopMenu)
            return false;
        var cards = screen.Object.GetInChildren<QuestRewardCard>();
        return FindCard("gui.btn.open") || SellerManager.Instance.HasFreeDeal && FindCard("gui.btn.free");

        bool FindCard(string key)
        {
            string words = Texts.Capitals(key);
            var card = cards.Find(it => it.Object.GetInChildren<TextV2>().Exists(text => text.Text == words));
            return Player.Press(card?.Object.GetInChildren<GreenButton>()
                .Find(it => it.Object.GetInChildren<TextV2>().Exists(text => text.Text == words)));
        }
    }
}
