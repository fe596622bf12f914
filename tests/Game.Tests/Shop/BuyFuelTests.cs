namespace Skelmoor.Tests;

/// <summary>A can costs 6 coins.</summary>
public sealed class BuyFuelTests : HudTest
{
    const int UntilAllHasLanded = 240;

    BuyFuelMenu Open(int missing)
    {
        Tank.Remove(missing);
        Tap(Screens.StaminaBar!);
        Frames(40);
        return Assert.IsType<BuyFuelMenu>(Screens.CurrentMenu);
    }

    static GreenButton? Find(BuyFuelMenu pump, string caption) =>
        pump.Object.GetInChildren<GreenButton>().FirstOrDefault(it => it.Running && it.TextOrNull?.Text == caption);

    [Fact]
    public void Missing_fuel_is_paid_once_however_fast_the_player_clicks_and_flies_to_the_bar()
    {
        var buy = Find(Open(missing: 8), "48")!;
        Tap(buy);
        buy.Clicked!();
        Assert.Equal((52, 120, 112), (Wallet.Coins, Tank.Stamina, Tank.StaminaVisual));
        Frames(UntilAllHasLanded);
        Assert.Null(Screens.CurrentMenu);
        Assert.Equal(["120/120"], Read(Screens.StaminaBar!));
    }

    [Fact]
    public void The_price_follows_the_tank_and_who_cannot_pay_stays()
    {
        var pump = Open(missing: 20);
        Tap(Find(pump, "120")!);
        Frames(20);
        Assert.Equal((100, 100, true), (Wallet.Coins, Tank.Stamina, pump.IsShowing));
        Tank.Add(19);
        Assert.NotNull(Find(pump, "6"));

        Tank.Add(1);
        Assert.Null(Find(pump, "6"));
        Tap(Find(pump, "OK")!);
        Assert.Equal((100, false), (Wallet.Coins, pump.IsShowing));
    }

    [Theory]
    [InlineData(true, 105)]
    [InlineData(false, 100)]
    public void Only_an_advert_that_is_heard_out_brings_fuel(bool isHeardOut, int fuel)
    {
        Tap(Find(Open(missing: 20), "+5 DIESEL")!);
        Frames(30);
        if (!isHeardOut)
        {
            Press(Key.Escape);
        }
        Frames(120 + UntilAllHasLanded);
        Assert.Equal((fuel, fuel, 100), (Tank.Stamina, Tank.StaminaVisual, Wallet.Coins));
        Assert.DoesNotContain(Lines, static line => line.Contains("in stash, requested"));
    }

    [Fact]
    public void After_three_adverts_the_pump_rests()
    {
        var pump = Open(missing: 60);
        for (int i = 0; i < 3; i++)
        {
            Tap(Find(pump, "+5 DIESEL")!);
            Frames(120 + UntilAllHasLanded);
        }
        var advert = Find(pump, "+5 DIESEL")!;
        Tap(advert);
        Frames(120 + UntilAllHasLanded);
        Assert.Equal((75, true), (Tank.Stamina, advert.IsGray));
        Assert.Contains(advert.Object.GetInChildren<TextV2>(), static it => it.Text.StartsWith("again in ", StringComparison.Ordinal));
    }
}
