/*
 * Asks the player to confirm or decline a purchase and reports the answer through a callback.
 * Build lays out the window with empty texts, Init fills in the product, price and callback, and
 * Show arms the report for when the window has hidden. The pay button records a yes before
 * closing; closing by the cancel button leaves the answer at no. Nothing is delivered or charged
 * here, so that is up to the callback.
 */
namespace Skelmoor;

/// <summary>Replaces the window of a store: shows the product and the price, and says that no real money is involved.</summary>
public sealed class PlayMoneyMenu : WindowMenu
{
    const float Width = 340, Height = 176, Border = 14, Top = 24, ButtonWidth = 152, ButtonHeight = 46;

    Caption title = null!;
    RewardPanel goods = null!;
    GreenButton buttonPay = null!;
    Action<bool> onClosed = null!;
    bool isPaid;

    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.LeavePreviousBars;

    /// <param name="onAnswered">called after the window has closed, with whether the player paid</param>
    public void Init(Product product, string price, Action<bool> onAnswered)
    {
        // Needs the controls that Build creates, which are null before it has run.
        title.Text = ProductsManager.GetTitleForProduct(product).ToLocalUpper();
        goods.Set(product.Reward);
        buttonPay.Text.Text = price;
        onClosed = onAnswered;
    }

    protected override void Build(SceneObject content)
    {
        // The paper takes the width left beside the tray: 340 - 2 * 14 - 100 - 8 = 204, where 8 is
        // the gap between them.
        const float trayWidth = 100, trayHeight = 80, paperWidth = Width - 2 * Border - trayWidth - 8;
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, 0, Width, Height);
        var tray = window.AddSunkenPanel(TextAnchor.UpperLeft, Border, -Top, trayWidth, trayHeight);
        tray.AddLight(Color.FromHex("ffe0a0"), TextAnchor.MiddleCenter, 0, 0, scale: 0.7f);

        var container = tray.AddRect("goods", TextAnchor.MiddleCenter, 0, 0, 0, 0).Object;
        container.Scale = new Vector2(1.3f);
        goods = container.Add<RewardPanel>();

        var paper = window.AddPaper(TextAnchor.UpperRight, -Border, -Top, paperWidth, trayHeight);
        paper.AddPaperHeading(Texts.Get("store.playMoney.heading"), TextAnchor.UpperLeft, 10, -15, paperWidth - 20);
        paper.AddSentence(Texts.Get("store.playMoney.text"), TextAnchor.UpperLeft, 10, -25, paperWidth - 20, TextColorPalette.OnPaper);

        title = window.AddTitle("", width: 210);
        ButtonClose = window.AddCloseButton();

        string cancelText = Texts.GetUpper("store.playMoney.cancel");
        window.AddBlueButton(cancelText, TextAnchor.LowerLeft, Border, 17, ButtonWidth, ButtonHeight).Clicked = RaiseMenuClosed;
        buttonPay = window.AddGreenButton("", TextAnchor.LowerRight, -Border, 17, ButtonWidth, ButtonHeight, size: 20);
        buttonPay.IsPriced = true;
        buttonPay.Clicked = Pay;
    }

    public override void Focus() => EventSystem.Select(buttonPay.Object);

    public override void Show()
    {
        base.Show();
        // Clears the answer of an earlier showing, which would otherwise count as a payment if the
        // player now cancels.
        isPaid = false;
        // The lambda reads both fields when it runs, not here, so it sees the value that Pay sets
        // later.
        WhenHidden(() => onClosed(isPaid));
    }

    void Pay()
    {
        // Has to come before closing, since the callback reads it once the window has hidden.
        isPaid = true;
        RaiseMenuClosed();
    }
}
