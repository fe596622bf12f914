using Skelmoor.SaveGame;

namespace Skelmoor.Tests;

/// <summary>Amounts that the player owns immediately but sees only when their icons arrive.</summary>
public sealed class StashTests : EngineTest
{
    readonly StashedAmount coins = new("coins", "Wallet", max: () => 100);
    readonly List<string> events = [];

    public StashTests()
    {
        coins.ActualChanged += (current, delta) => events.Add($"held {current} {delta}");
        coins.VisualChanged += (current, delta) => events.Add($"shown {current} {delta}");
    }

    [Fact]
    public void An_amount_is_owned_immediately_and_shown_when_its_icons_land()
    {
        coins.Add(20);
        coins.AddToStash(80);
        coins.Remove(50);
        coins.Reveal(30);
        // only 50 are left to show
        coins.Reveal(60);
        Assert.Equal(
            ["held 20 20", "shown 20 20", "held 100 80", "held 50 -50", "shown -30 -50", "shown 0 30", "shown 50 50"], events);
        Assert.Equal(["Wallet: not enough coins in stash, requested 60, in stash 50"], Lines);
    }

    [Fact]
    public void An_amount_stays_between_0_and_its_maximum()
    {
        coins.Add(95);
        coins.AddToStash(10);
        Assert.Equal((100, 5), (coins.Actual, coins.Stash));
        Assert.Equal("coins: can't remove 101 from 100", Assert.Throws<InvalidOperationException>(() => coins.Remove(101)).Message);
        Assert.Throws<InvalidOperationException>(() => coins.Add(-1));
        Assert.Equal((100, 5), (coins.Actual, coins.Stash));
    }

    [Fact]
    public void A_listener_that_throws_does_not_stop_the_others()
    {
        coins.ActualChanged += (_, _) => throw new InvalidOperationException("no bar");
        coins.Add(5);
        TakeError();
        Assert.Equal("shown 5 5", events[^1]);
    }

    [Fact]
    public void A_save_contains_amounts_that_are_not_shown_yet()
    {
        MoneyManager wallet = new(), loadedWallet = new();
        wallet.AddCurrency(InGameCurrencies.XmasGifts, 3);
        wallet.AddCurrencyToStash(InGameCurrencies.Coins, 40);

        var saver = new SaveGameJsonSaver();
        wallet.OnSave(saver, saver);
        Assert.Equal(3, (int?)saver.JsonObject["MoneyManager.xmasgifts_acc"]);
        loadedWallet.OnLoad(SaveGameLoaders.Default, SaveGameJsonLoader.FromServerJsonObject(saver.JsonObject));
        Assert.Equal((40, 40), (loadedWallet.Coins, loadedWallet.CoinsVisual));
    }
}
