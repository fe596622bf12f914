namespace Skelmoor.Tests;

public sealed class TimeBoxTests : OnMapTest
{
    DateTime now = DateTime.UtcNow;

    static TimeBoxes Boxes => TimeBoxes.Instance;

    public TimeBoxTests() => Boxes.Now = () => now;

    static void CollectFirstBox()
    {
        Boxes.BoxInfos[0].ForceEnd();
        Boxes.Claim(Boxes.BoxInfos[0], animate: false);
    }

    [Fact]
    public void The_first_time_box_starts_when_its_window_opens_and_three_follow_it()
    {
        now += TimeSpan.FromDays(1);
        Assert.False(Boxes.CanClaim);
        TimeBoxesMenu.Open();

        var window = WaitFor<TimeBoxesMenu>();
        Assert.Equal(72, Boxes.TimeUntilClaim.TotalSeconds);
        Assert.Contains(window.Object.GetInChildren<TextV2>(), it => it.Text == "50");
        now += Boxes.TimeUntilClaim;
        Seconds(1);

        int coins = Wallet.Coins;
        // presses the button that has just appeared
        Press(Key.Enter);
        Seconds(5);
        Assert.Equal(coins + 50, Wallet.CoinsVisual);
        Assert.Equal([4, 8, 24],
            window.Object.GetInChildren<TimeBoxesMenuPanel>().Select(it => it.BoxInfo.TimeRemaining.TotalHours));
    }

    [Fact]
    public void A_balloon_announces_the_first_box_until_it_is_opened_and_others_for_two_seconds()
    {
        Give(TimeBoxes.FeatureKey);
        TimeBoxesMenu.Open();
        Tap(WaitFor<TimeBoxesMenu>().ButtonClose!);
        now += Boxes.TimeUntilClaim;
        Seconds(10);
        Assert.True(HasBalloon());

        CollectFirstBox();
        Seconds(1);
        Assert.False(HasBalloon());

        // the next one is announced for two seconds, not counting a frame in which something is loaded
        now += Boxes.TimeUntilClaim;
        Frames(1);
        Frame.Run(3);
        Seconds(1);
        Assert.True(HasBalloon());
        Seconds(2);
        Assert.False(HasBalloon());

        static bool HasBalloon() =>
            MapController.Instance.Hud.GetInChildren<TimeBoxesQuestButton>().Single().Object.GetInChildren<BalloonMessage>().Any();
    }

    [Fact]
    public void The_reminder_of_a_box_is_cancelled_when_no_ready_box_is_left()
    {
        int cancelCount = 0;
        // this event cancels the reminder
        new NotificationClaimTimeBox().PossibleActionCompleted += _ => cancelCount++;
        Boxes.BoxInfos[0].ForceEnd();
        Seconds(0.1f);
        Assert.Equal(0, cancelCount);
        CollectFirstBox();
        Seconds(0.1f);
        Assert.Equal(1, cancelCount);
    }

    [Fact]
    public void A_box_pays_by_the_rank_at_its_start_and_a_clock_set_back_costs_one_wait()
    {
        // the first box starts the others
        ReachRank(4);
        CollectFirstBox();
        ReachRank(6);
        now += TimeSpan.FromDays(100);

        var coinsBox = Boxes.BoxInfoWithSpeedUp!;
        Assert.Equal(45, Boxes.Claim(coinsBox, animate: false)!.Currencies[InGameCurrencies.Coins]);

        // the start of the box's new wait is now in the future, so the wait begins again today
        now -= TimeSpan.FromDays(100);
        Assert.Null(Boxes.Claim(coinsBox, animate: false));
        now += coinsBox.Duration;
        Assert.Equal(100, Boxes.Claim(coinsBox, animate: false)!.Currencies[InGameCurrencies.Coins]);
    }

    [Fact]
    public void Until_buffs_are_unlocked_the_third_box_contains_an_item_instead()
    {
        CollectFirstBox();
        Assert.Equal(QuestReward.Parse("RandomItems 3 RareItem;Spins 30"), Boxes.BuffsBoxInfo!.Reward);
        Give("Feature.Buffs");
        Assert.Equal(QuestReward.Parse("RandomBuffs 1;RandomItems 2 RareItem;Spins 30"), Boxes.BuffsBoxInfo.Reward);
    }

    [Fact]
    public void Spins_become_boxes_and_the_rest_is_kept()
    {
        // a legbox costs 100 spins, and each of the next boxes 80
        Give("Spins 300");
        Assert.Equal(QuestReward.Parse("legbox 1;shop_box1 2").Packs, Boxes.ProcessClockReward(animate: false)!.Packs);
        Assert.Equal(40, Wallet.CurrencyAmount(InGameCurrencies.Spins));
        Assert.Equal((1, 2), (Shop.Instance.GetUnopenedAssistantPacksCount(Shop.Box.LegBox),
            Shop.Instance.GetUnopenedAssistantPacksCount(Shop.Box.Shop_Box1)));
    }

    [Fact]
    public void A_box_for_spins_that_landed_after_the_player_left_is_marked_until_he_gets_it()
    {
        Give(TimeBoxes.FeatureKey + ";Spins 90");
        CollectFirstBox();
        Boxes.BoxInfoWithSpeedUp!.ForceEnd();
        TimeBoxesMenu.Open();
        WaitFor<TimeBoxesMenu>();
        Seconds(1);
        Press(Key.Enter);
        Press(Key.Escape);
        Seconds(5);
        Assert.Equal((null, false, true), (Menus.CurrentMenu, Boxes.CanClaim, IsMarked()));

        TimeBoxesMenu.Open();
        WaitFor<TimeBoxesMenu>();
        Seconds(1);
        Assert.Equal((1, false), (Shop.Instance.GetUnopenedAssistantPacksCount(Shop.Box.LegBox), IsMarked()));

        static bool IsMarked() => MapController.Instance.Hud.GetInChildren<TimeBoxesQuestButton>().Single()
            .Button.Object.GetInChildren<Image>().Exists(it => it.Sprite?.Name == "ui/mark-new");
    }

    [Fact]
    public void One_box_opens_once_for_an_advert_and_another_for_premium_currency()
    {
        FeaturesLocker.Instance.ClaimFeature(VideoQuest.FeatureKey);
        Give("Prem 200");
        CollectFirstBox();
        TimeBoxesMenu.Open();

        var window = WaitFor<TimeBoxesMenu>();
        Seconds(1);

        // the last box, for premium currency
        int price = Boxes.SkipBuffsBoxCost!.CurrencyAmount;
        int premLeft = Wallet.Prem - price;
        Assert.Contains(window.Object.GetInChildren<TextV2>(), it => it.Text == $"{price}");
        Tap(window, Localize("menu.TimeBoxes.OpenNow"));
        WaitFor<BuyMenu>();
        Seconds(1);
        Press(Key.Enter);
        Seconds(1);
        Assert.Equal(premLeft, Wallet.Prem);

        // the second box, for an advert
        Tap(window, Localize("gui.btn.speedup"));
        Seconds(5);
        Assert.Equal([false, true, true], Boxes.BoxInfos.Select(it => it.IsReady));
        Boxes.Claim(Boxes.BoxInfoWithSpeedUp!, animate: false);
        Seconds(1);
        Assert.False(SpecialQuestManager.Instance.SkipTimeBoxCoinsVideo.IsVideoAvailable);
    }

    [Fact]
    public void Nobody_is_asked_to_pay_for_a_wait_that_is_over()
    {
        CollectFirstBox();
        TimeBoxesMenu.Open();

        var window = WaitFor<TimeBoxesMenu>();
        Seconds(1);
        Tap(window, Localize("menu.TimeBoxes.OpenNow"));
        WaitFor<BuyMenu>();
        now += Boxes.BuffsBoxInfo!.TimeRemaining;
        Seconds(2);
        Assert.Same(window, Menus.CurrentMenu);
    }

    [Fact]
    public void An_online_reward_is_given_once()
    {
        var gifts = OnLineRewardManager.Instance;
        int coins = Wallet.Coins + gifts.NextGift!.CurrencyAmount;
        ZombiepediaManager.Instance.TimeSurvived += TessikAdManager.Instance.TimeToOnlineReward;
        gifts.ClaimProgress(animate: false);
        gifts.ClaimProgress(animate: false);
        Assert.Equal(coins, Wallet.Coins);
    }

    [Fact]
    public void An_online_reward_whose_unit_is_owned_is_replaced_and_waits_until_it_is_taken()
    {
        var gift = MapController.Instance.Hud.GetInChildren<OnLineRewardButton>().Single().Object.GetInChildren<GreenButton>().Single();

        // the third gift is h_carlos, after half an hour of play
        TessikAdManager.Instance.OnlineRewardIndex = 2;
        UnitsManager.Instance.SetUnitOwned(CreatureType.h_carlos);

        // too early
        Tap(gift);
        Assert.Null(Menus.CurrentMenu);
        ZombiepediaManager.Instance.TimeSurvived = TimeSpan.FromMinutes(30);
        Tap(gift);

        // closed without taking the replacement
        WaitFor<CompensationMenu>().RaiseMenuClosed();
        Seconds(1);
        Tap(gift);
        Tap(WaitFor<CompensationMenu>(), Localize("gui.btn.ok"));
        Assert.Equal((3, 1),
            (TessikAdManager.Instance.OnlineRewardIndex, Shop.Instance.GetUnopenedAssistantPacksCount(Shop.Box.Shop_Box1)));
        Seconds(2);

        // another journey on this machine, given up for this one, has had all gifts
        TessikAdManager.Instance.OnlineRewardIndex = 4;
        Services.CryptoPrefs.Save();
        KillAndStart();
        Assert.Equal((3, 1),
            (TessikAdManager.Instance.OnlineRewardIndex, Shop.Instance.GetUnopenedAssistantPacksCount(Shop.Box.Shop_Box1)));
    }
}
