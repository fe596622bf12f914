namespace Skelmoor.Tests;

public sealed class WidgetTests() : TouchTest(new TwoFingerInputModule())
{
    /// <summary>Adds a button from 100 to 200 on both axes, with its content centred.</summary>
    GreenButton AddButton(GreenButton? button = null)
    {
        var plate = AddPlate(100, 100, 100, 100);
        plate.AddRect("face", TextAnchor.MiddleCenter, 0, 5, 20, 20);
        return plate.Add(button ?? new GreenButton());
    }

    static MoneyManager Wallet => MoneyManager.Instance;

    static void SetWallet(InGameCurrencies currency, int amount)
    {
        Wallet.CleanupBeforeOnLoad();
        Wallet.AddCurrency(currency, amount);
    }

    static float GetContentY(GreenButton button) => button.Face.Rect.AnchoredPosition.Y;

    [Fact]
    public void A_portrait_that_is_greyed_before_it_shows_appears_grey()
    {
        var tile = AddPlate(600, 300, 60, 60);
        tile.Active = false;

        var portrait = Portrait.AddTo(tile, new SkinnedCreature(CreatureType.h_naked, 0));
        portrait.IsGrey = true;
        tile.Active = true;
        Assert.Same(Portrait.GreyMaterial, portrait.Object.Require<FigureRenderer>().Material);
    }

    [Fact]
    public void The_content_of_a_button_sinks_under_the_finger_and_rises_in_a_tenth_of_a_second()
    {
        int clicks = 0;
        var button = AddButton(new GreenButton { Clicked = () => clicks++ });
        Clock.Scale = 0;
        Hand.Press(150, 150);
        Assert.Equal(2, GetContentY(button));
        Assert.True(button.ContentDown);

        // off the button
        Hand.MoveBy(100, 0).Wait(7);
        Assert.Equal(5, GetContentY(button));
        Assert.False(button.ContentDown);

        Hand.MoveBy(-100, 0);
        Assert.Equal(2, GetContentY(button));

        Hand.Release().Wait();
        Assert.InRange(GetContentY(button), 2.1f, 4.9f);

        Hand.Press(150, 150).Release().Wait(7);
        Assert.Equal((5, 2), (GetContentY(button), clicks));
    }

    [Fact]
    public void A_button_that_is_hidden_while_it_is_held_reappears_unpressed()
    {
        var button = AddButton();
        Hand.Press(150, 150);
        button.Object.Active = false;
        button.Object.Active = true;
        Assert.Equal(5, GetContentY(button));
        Assert.False(button.ContentDown);
    }

    [Fact]
    public void A_buttons_content_does_not_sink_while_it_is_disabled_or_its_owner_moves_it()
    {
        var button = AddButton(new GreenButton { Interactable = false });
        Hand.Press(150, 150);
        Assert.Equal(5, GetContentY(button));
        Hand.Release();
        button.Interactable = true;
        button.ManualControl = true;
        Hand.Press(150, 150).Release();
        Assert.Equal(5, GetContentY(button));
        button.ManualControl = false;
        button.DenyContentUp = true;
        Hand.Press(150, 150).Release().Wait(10);
        Assert.Equal(2, GetContentY(button));
    }

    [Fact]
    public void A_button_glows_only_while_it_can_be_paid_for_and_pressed()
    {
        SetWallet(InGameCurrencies.Coins, 100);

        var price = new SceneObject("price", Canvas).Add<CostNameplate>();
        price.SetCost(InGameCurrencies.Coins, 100);

        var button = AddButton(new GreenButton { CostNameplate = price });
        Assert.Null(button.Glow);
        button.RequireGlow = true;

        bool Glows() => button.Glow!.Object.ActiveInTree;

        Assert.True(Glows());

        Wallet.RemoveCurrency(InGameCurrencies.Coins, 1);
        Assert.False(Glows());
        Wallet.AddCurrency(InGameCurrencies.Coins, 1);
        Assert.True(Glows());

        price.SetCost(InGameCurrencies.Coins, 101);
        Assert.False(Glows());
        price.SetCost(InGameCurrencies.Coins, 99);
        Assert.True(Glows());

        Hand.Press(150, 150);
        Assert.False(Glows());
        Hand.Release();
        Assert.True(Glows());

        button.IsGray = true;
        Assert.False(Glows());
        Assert.Same(Materials.UILocked, button.Image!.Material);
        button.IsGray = false;
        Assert.True(Glows());
        Assert.Null(button.Image.Material);
    }

    [Fact]
    public void The_glow_of_a_button_keeps_the_frame_rate_high_only_while_it_runs()
    {
        var button = AddButton();
        // a glow without a size has nothing to draw
        button.Object.Rect.SizeDelta = default;
        button.RequireGlow = true;

        bool IsFrameRateHigh() => FpsManager.Instance.RequestsToString().Contains(nameof(GreenGlow));

        Frames(3);
        Assert.False(IsFrameRateHigh());
        button.Object.Rect.SizeDelta = new(100);
        Frames(2);
        Assert.True(IsFrameRateHigh());
        button.RequireGlow = false;
        Assert.False(IsFrameRateHigh());
    }

    /// <summary>A price of 5, while one of the coins in the wallet is still flying to the bar.</summary>
    [Theory]
    [InlineData(InGameCurrencies.Coins, 6, true, Colors.CoinsPaletteIndex)]
    [InlineData(InGameCurrencies.Coins, 5, false, Colors.WarningRedPaletteIndex)]
    // premium currency can be bought everywhere, so its prices never warn
    [InlineData(InGameCurrencies.Prem, 5, false, Colors.PremPaletteIndex)]
    public void A_price_warns_until_the_last_coin_has_arrived(InGameCurrencies currency, int ownedAmount, bool hasEnough, int paletteIndex)
    {
        SetWallet(currency, ownedAmount - 1);
        Wallet.AddCurrencyToStash(currency, 1);

        var text = new SceneObject("price", Canvas).Add<TextV2>();
        var price = text.Object.Add<CostNameplate>();
        price.SetCost(currency, 5);
        Assert.Equal(hasEnough, price.HasEnoughCurrency);
        Assert.Equal(paletteIndex, text.PaletteIndex);

        text.Object.Active = false;
        Wallet.AddCurrencyFromStash(currency, 1);
        Assert.Equal(hasEnough, price.HasEnoughCurrency);

        text.Object.Active = true;
        Assert.True(price.HasEnoughCurrency);
        Assert.NotEqual(Colors.WarningRedPaletteIndex, text.PaletteIndex);
    }

    [Fact]
    public void A_counting_text_ends_at_the_last_amount_it_was_given()
    {
        var text = new SceneObject("amount", Canvas).Add<TextV2>();
        var countingText = text.Object.Add(new CountingText { Amount = 1000 });
        Assert.Equal("1 000", text.Text);
        countingText.Amount = 2000;
        Frames(10);
        Assert.InRange(int.Parse(text.Text.Replace(" ", "")), 1001, 1999);
        countingText.Amount = 1234567;
        Frames(40);
        Assert.Equal(("1 234 567", Vector2.One), (text.Text, text.Object.Scale));
    }

    [Fact]
    public void A_section_selector_shows_one_section_at_a_time()
    {
        var selector = new SceneObject("selector").Add<SectionSelector>();
        for (int i = 0; i < 3; i++)
            new SceneObject("section", selector.Object);

        int Show(int index)
        {
            selector.ActiveSectionIndex = index;
            return selector.ActiveSectionIndex;
        }

        // there is no section 3, and -1 hides all
        Assert.Equal([1, 1, -1, 2], new[] { 1, 3, -1, 2 }.Select(Show));

        selector.Enabled = false;
        Assert.Equal(2, Show(0));

        selector.Object.Active = false;
        Assert.Equal(-1, selector.ActiveSectionIndex);
    }

    [Fact]
    public void A_touch_elsewhere_closes_the_settings_menu()
    {
        var gear = AddPlate(25, 325, 50, 50).Add<Button>();
        gear.Object.Rect.Pivot = new(0.5f);

        var panel = AddPlate(0, 100, 50, 200);
        var menu = panel.Add(new DropDownMenu { SettingsButton = gear, Panel = panel.Rect });
        Frames(1);
        Assert.Equal(new(50, 0), panel.Rect.Size);

        Hand.Press(25, 325).Release().Wait(20);
        Assert.Equal(new(50, 200), panel.Rect.Size);
        Assert.Equal(45, gear.Object.Angle);
        Assert.True(menu.IsOpen);

        Hand.Press(25, 200).Release().Wait();
        Assert.True(menu.IsOpen);

        Hand.Press(300, 200).Release().Wait(20);
        Assert.Equal(new(50, 0), panel.Rect.Size);
        // the angle of a closed menu
        Assert.Equal(90, gear.Object.Angle);
        Assert.False(menu.IsOpen);
    }
}
