namespace Skelmoor.Tests;

/// <summary>The victory screen and its reward, after a new player's first win and with a real data folder.</summary>
public sealed class VictoryTests : SaveTest
{
    static int FirstVictoryBonus => QuestReward.Parse(WebConfigParams.Instance.VideoRewardFirstVictory).CurrencyAmount;
    static int ThreeStarsBonus => QuestReward.Parse(WebConfigParams.Instance.VideoRewardFirstThreeStars).CurrencyAmount;

    readonly Hand hand = new();

    static MissionsStorage Missions => MissionsStorage.Instance;
    static GameController Battle => GameController.Instance;
    static VictoryMenu? Menu => MenuManager.Instance.CurrentMenu as VictoryMenu;
    static int FirstWinCoins => Missions.FirstMission.FirstCoins;
    static RewardPanel ShownRewardPanel => Menu!.Object.GetInChildren<RewardPanel>()[0];
    static GreenButton? Ok => Menu!.Object.GetInChildren<GreenButton>().Find(it => it.Glow != null);
    static GreenButton? Bonus =>
        Menu!.Object.GetInChildren<VictoryVideoRewardPanel>().FirstOrDefault()?.Object.GetInChildren<GreenButton>()[0];

    public VictoryTests() => RestartGame();

    /// <summary>Restarts the game as after a crash, without saving.</summary>
    static void RestartGame()
    {
        Start().LoadInitialUserData();
        GameScenes.Register();
        Scene.Register(nameof(SceneSwitcher.Scene.Map), () => { });
    }

    static void Seconds(float seconds) => Frames((int)MathF.Round(seconds * 60));

    static void PlayAndWin(float busHealthShare = 1)
    {
        GameController.Settings.SetCampaign(Missions.FirstMission);
        GameController.Settings.SkipsTutorials = true;
        Scene.Load(nameof(SceneSwitcher.Scene.Battle));
        Seconds(1);

        var health = Battle.HumanBase.HealthPoints;
        health.Subtract((int)(health.Total * (1 - busHealthShare)), pastShield: true);

        var barricade = Battle.ZombieBase;
        AttackManager.DoAttack(barricade, barricade, barricade.HealthPoints.Total, DamageType.Melee, dmgDirX: 1);
    }

    static void WaitFor(Func<bool> condition)
    {
        for (int frame = 0; !condition(); frame++)
        {
            Assert.InRange(frame, 0, 20 * 60);
            Frames(1);
        }
    }

    static void WaitForOk()
    {
        WaitFor(() => Menu != null && Ok != null);
        Seconds(0.5f);
    }

    void Tap(Component? button)
    {
        var position = button!.Object.CanvasCamera.ToScreen(button.Object.Rect.GetWorldCenter());
        hand.Tap(position.X, position.Y);
    }

    /// <summary>Gives the pending reward of a won mission, as the map does.</summary>
    /// <returns>its coins</returns>
    static int TakeRewardOnMap()
    {
        int before = MoneyManager.Instance.Coins;
        if (Missions.TakeMissionToReward() is { } mission)
            Missions.GiveAllRewardsForCompletedMission(mission);

        return MoneyManager.Instance.Coins - before;
    }

    /// <summary>He may be collecting the barricade's coins where the bonus appears.</summary>
    [Fact]
    public void A_player_who_goes_on_clicking_around_after_a_victory_does_not_start_the_advert_for_the_bonus()
    {
        FeaturesLocker.Instance.ClaimFeature(VideoQuest.FeatureKey);
        PlayAndWin();
        for (int i = 0; i < 30; i++)
        {
            hand.Tap((i % 2 == 0 ? 0.87f : 0.92f) * Screen.Width, 0.08f * Screen.Height);
            Seconds(0.5f);
            Assert.False(MenuManager.IsAdvertOpen);
        }

        Seconds(0.5f);
        Tap(Bonus);
        Assert.True(MenuManager.IsAdvertOpen);
    }

    [Fact]
    public void A_click_speeds_up_the_ending_until_the_victory_screen_can_be_left()
    {
        PlayAndWin();
        Frames(1);

        // these clicks are still meant for the road
        for (int i = 0; i < 4; i++)
        {
            hand.Tap(900, 500);
            Assert.Equal(1, Frame.Speed);
            Seconds(0.5f);
        }

        Seconds(0.5f);
        hand.Tap(900, 500);
        Seconds(1);
        Assert.True(Menu is { CanContinue: true, IgnoresInput: true } || Ok != null);
        Assert.Equal(1, Frame.Speed);
    }

    [Fact]
    public void Clicking_on_and_on_also_speeds_up_the_ending()
    {
        PlayAndWin();
        for (int i = 0; i < 10; i++)
        {
            hand.Tap(900, 500);
            Seconds(0.4f);
        }

        Assert.True(Menu is { CanContinue: true });
    }

    [Theory]
    [InlineData(0.1f, 1)]
    [InlineData(1, 3)]
    public void The_stars_land_one_by_one_and_the_reward_waits_for_the_last(float busHealthShare, int stars)
    {
        PlayAndWin(busHealthShare);
        WaitFor(() => Menu != null);
        Seconds(1);

        for (int star = 1; star <= stars; star++)
        {
            Assert.Equal((star, 0), (Menu!.ShownStarCount, ShownRewardPanel.Object.Parent.Require<CanvasGroup>().Opacity));
            Seconds(0.42f);
        }

        WaitForOk();
        Assert.Equal((stars, $"{FirstWinCoins}"), (Menu!.ShownStarCount, ShownRewardPanel.GetTextForCurrency(InGameCurrencies.Coins).Text));

        // Bonuses for adverts are unlocked later.
        Assert.Null(Bonus);
    }

    [Theory]
    [InlineData(Key.Escape)]
    [InlineData(Key.Enter)]
    public void Escape_and_Enter_leave_the_victory_screen_once(Key key)
    {
        PlayAndWin();
        WaitForOk();

        // beside the button
        hand.Tap(100, 100);
        Assert.False(Battle.ExitProcessStarted);
        // Space is still meant for loot
        Press(Key.Space);
        Seconds(1);
        Assert.False(Battle.ExitProcessStarted);

        Press(key);
        Press(key);
        WaitFor(() => Scene.Name == nameof(SceneSwitcher.Scene.Map));
        Assert.Equal(FirstWinCoins, TakeRewardOnMap());
    }

    [Fact]
    public void A_tap_closes_the_list_of_found_items_and_presses_nothing_under_it()
    {
        PlayAndWin();
        WaitForOk();

        var ok = Ok;
        Tap(ShownRewardPanel.ToggleInfo);
        Seconds(0.5f);
        Assert.Equal(2, MenuManager.Instance.CurrentMenu!.Object.GetInChildren<PutItemPanel>().Count);
        Tap(ok);
        Seconds(0.1f);
        Assert.NotNull(Menu);
        Assert.False(ShownRewardPanel.ToggleInfo.IsOn || Battle.ExitProcessStarted);
    }

    /// <param name="seconds">
    /// when the program ends: at the last blow, with loot on the road, while stars appear, or before the button shows
    /// </param>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    [InlineData(7)]
    [InlineData(15)]
    public void A_win_is_paid_in_full_whenever_the_program_ends(float seconds)
    {
        PlayAndWin();
        Seconds(seconds);

        var foundItems = Battle.BattleLoot.ActualMissionItemsReward!.Reward.Items;
        RestartGame();
        Assert.Equal(foundItems.Select(it => $"{it}"),
            Missions.GetPendingReward(Missions.FirstMission).Items.Select(it => $"{it}"));
        Assert.Equal(3, Missions[1].Stars);
        Assert.Equal(FirstWinCoins, TakeRewardOnMap());

        // the reward is given only once
        Assert.Equal(0, TakeRewardOnMap());
    }

    [Fact]
    public void A_bonus_joins_the_reward_and_is_paid_once_even_after_a_restart()
    {
        FeaturesLocker.Instance.ClaimFeature(VideoQuest.FeatureKey);
        PlayAndWin();
        WaitForOk();
        Tap(Bonus);
        WaitFor(() => Bonus == null);
        Seconds(0.5f);

        int all = FirstWinCoins + FirstVictoryBonus + ThreeStarsBonus;
        Assert.Equal($"{all}", ShownRewardPanel.GetTextForCurrency(InGameCurrencies.Coins).Text);
        RestartGame();
        Assert.Equal(all, TakeRewardOnMap());

        PlayAndWin();
        WaitForOk();
        Assert.Null(Bonus);
        Assert.Equal(Missions.FirstMission.GetReward(isFirstWin: false).CurrencyAmount, TakeRewardOnMap());
    }

    [Fact]
    public void A_better_second_win_pays_the_bonus_for_its_stars_alone()
    {
        FeaturesLocker.Instance.ClaimFeature(VideoQuest.FeatureKey);
        Missions.AddMissionWin(1, stars: 2);
        TakeRewardOnMap();
        Missions.AddMissionWin(1, stars: 3);
        Assert.True(SpecialQuestManager.Instance.VictoryVideo.IsVideoAvailable);
        SpecialQuestManager.Instance.VictoryVideo.PlayVideo();

        int safeCoins = SafeManager.Instance.Coins;
        int coins = Missions.FirstMission.GetReward(isFirstWin: false).CurrencyAmount + ThreeStarsBonus;
        Assert.Equal(coins, TakeRewardOnMap());
        Assert.Equal(safeCoins + coins * WebConfigParams.Instance.SafeMultiplier, SafeManager.Instance.Coins);
    }
}
