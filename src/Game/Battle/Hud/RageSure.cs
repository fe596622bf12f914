namespace Skelmoor;

/// <summary>
/// The offer of the <see cref="RageBar"/>, over the pause: full rage at once, which is also the price of the roof gun, if there is one.
/// </summary>
public sealed class RageSure : WindowMenu
{
    const float Width = 340, Height = 208;

    RageBar bar = null!;
    GreenButton payButton = null!;
    CountingText premBar = null!;

    public void Init(RageBar rageBar) => bar = rageBar;

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -4, Width, Height);
        window.AddTitle(Texts.GetUpper("gui.battle.rageOffer.title"));
        AddOfferInfo(window.AddRaisedPanel(TextAnchor.UpperCenter, 0, -22, Width - 28, 112));
        window.AddAdvertButton(Texts.GetUpper("btn.watch"), TextAnchor.LowerLeft, 14, 16, 152, 50, size: 14).Clicked =
            () => bar.OnClickvideoSure();
        payButton = window.AddPriceButton(InGameCurrencies.Prem, RageBar.PremPrice, TextAnchor.LowerRight, -14, 16, 152, 50);
        payButton.Clicked = () => bar.OnClickSure();
        ButtonClose = window.AddCloseButton();
        FullscreenCloseButtonClicked = OnClick;
    }

    void AddOfferInfo(SceneObject panel)
    {
        const float left = 108, width = 190;
        panel.AddLight(Color.FromHex("ffab58"), TextAnchor.MiddleLeft, 52, 2, scale: 1.25f);

        if (GameController.Instance.BattleMode.HasRoofGun)
            panel.AddIcon("items/special_minigun", TextAnchor.MiddleLeft, 52, 6, scale: 1.8f);
        else
            panel.AddIcon(CostMana.GetIconName(WaterManager.Resource.Rage), TextAnchor.MiddleLeft, 52, 2, scale: 3);

        panel.AddBar("rage", $"{WaterManager.MaxRage}", TextAnchor.UpperLeft, left + 6, -13, width - 6, 15)
            .WithIcon(CostMana.GetIconName(WaterManager.Resource.Rage), scale: 1.45f).Value = 1;
        panel.AddSentence(Texts.Get("quest.GainRage.Video"), TextAnchor.UpperLeft, left, -36, width);
        panel.AddSentence(
            Texts.Get("gui.battle.rageOffer.owned"), TextAnchor.LowerRight, -78, 19, paletteIndex: TextColorPalette.FaintNote);
        premBar = panel.AddAmountBar("icons/award_prem", 0, TextAnchor.LowerRight, -14, 10, width: 58, Colors.PremPaletteIndex);
    }

    public override void Show()
    {
        base.Show();
        premBar.Amount = MoneyManager.Instance.Prem;
        TessikAnalyticsManager.DesignEvent("Ad", "impression", RageBar.AdPlacement);
        TessikAnalyticsManager.Instance.AppFunShow(RageBar.AdButton, extras: "");
    }

    /// <summary>Selects the button that pays, so that the enter key presses it.</summary>
    public override void Focus() => EventSystem.Select(payButton.Object);

    /// <summary>Closes the offer without taking it.</summary>
    public void OnClick() => RaiseMenuClosed();
}
