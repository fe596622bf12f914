using Skelmoor.Debugging;

namespace Skelmoor.Tests;

/// <summary>The safe in the shop and on the map.</summary>
public sealed class SafeTests : OnMapTest
{
    static SafeManager Safe => SafeManager.Instance;

    [Theory]
    [InlineData(0, true, false, false)]
    [InlineData(10, true, false, false)]
    [InlineData(5000, false, true, false)]
    [InlineData(5000, true, true, true)]
    public void The_safe_can_be_opened_when_it_contains_enough_and_the_player_can_pay(int safeCoins, bool canPay, bool isAsked, bool opens)
    {
        Safe.TakeCoinsFromSafe();
        Safe.AddCoinsToSafe(safeCoins);

        if (canPay)
            Give($"{SafeManager.Cost}");

        int coins = Wallet.Coins;
        int prem = Wallet.Prem;
        ShopMenu.Open(ShopMenu.OpenState.Items);
        WaitFor<ShopMenu>();
        SafeMenu.BuyButtonClick();
        Assert.Equal(isAsked, Menus.CurrentMenu is BuyMenu);

        if (isAsked)
        {
            // in the first second of a question that opens by itself, Enter doesn't pay
            Seconds(1.1f);
            Press(Key.Enter, frames: 2);
        }

        WaitFor<ShopMenu>();
        WholeGame.RunUntil(() => Menus.FlyingMoney.IsIdle);

        var expected = opens ? (0, coins + safeCoins, prem - SafeManager.Cost.CurrencyAmount) : (safeCoins, coins, prem);
        Assert.Equal(expected, (Safe.Coins, Wallet.CoinsVisual, Wallet.Prem));
    }

    [Fact]
    public void The_safe_is_only_visible_on_the_map_while_coins_fly_into_it()
    {
        var bar = MapController.Instance.Buttons.SafeBar.Object.Require<CanvasGroup>();
        var marker = MapController.Instance.Buttons.ShopButton.Face.Children[^1];

        // marks the shop's button; the mark gives way to the safe
        Give("shop_box1 1");
        Seconds(0.5f);
        Assert.Equal((0, true), (bar.Opacity, marker.Active));
        Safe.AddToStash(30);
        Menus.FlyingMoney.AnimateSafeCoins(new FlyingMoney.AnimPosition(default(System.Numerics.Vector3)), 30);
        Seconds(1);
        Assert.Equal((1, false), (bar.Opacity, marker.Active));
        Seconds(3);
        Assert.Equal((0, true, false), (bar.Opacity, marker.Active, Menus.IsBarInFront(MenuManager.Bar.SafeBar)));
    }
}
