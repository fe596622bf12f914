using Skelmoor.Workbench;

namespace Skelmoor.Tests;

public sealed class FlightsUnderWindowTests : OnMapTest
{
    static IEnumerable<string> Problems => HidingCheck.Run(PageLayout.Read()).Select(it => it.Problem);

    [Fact]
    public void A_window_opens_over_flying_rewards_and_the_layout_check_finds_any_above_it()
    {
        const string flyingReward = "flying reward";
        Wallet.AddCurrencyToStash(InGameCurrencies.Coins, 400);
        Menus.FlyingMoney.AnimateCurrency(new(Menus.Object.WorldPosition), destPos: null, 400, InGameCurrencies.Coins);
        Seconds(0.2f);
        Menus.Present<PVPLeaguesMenu>(menu => menu.Init(currentLeague: 4, currentRank: 2, seasonEnds: 0, roomEnds: 0));
        Seconds(0.4f);
        Assert.DoesNotContain(Problems, it => it.Contains(flyingReward, StringComparison.Ordinal));

        // above all windows
        Menus.FlyingMoney.Object.SiblingIndex = int.MaxValue;
        Assert.Contains(Problems, it => it.Contains(flyingReward, StringComparison.Ordinal));
    }
}
