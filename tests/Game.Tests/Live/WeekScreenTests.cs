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

    BaseEventController SetOff()
    {
        Tap(Open().StartButton);
        WholeGame.PlayUntil(static () => GameController.Instance is { Tick: > 0 });
        return (BaseEventController)GameController.Instance.BattleMode;
    }

    void LeaveResult()
    {
        var result = WaitFor<WeeklyBattleMenu>();
        WholeGame.PlayUntil(() => result.ButtonOk.Running);
        Tap(result.ButtonOk);
        WholeGame.PlayUntil(static () => MapController.Instance.Exists());
        WaitFor<WeeklyEventMenu>();
    }

    [Fact]
    public void A_score_survives_a_restart_and_its_place_slips_overnight()
    {
        FeaturesLocker.Instance.ClaimFeature(WeeklyEventManager.FeatureKey);
        Seconds(2);
        var camp = SetOff();
        for (int i = 0; i < 40; i++)
        {
            var bandit = GameController.Instance.RightTeam.Spawner.SpawnUnit(new Spawner.Options(CreatureType.b_naked, 100, 40, 0))!;
            AttackManager.DoAttack(null, bandit, 9999, DamageType.Melee, 1);
        }
        Assert.Equal(40, camp.ScoreInCurrentBattle);
        camp.FellBase();
        LeaveResult();
        int? place = Events.ServerState!.UserPositionInTop;
        Assert.True(place > 0);

        KillAndStart();
        ConfigAndDateLoader.Instance.SkipAhead(TimeSpan.FromDays(1));
        Open();
        Assert.Equal(40, Events.PersonalScore!.Score);
        Assert.True(Events.ServerState!.UserPositionInTop > place);
    }

    [Fact]
    public void An_attempt_is_warned_and_ended_before_its_event_closes_and_still_counts()
    {
        FeaturesLocker.Instance.ClaimFeature(WeeklyEventManager.FeatureKey);
        Seconds(2);
        Open();
        Press(Key.Escape);
        var left = TimeUtils.ConvertToDateTime(Events.ActiveEvent!.Inactive) - ConfigAndDateLoader.TrustedDate;
        ConfigAndDateLoader.Instance.SkipAhead(left - TimeSpan.FromSeconds(370));
        Seconds(2);
        SetOff();
        HashSet<string> warnings = [];
        foreach (int skipped in (int[])[0, 240, 45])
        {
            ConfigAndDateLoader.Instance.SkipAhead(TimeSpan.FromSeconds(skipped));
            WholeGame.PlayUntil(() => Scene.Roots.SelectMany(static it => it.GetInChildren<WarningMessage>())
                .Any(it => it.Running && warnings.Add(it.Message.Text)));
        }
        Assert.Equal(["05:00", "01:00", "00:10"], warnings.Select(static it => it[^5..]));
        LeaveResult();
        Assert.Contains(Menus.CurrentMenu!.Object.GetInChildren<PlaceRow>(), static row => row.Shown.IsMe);
    }
}
