using Skelmoor.Services;

namespace Skelmoor.Tests;

public sealed class ShopVideoTests : OnMapTest
{
    [Fact]
    public void The_shops_advert_gives_its_reward_once_and_its_pause_survives_a_restart()
    {
        int before = Wallet.Prem;
        ShopMenu.Open(ShopMenu.OpenState.Prem);

        var video = WaitFor<ShopMenu>().Object.GetInChildren<ShopVideo>().Single();
        // an advert that is closed early gives nothing, and another can follow at once
        video.OnClick();
        Seconds(1);
        Press(Key.Escape);
        Seconds(3);
        Assert.Equal((before, true), (Wallet.Prem, ShopVideo.IsRewardToClaim));

        // only the first of these clicks shows an advert
        for (int attempt = 0; attempt < 2; attempt++)
        {
            video.OnClick();
            video.OnClick();
            Seconds(3);
        }

        int after = before + ShopVideo.Amount;
        Assert.Equal((after, after), (Wallet.Prem, Wallet.CurrencyVisualAmount(InGameCurrencies.Prem)));
        Preferences.Reload();
        KillAndStart();
        Assert.InRange(TessikAdManager.Instance.ShopVideoTime(), 240, TessikAdManager.ShopCooldownSeconds);
    }

    [Fact]
    public void An_advert_that_has_played_to_the_end_pays_even_if_the_game_is_closed_before_the_advert()
    {
        int before = Wallet.Prem;
        ShopMenu.Open(ShopMenu.OpenState.Prem);
        WaitFor<ShopMenu>().Object.GetInChildren<ShopVideo>().Single().OnClick();
        Seconds(AdvertCard.Seconds + 0.2f);
        Assert.True(AdvertCard.IsOpen);

        Game.Quit();
        KillAndStart();
        Assert.Equal(before + ShopVideo.Amount, Wallet.Prem);
    }
}
