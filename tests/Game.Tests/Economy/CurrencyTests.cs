namespace Skelmoor.Tests;

/// <summary>Checks that a new currency wasn't forgotten anywhere.</summary>
public sealed class CurrencyTests : EngineTest
{
    /// <summary>
    /// Currencies without a bar: spins are only shown with the time boxes, and gifts are opened on the map. A price in them would have no
    /// colour or no icon.
    /// </summary>
    static readonly InGameCurrencies[] withoutBar = [InGameCurrencies.Spins, InGameCurrencies.XmasGifts];

    public static TheoryData<InGameCurrencies> All => [.. MoneyManager.AllCurrencies];
    public static TheoryData<InGameCurrencies> WithBar => [.. MoneyManager.AllCurrencies.Except(withoutBar)];

    public CurrencyTests() => FreshStart.LoadContent();

    [Theory]
    [MemberData(nameof(All))]
    public void A_currency_has_its_texts(InGameCurrencies currency)
    {
        LocalizationManager.Instance.Apply(Assets.ReadBytes("texts/localization.json"), Language.English);
        string[] keys = [$"gui.menu.{currency}", $"gui.menu.Currencies.{currency}.description", $"gui.warning.no.{currency}"];
        Assert.DoesNotContain(keys, key => !Texts.Contains(key));
    }

    [Theory]
    [MemberData(nameof(WithBar))]
    public void A_currency_with_a_bar_can_be_shown_flown_and_bought(InGameCurrencies currency)
    {
        Assert.True(Assets.TryGetSprite(Icons.GetSpriteName(currency), out _));
        Assert.NotEqual(0, Colors.GetPaletteIndexForCurrency(currency));

        // These throw if the currency is missing.
        RewardPanel.CurrencyToResource(currency);
        var rewardType = FlyingRewardAnimator.GetRewardTypeFromCurrency(currency);
        Assert.NotNull(new SceneObject("rewards").Add<RewardPanel>().GetImageForRewardType(rewardType));

        var menus = FlightTests.CreateMenuManager();
        MoneyManager.Instance.AddCurrency(currency, 7);
        menus.AddBars(MenuManager.CurrencyToBarType(currency));
        var bar = menus.Object.GetInChildren<CurrencyBar>(includeInactive: true).Single();
        // the bar of a seasonal event is hidden at other times
        bar.Object.Active = true;
        Frames(1);
        Assert.Equal("7", bar.Object.GetInChildren<TextV2>()[0].Text);

        menus.FlyingMoney.AnimateCurrency(new(Vector3.Zero), destPos: null, amount: 1, currency);
        new ShopMenu().Init(currency);
    }
}
