namespace Skelmoor.Tests;

/// <summary>The window that sells fuel, at 6 coins per unit.</summary>
public sealed class BuyFuelTests : HudTest
{
    /// <summary>Frames until the purchased fuel has flown to its bar.</summary>
    const int FlightFrames = 240;

    /// <summary>Frames of the longest advert.</summary>
    const int AdvertFrames = 210;

    /// <summary>Removes this much fuel from the full tank, and opens the window.</summary>
    BuyFuelMenu Open(int missingFuel)
    {
        Tank.Remove(missingFuel);
        Tap(Menus.StaminaBar!);
        Frames(40);
        return Assert.IsType<BuyFuelMenu>(Menus.CurrentMenu);
    }

    static GreenButton? Find(BuyFuelMenu window, string caption) =>
        window.Object.GetInChildren<GreenButton>().FirstOrDefault(it => it.IsActiveInScene && it.TextOrNull?.Text == caption);

    [Fact]
    public void A_double_click_buys_the_missing_fuel_only_once()
    {
        var buyButton = Find(Open(missingFuel: 8), "48")!;
        Tap(buyButton);
        buyButton.Clicked!();

        // the eight units are paid and in the tank, but the bar doesn't show them yet
        Assert.Equal((52, 120, 112), (Wallet.Coins, Tank.Stamina, Tank.StaminaVisual));
        Frames(FlightFrames);
        Assert.Null(Menus.CurrentMenu);
        Assert.Equal(["120/120"], Read(Menus.StaminaBar!));
    }

    [Fact]
    public void The_price_depends_on_the_missing_fuel_and_the_window_stays_open_if_the_player_cannot_pay()
    {
        var window = Open(missingFuel: 20);
        Tap(Find(window, "120")!);
        Frames(20);
        Assert.Equal((100, 100, true), (Wallet.Coins, Tank.Stamina, window.IsShowing));
        Tank.Add(19);
        Assert.NotNull(Find(window, "6"));

        Tank.Add(1);
        Assert.Null(Find(window, "6"));
        Tap(Find(window, "OK")!);
        Assert.Equal((100, false), (Wallet.Coins, window.IsShowing));
    }

    [Theory]
    [InlineData(true, 105)]
    [InlineData(false, 100)]
    public void Only_an_advert_watched_to_the_end_gives_fuel(bool isWatched, int fuel)
    {
        Tap(Find(Open(missingFuel: 20), "+5 DIESEL")!);
        Frames(30);

        if (!isWatched)
            Press(Key.Escape); // closes the advert

        Frames(AdvertFrames + FlightFrames);
        Assert.Equal((fuel, fuel, 100), (Tank.Stamina, Tank.StaminaVisual, Wallet.Coins));
        Assert.DoesNotContain(Lines, line => line.Contains("in stash, requested"));
    }

    [Fact]
    public void After_three_adverts_for_fuel_there_is_a_pause()
    {
        var window = Open(missingFuel: 60);
        for (int i = 0; i < 3; i++)
        {
            Tap(Find(window, "+5 DIESEL")!);
            Frames(AdvertFrames + FlightFrames);
        }

        // the fourth does nothing
        var advertButton = Find(window, "+5 DIESEL")!;
        Tap(advertButton);
        Frames(AdvertFrames + FlightFrames);
        Assert.Equal((75, true), (Tank.Stamina, advertButton.IsGray));
        Assert.Contains(advertButton.Object.GetInChildren<TextV2>(), it => it.Text.StartsWith("again in ", StringComparison.Ordinal));
    }
}
