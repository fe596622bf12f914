using Skelmoor.Debugging;

namespace Skelmoor.Tests;

/// <summary>This week's event as the player meets it, from the map's button to the final prize.</summary>
public sealed class WeekScreenTests : OnMapTest
{
    static WeeklyEventManager Events => WeeklyEventManager.Instance;

    static int Tickets => Wallet.CurrencyAmount(InGameCurrencies.Tickets);

    WeeklyEventMenu Open()
    {
        Tap(MapController.Instance.Buttons.EventButton);
        var menu = WaitFor<WeeklyEventMenu>();
        Seconds(4);
        return menu;
    }

    [Fact]
    public void An_attempt_costs_a_ticket_leads_back_to_the_list_and_its_prize_comes_once()
    {
        Assert.False(MapController.Instance.Buttons.EventButton.Running);
        FeaturesLocker.Instance.ClaimFeature(WeeklyEventManager.FeatureKey);
        Seconds(2);
        var menu = Open();
        int tickets = Tickets;
        Assert.True(Menus.TicketsBar!.Running);
        Tap(menu.StartButton);
        WholeGame.PlayUntil(static () => GameController.Instance.Exists());
        Seconds(5);
        var mode = (BaseEventController)GameController.Instance.BattleMode;
        mode.FellBase();
        var result = WaitFor<WeeklyBattleMenu>();
        WholeGame.PlayUntil(() => result.ButtonOk.Running);
        Tap(result.ButtonOk);
        WholeGame.PlayUntil(static () => MapController.Instance.Exists());
        WaitFor<WeeklyEventMenu>();
        Seconds(3);
        Assert.Equal(tickets - 1, Tickets);
        Assert.Contains(Menus.CurrentMenu!.Object.GetInChildren<PlaceRow>(), static row => row.Shown.IsMe);

        Press(Key.Escape);
        ConfigAndDateLoader.Instance.SkipAhead(TimeSpan.FromDays(8));
        Seconds(3);
        Open();
        WaitFor<WeeklyEventRewardMenu>().OnBackKeyPressed();
        Seconds(3);
        Assert.False(Events.CanClaimRewardByTop);
        Assert.IsType<WeeklyEventMenu>(Menus.CurrentMenu);
    }
}
