using Skelmoor.Debugging;
using Skelmoor.SaveGame;
using Reason = Skelmoor.CompensationManager.CompensationReason;
using State = Skelmoor.ClaimableButton.ClaimableButtonState;

namespace Skelmoor.Tests;

/// <summary>The screens with rewards for stars, completed sets and new ranks.</summary>
public sealed class StarsRoadTests : HudTest
{
    static StarsManager Road => StarsManager.Instance;

    public StarsRoadTests()
    {
        FreshStart.LoadPlayer();
        WarningMessageManager.Add(Canvas);
    }

    /// <summary>Presses the button of the milestone at this number of stars.</summary>
    void Claim(int stars)
    {
        var milestone = Road.RoadElements.Single(it => it.Stars == stars);
        if (Menus.CurrentMenu == null)
            Menus.Present<StarsRewardMenu>(menu => menu.Init(milestone));

        Seconds(1);
        Menus.CurrentMenu!.Object.GetInChildren<StarsProgressBarPart>().Single(it => it.Config == milestone).Button!.PerformClaim();
        Seconds(1);
    }

    /// <summary>Saves a manager and loads it again.</summary>
    static void Reload(ISaveable manager)
    {
        var saver = new SaveGameJsonSaver();
        manager.OnSave(SaveGameSavers.Default, saver);
        manager.CleanupBeforeOnLoad();
        manager.OnLoad(SaveGameLoaders.Default, SaveGameJsonLoader.FromServerJsonObject(saver.JsonObject));
    }

    void PressMainButton()
    {
        EventSystem.Selected!.Require<Button>().Clicked!();
        Seconds(5);
    }

    [Fact]
    public void A_milestone_behind_an_unclaimed_one_is_refused_with_a_message()
    {
        StarsPage.WinStars(8, claimedStars: 1);
        Claim(7);
        Assert.Equal((1, 0), (Road.ClaimedProgress, Wallet.Coins));
        Assert.Single(Lines, line => line.Contains("There is a queue"));
    }

    [Fact]
    public void Enter_claims_one_reward_after_the_other_while_the_road_scrolls()
    {
        StarsPage.WinStars(60, claimedStars: 1);
        Menus.Present<StarsRewardMenu>(menu => menu.Init(null));
        Seconds(1);

        int rewardCount = Road.RoadElements.Count(it => it.Stars is > 1 and <= 60);
        for (int i = 0; i < rewardCount; i++)
        {
            Press(Key.Enter);
            Seconds(2);
        }

        Assert.Null(Road.NextToClaim(60));
    }

    [Fact]
    public void Clicks_at_the_same_position_claim_one_reward_after_the_other_while_the_road_scrolls()
    {
        StarsPage.WinStars(60, claimedStars: 20);
        Menus.Present<StarsRewardMenu>(menu => menu.Init(null));
        Seconds(1);

        var button = EventSystem.Selected!;
        var position = button.CanvasCamera.ToScreen(button.Rect.GetWorldCenter());
        for (int i = 0; i < 20; i++)
        {
            Hand.Tap(position.X, position.Y);
            Frames(20);
        }

        Assert.True(Road.ClaimedProgress > 30);
    }

    [Fact]
    public void The_road_promises_presents_until_the_last_is_taken()
    {
        int last = Road.RoadElements[^1].Stars;
        StarsPage.WinStars(last, claimedStars: last - 1);
        var road = Menus.Present<StarsRewardMenu>(menu => menu.Init(null))!;
        string promise = Texts.Get("menu.StarsRewardMenu.Description");
        Assert.Contains(promise, Read(road));
        Claim(last);
        Assert.DoesNotContain(promise, Read(road));
    }

    [Fact]
    public void A_refused_milestone_stays_selected_for_the_keys()
    {
        Menus.Present<StarsRewardMenu>(menu => menu.Init(null));
        Seconds(1);
        Press(Key.Right);
        Press(Key.Right);
        var milestone = EventSystem.Selected;
        Press(Key.Enter);
        Assert.Single(Lines, line => line.Contains("stars'"));
        Assert.Equal(milestone, EventSystem.Selected);
    }

    [Fact]
    public void The_list_of_sets_ignores_Enter_while_it_scrolls_for_the_first_time()
    {
        var list = Menus.Present<SetSelectMenu_v2>(menu => menu.Init())!;
        Seconds(1);
        Press(Key.Enter);
        Seconds(1);
        Assert.True(list.IsShowing && list.Locked);
    }

    [Fact]
    public void A_milestone_pays_its_coins_once()
    {
        StarsPage.WinStars(23, claimedStars: 19);
        var road = Menus.Present<StarsRewardMenu>(menu => menu.Init(null))!;
        Seconds(1);
        string collect = Texts.GetUpper("gui.balloon.upgradetutorial.collect");
        Tap(road.Object.GetInChildren<TextV2>().Single(it => it.IsActiveInScene && it.Text == collect));
        Seconds(1);
        Assert.Equal(22, Road.ClaimedProgress);
        Claim(22);
        Seconds(5);

        var reward = Road.RoadElements.Single(it => it.Stars == 22).MainReward;
        Assert.Equal((22, reward.CurrencyAmount), (Road.ClaimedProgress, Wallet.Coins));
    }

    [Fact]
    public void A_milestone_with_several_rewards_shows_the_most_special_one()
    {
        var look = QRVisualizatorStars.Describe(QuestReward.Parse("unit h_cop;Coins 60;Prem 5"));
        Assert.Equal(CreatureType.h_cop, look.Unit?.CreatureType);
    }

    [Fact]
    public void The_card_of_an_event_also_shows_the_tickets_that_come_with_it()
    {
        StarsPage.WinStars(70, claimedStars: 69);
        var road = Menus.Present<StarsRewardMenu>(menu => menu.Init(null))!;
        Seconds(1);

        var milestone = road.Object.GetInChildren<StarsProgressBarPart>()
            .Single(it => it.Config.MainReward.Features.Contains(WeeklyEventManager.FeatureKey));
        int tickets = milestone.Config.ExtraReward.Currencies[InGameCurrencies.Tickets];
        Assert.Contains($"{tickets}", Read(milestone.Button!));
    }

    [Fact]
    public void A_tap_beside_the_road_closes_the_description_of_a_reward()
    {
        StarsPage.WinStars(8, claimedStars: 7);
        var road = Menus.Present<StarsRewardMenu>(menu => menu.Init(null))!;
        Seconds(1);

        var nextGoal = road.Object.GetInChildren<StarsProgressBarPart>().Single(it => it.Config == Road.NextToReach(8));
        Tap(nextGoal.Button!.Object.GetInChildren<Button>().Last(it => it.IsActiveInScene));
        Seconds(0.5f);
        Assert.Single(road.Object.GetInChildren<BalloonMessage>());

        string explanation = LocalizationManager.Instance.Get("menu.StarsRewardMenu.Description");
        Tap(road.Object.GetInChildren<TextV2>().Single(it => it.Text == explanation));
        Seconds(0.5f);
        Assert.Empty(road.Object.GetInChildren<BalloonMessage>());
    }

    [Fact]
    public void A_unit_that_the_player_already_owns_is_replaced_by_coins()
    {
        UnitsManager.Instance.SetUnitOwned(CreatureType.h_farmer);
        StarsPage.WinStars(4, claimedStars: 1);
        Claim(4);
        Assert.IsType<CompensationMenu>(Menus.CurrentMenu);
        Assert.Equal(1, Road.ClaimedProgress);
        PressMainButton();
        Assert.Equal((4, 18), (Road.ClaimedProgress, Wallet.Coins));
    }

    /// <summary>h_farmer costs 4 stars.</summary>
    [Theory]
    [InlineData(3, false)]
    [InlineData(4, true)]
    public void A_person_can_be_fetched_with_exactly_as_many_stars_as_he_costs(int stars, bool canFetch)
    {
        StarsPage.WinStars(stars, claimedStars: 1);
        Assert.Equal(canFetch, UnitsManager.Instance.CanBuyOrUnlockUnitNow(CreatureType.h_farmer));
        Assert.Equal(!canFetch, UnitsManager.Instance.NeedStarForUnit(CreatureType.h_farmer));
    }

    [Fact]
    public void Each_card_shows_the_state_of_its_set_and_a_complete_set_pays_once()
    {
        StarsPage.WinStars(50, claimedStars: 25);

        int expectedCoins = Wallet.Coins + SetManager.Instance.ExtractReward(1).Currencies[InGameCurrencies.Coins];
        var list = Menus.Present<SetSelectMenu_v2>()!;
        var cards = list.Object.GetInChildren<SetSelectCard>().ToList();
        Assert.Equal([State.Complete, State.New, State.Claim, State.Locked], cards.Take(4).Select(it => it.ClaimableButton.State));
        Assert.Contains($"{SetManager.GetStarsNeeded(4)}", Read(cards[3]));
        Assert.Same(cards[1].ClaimableButton.Object, EventSystem.Selected);

        SetManager.Instance.MarkSetAsShowed(1);
        SetManager.Instance.ActiveSet = 2;
        SetManager.Instance.MarkSetAsShowed(2);
        list.Focus();
        Assert.Same(cards[0].ClaimableButton.Object, EventSystem.Selected);

        cards[0].ClaimableButton.ClaimButton.Clicked!();
        Seconds(5);
        Reload(SetManager.Instance);
        Assert.Equal(expectedCoins, Wallet.Coins);
        Assert.False(SetManager.Instance.IsHaveRewardForClaimNow(1));
    }

    [Fact]
    public void A_ranks_window_can_only_be_closed_by_taking_the_reward()
    {
        // enough for the second and third rank, each with a reward
        RankStorage.Instance.AddXP(90);

        var menu = Menus.Present<RankGainedMenu>()!;
        Seconds(1.5f);
        menu.OnBackKeyPressed();
        Assert.True(menu.IsShowing);
        Seconds(0.75f);

        int coins = RankStorage.Instance.Reward.Currencies[InGameCurrencies.Coins];
        PressMainButton();
        Assert.Equal((coins, 3, true), (Wallet.Coins, RankStorage.Instance.LevelToTakeReward, RankStorage.Instance.NeedTakeReward));
    }

    [Fact]
    public void Removed_levels_are_compensated_by_coins_and_items_until_those_are_claimed()
    {
        var compensations = CompensationManager.Instance;
        compensations.CompensateMaxBusLevelDecrease(level: 16);

        // two units lose a level each, with 7 points of melee damage in all
        compensations.CompensateMaxUnitRanksDecrease([15, 14], totalDowngradedItemValues: [0, 7, 0, 0, 0]);
        Reload(compensations);

        var (reason, reward) = compensations.Get();
        Assert.Equal(Reason.MaxBusLevelDecrease, reason);

        const int forBus = 23389, forLevel15 = 9015, forLevel14 = 3654;
        Assert.Equal(forBus + forLevel15 + forLevel14, reward!.CurrencyAmount);
        // a brush is 1 point, a glue 3
        Assert.Equal(["item_brush", "item_glue", "item_glue"], reward.ItemsList.Select(it => it.Id).Order());
        Skedra.Timing.RunRoutine(CompensationMenu.CoShowCompensationWindow(reason, reward));
        Seconds(0.5f);
        PressMainButton();
        Reload(compensations);
        Assert.Equal((reward.CurrencyAmount, Reason.None), (Wallet.Coins, compensations.Get().Reason));
    }

    [Fact]
    public void Progress_beyond_the_range_fills_the_bar_and_restarts_it()
    {
        var bar = StarBarFillingEffect.Add(Canvas, TextAnchor.MiddleCenter, 0, 0, 100, 15);
        bar.SetValue(8, min: 0, max: 10);

        // a gain is lit at once, but merges into the fill only together with the next one
        bar.Animate(12, targetMin: 10, targetMax: 20, waitNextAnimation: true);
        Seconds(0.3f);
        Assert.Equal(1, bar.LitShare);
        Seconds(4);
        Assert.Equal(new Vector2(0.2f, 0), new Vector2(bar.LitShare, bar.FilledShare));
        bar.Animate(13, targetMin: 10, targetMax: 20, waitNextAnimation: false);
        Seconds(2);
        Assert.Equal(0.3f, bar.FilledShare);
    }

    [Fact]
    public void Two_stars_in_each_main_mission_are_enough_to_unlock_the_next_one()
    {
        var missions = Shortcuts.MissionsNotWon.Where(it => !it.IsAdditional).OrderBy(it => it.IsCephalopodaMission).ToList();
        foreach (var mission in missions)
        {
            Assert.True(SetManager.IsSetUnlocked(mission.SetId) && !MissionsStorage.IsMissionLocked(mission), $"{mission.Id} is closed");
            SetManager.Instance.MarkSetAsShowed(mission.SetId);
            MissionsStorage.Instance[mission.Id].AddWin(2);
            Road.CalcStars(cheatStarsAdded: true, raiseEvent: true);
        }

        Assert.Equal(0, Road.ClaimedProgress);
    }

    /// <summary>The arena opened at 121 stars in older versions. Today that milestone gives something else.</summary>
    [Theory]
    [InlineData(59, "")]
    [InlineData(115, "Feature.PVP")]
    [InlineData(127, "items")]
    public void Rewards_that_moved_below_the_players_progress_are_compensated(int progress, string expected)
    {
        // road121 is the arena, and road121b the gift that has taken its place
        var claimed = Road.RoadElements.Where(it => it.ID != "road121b" && GetOldStars(it) <= progress);
        LoadRoad(progress, claimed.Select(it => it.ID));

        var compensation = Road.TakeCompensation();
        Assert.Equal(expected == "items", compensation.RandomItems.Count > 0);
        Assert.Equal(expected.StartsWith("Feature") ? [expected] : [], compensation.Features);

        // each is compensated once
        Assert.True(Road.TakeCompensation().IsEmpty);

        static int GetOldStars(StarsManager.StarsRoadConfig milestone) => milestone.ID == "road121" ? 121 : milestone.Stars;
    }

    /// <summary>Older versions paid the coins of "road7" at 7 stars. Today they are paid at 22, and there are three items at 7.</summary>
    [Fact]
    public void A_claimed_reward_that_moved_to_more_stars_is_not_given_again()
    {
        StarsPage.WinStars(20, claimedStars: 0);
        LoadRoad(10, ["road1", "road4", "road7", "road10"]);
        Assert.Equal(3, Road.TakeCompensation().ItemsList.Count());
        Assert.Equal("road22", Road.NextToReach(stars: 15)?.ID);

        while (Road.NextToClaim(20) is { } next)
            Road.ClaimProgress(next.ConfigIndex, animate: false);

        Assert.Equal((19, 0), (Road.ClaimedProgress, Wallet.Coins));
    }

    /// <summary>Loads a player from an older version who has claimed these milestones.</summary>
    static void LoadRoad(int progress, IEnumerable<string> claimedIds)
    {
        var saver = new SaveGameJsonSaver();
        saver.SaveItem("StarsManager.StarsRoadProgress", progress);
        saver.SaveItem("StarsManager.CompensationTaken", true);
        saver.SaveItem("StarsManager.ClaimedRoadElementsIDs", SavedLists.ToJson(claimedIds));
        Road.CleanupBeforeOnLoad();
        Road.OnLoad(SaveGameLoaders.Default, SaveGameJsonLoader.FromServerJsonObject(saver.JsonObject));
    }
}
