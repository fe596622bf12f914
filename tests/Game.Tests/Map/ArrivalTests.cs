using Skelmoor.Debugging;

namespace Skelmoor.Tests;

/// <summary>What happens when a player arrives on the map: after his first mission, after a win, or with new features.</summary>
public sealed class ArrivalTests : DataFolderTest
{
    static MissionsStorage Missions => MissionsStorage.Instance;
    static MapController Map => MapController.Instance;

    public ArrivalTests()
    {
        WholeGame.Start();
        WholeGame.RunUntil(() => GameController.Instance.Exists());
    }

    static void ReturnToMap()
    {
        SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Map);
        WholeGame.RunUntil(() => Map is { MapLoader.IsActiveInScene: true });
    }

    /// <summary>Wins the first mission and waits until the map has shown all results.</summary>
    static void WinFirstMission()
    {
        Missions.AddMissionWin(MissionsStorage.FirstMissionId, stars: 3);
        ReturnToMap();
        WholeGame.RunUntil(() => WholeGame.IsMapIdle);
    }

    [Fact]
    public void A_new_player_starts_in_the_first_mission_for_free_and_is_not_sent_back_after_losing_it()
    {
        Assert.Equal(MissionsStorage.FirstMissionId, GameController.Settings.Mission.Id);
        Assert.True(StaminaManager.Instance.IsFull);
        Missions.AddMissionLossOrExit(MissionsStorage.FirstMissionId);
        ReturnToMap();
        WholeGame.RunUntil(() => WholeGame.IsMapIdle);
    }

    /// <param name="seconds">seconds on the map until the game is killed; below 0 it is killed before the map opens</param>
    [Theory]
    [InlineData(-1)]
    [InlineData(0)]
    [InlineData(3)]
    [InlineData(9)]
    public void The_reward_for_a_win_is_given_once_and_all_stars_are_shown_whenever_the_game_is_killed(int seconds)
    {
        int coins = MoneyManager.Instance.Coins + Missions.FirstMission.FirstCoins;
        Missions.AddMissionWin(MissionsStorage.FirstMissionId, stars: 3);

        if (seconds >= 0)
        {
            ReturnToMap();
            Frames(seconds * 60);
        }

        for (int start = 0; start < 2; start++)
        {
            WholeGame.Start();
            WholeGame.RunUntil(() => WholeGame.IsMapIdle && Map.MenuManager.FlyingMoney.IsIdle);
            Assert.Equal((coins, coins, 3),
                (MoneyManager.Instance.Coins, MoneyManager.Instance.CoinsVisual, StarsManager.Instance.VisualStars));
        }

        Assert.DoesNotContain(Lines, line => line.Contains("in stash, requested"));
    }

    [Fact]
    public void A_player_who_is_still_pressing_Enter_when_he_arrives_pays_for_nothing()
    {
        WinFirstMission();
        int fuel = StaminaManager.Instance.Stamina;
        ReturnToMap();

        for (int i = 0; i < 20; i++)
        {
            Press(Key.Enter);
            Frames(36);
        }

        Assert.Equal(fuel, StaminaManager.Instance.Stamina);
    }

    [Fact]
    public void The_barrel_is_in_the_deck_of_the_second_mission()
    {
        WinFirstMission();
        Assert.False(UnitsManager.Instance.IsUnitOwned(CreatureType.item_barrel));
        Map.LoadBattle(Missions.Missions[102]);
        Assert.Contains(CreatureType.item_barrel, GameController.Settings.PlayerDeck);
    }

    [Fact]
    public void Two_ranks_are_shown_one_after_the_other_even_if_the_player_presses_on_and_the_map_waits_for_both()
    {
        // the first rank has no reward, and so no screen
        var ranks = RankStorage.Instance;
        while (ranks.PlayerLevel < 3)
            ranks.AddXP(1);

        ReturnToMap();

        int pressesOnRanks = 0;
        for (int presses = 0; presses < 1000 && ranks.NeedTakeReward; presses++)
        {
            Assert.False(Map.MapLoader.IsShowUnlockablesFinished);
            Press(Key.Enter);
            if (Map.MenuManager.CurrentMenu is RankGainedMenu)
                pressesOnRanks++;
        }

        // 30 presses a second, so that each rank is shown for at least two
        Assert.InRange(pressesOnRanks, 120, 240);
        Assert.Equal(2, Lines.Count(line => line.StartsWith(nameof(RankGainedMenu) + ".show")));
        WholeGame.RunUntil(() => WholeGame.IsMapIdle);
    }

    [Fact]
    public void A_compensation_that_is_closed_unclaimed_is_shown_again_at_the_next_arrival()
    {
        WinFirstMission();

        // as if a new version had removed this level of the player's bus
        CompensationManager.Instance.CompensateMaxBusLevelDecrease(level: 16);

        for (int arrival = 0; arrival < 2; arrival++)
        {
            ReturnToMap();
            WholeGame.RunUntil(() => MenuManager.Instance?.CurrentMenu is CompensationMenu);
            Frames(60);
            Press(Key.Escape);
            WholeGame.RunUntil(() => WholeGame.IsMapIdle);
        }
    }

    [Fact]
    public void Two_compensations_are_claimed_one_after_the_other()
    {
        WinFirstMission();

        int coins = MoneyManager.Instance.Coins;
        var forStars = QuestReward.Parse("Coins 7;unit h_cop;Feature.Buffs");
        CompensationManager.Instance.Add(CompensationManager.CompensationReason.StarsRoad, forStars);
        CompensationManager.Instance.Add(CompensationManager.CompensationReason.MaxBusLevelDecrease, QuestReward.Parse("Coins 40"));
        ReturnToMap();

        for (int presses = 0; presses < 100 && CompensationManager.Instance.Get().Reward != null; presses++)
            Press(Key.Enter);

        WholeGame.RunUntil(() => WholeGame.IsMapIdle);
        Assert.Equal(coins + 47, MoneyManager.Instance.Coins);
        Assert.True(UnitsManager.Instance.IsUnitOwned(CreatureType.h_cop));
        Assert.False(FeaturesLocker.Instance.IsLocked("Feature.Buffs"));
    }

    [Fact]
    public void Escape_asks_whether_to_quit_and_a_resize_reloads_the_map_only_after_that_window_is_closed()
    {
        WinFirstMission();

        var before = Map;
        var position = before.MapScroller.Center + new Vector2(25, -15);
        before.MapScroller.RestoreView(new(position));
        Press(Key.Escape);
        Screen.Fit(1600, 900);
        Frames(120);
        Assert.IsType<QuitConfirmMenu>(before.MenuManager.CurrentMenu);
        Assert.Same(before, Map);
        Press(Key.Escape);
        WholeGame.RunUntil(() => Map != before && WholeGame.IsMapIdle);
        Assert.True(Vector2.Distance(position, Map.MapScroller.Center) < 0.1f);
    }

    /// <summary>On Windows, a minimised window has no size.</summary>
    [Fact]
    public void A_screen_that_closes_while_the_window_is_minimised_leaves_the_map_as_it_was()
    {
        WinFirstMission();

        var before = Map;
        Press(Key.Escape);
        Screen.Fit(0, 0);
        Frames(120);
        Assert.IsType<QuitConfirmMenu>(before.MenuManager.CurrentMenu);
        Press(Key.Escape);
        Frames(120);
        Assert.Same(before, Map);
        Assert.True(WholeGame.IsMapIdle);
    }

    [Fact]
    public void A_scrolling_map_reaches_its_target_even_if_the_window_is_resized_meanwhile()
    {
        WinFirstMission();

        var before = Map;
        var position = before.MapScroller.Center + new Vector2(60, 0);
        before.MapScroller.BringToCenter(position);
        Frames(10);
        Screen.Fit(1600, 900);
        WholeGame.RunUntil(() => Map != before && WholeGame.IsMapIdle);
        Frames(120);
        Assert.True(Vector2.Distance(position, Map.MapScroller.Center) < 1);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_new_set_has_a_cutscene_and_the_player_ends_on_its_map_even_if_he_skips_it(bool skips)
    {
        WinFirstMission();

        var reward = QuestReward.Parse("Feature.set_2");
        reward.Give(animate: true, markAsGiven: true, DropManager.RandomSeed.Common);
        Game.FlyingRewardAnimator.AnimateReward(reward, getPositions: null);
        WholeGame.RunUntil(() => Map.CutsceneManager.MainCutscene != null);

        if (skips)
        {
            Frames(90);
            // the first press only shows how to skip the cutscene
            Press(Key.Escape);
            Press(Key.Escape);
            Frames(60);
            Assert.Null(Map.CutsceneManager.MainCutscene);
        }

        WholeGame.RunUntil(() => SetManager.Instance.ActiveSet == 2 && WholeGame.IsMapIdle);
        Assert.True(Map.MainCamera.Enabled);
    }

    [Fact]
    public void A_set_entered_with_too_few_stars_is_introduced_once_and_unlocking_it_later_does_not_switch_to_it()
    {
        WinFirstMission();

        // all missions of the first set, but with one star each
        foreach (int id in TilesStorage.Instance.GetMissions(1).Where(id => !Missions.IsMissionCompleted(id)))
            Missions[id].AddWin(1);

        ClickSecondSet();
        WholeGame.RunUntil(() => Map.CutsceneManager.MainCutscene != null);
        WholeGame.RunUntil(() => SetManager.Instance.ActiveSet == 2 && WholeGame.IsMapIdle);

        Map.ChangeSet(1);

        // later, the player claims the set on the stars road
        Game.FlyingRewardAnimator.AnimateReward(QuestReward.Parse("Feature.set_2"), getPositions: null);
        Frames(300);
        Assert.Equal((1, null), (SetManager.Instance.ActiveSet, Map.CutsceneManager.MainCutscene));
    }

    [Fact]
    public void A_finished_set_marks_the_way_to_the_next()
    {
        WinFirstMission();

        // the stars road has opened the second set, and taken the player there before he finished the first one
        FeaturesLocker.Instance.ClaimFeature("Feature.set_2");
        SetManager.Instance.MarkSetAsShowed(2);
        Assert.False(IsSetButtonMarked());

        foreach (int id in TilesStorage.Instance.GetMissions(1))
            Missions[id].AddWin(1);

        WholeGame.RunUntil(IsSetButtonMarked);

        var list = Map.MenuManager.Present<SetSelectMenu_v2>(menu => menu.Init())!;
        var litCards = list.Object.GetInChildren<SetSelectCard>().Where(IsLit);
        Assert.Equal([2], litCards.Select(card => card.SetId));

        static bool IsLit(SetSelectCard card)
        {
            var light = Game.LightsStorage.Get(LightsStorage.Color.Yellow);
            return card.Object.GetInChildren<Image>().Exists(it => it.Sprite == light);
        }
    }

    [Fact]
    public void The_list_of_sets_opens_where_the_journey_goes_on_even_if_the_player_has_gone_far_back()
    {
        WinFirstMission();
        SetManager.Instance.MarkAsViewedOnce();

        foreach (int set in SetManager.AllVisibleSetsIds.Skip(1))
        {
            FeaturesLocker.Instance.ClaimFeature(SetManager.GetFeatureIDbySetID(set));
            SetManager.Instance.MarkSetAsShowed(set);
        }

        foreach (int id in Enumerable.Range(1, 4).SelectMany(TilesStorage.Instance.GetMissions))
            Missions[id].AddWin(1);

        var list = Map.MenuManager.Present<SetSelectMenu_v2>(menu => menu.Init())!;
        Frames(60);
        var card = list.Object.GetInChildren<SetSelectCard>().Single(it => it.SetId == 5);
        Assert.Equal(list.Object.Rect.GetWorldCenter().X, card.Object.Rect.GetWorldCenter().X, tolerance: 1);
    }

    [Fact]
    public void An_unlocked_arena_marks_the_button_that_leads_to_it()
    {
        WinFirstMission();
        Assert.False(IsSetButtonMarked());
        FeaturesLocker.Instance.ClaimFeature("Feature.PVP");
        WholeGame.RunUntil(IsSetButtonMarked);

        var list = Map.MenuManager.Present<SetSelectMenu_v2>(menu => menu.Init())!;
        list.Object.GetInChildren<ClaimableButton>()[^1].ClaimButton.Clicked!();
        WholeGame.RunUntil(() => Map.MenuManager.CurrentMenu is PVPMenu);
    }

    static bool IsSetButtonMarked() => Map.SetChangeButton.Object.GetInChildren<Image>().Exists(it => it.Sprite?.Name == "ui/mark-new");

    [Fact]
    public void A_screen_that_was_requested_for_the_arrival_opens_once()
    {
        WinFirstMission();
        MapLoader.RequestMenu(MapLoader.RequestedMenu.TeamMenu);
        ReturnToMap();
        WholeGame.RunUntil(() => Map is { MenuManager.CurrentMenu: TeamMenu });

        ReturnToMap();
        WholeGame.RunUntil(() => WholeGame.IsMapIdle);
        Assert.Null(Map.MenuManager.CurrentMenu);
    }

    [Fact]
    public void A_set_that_can_be_claimed_on_the_stars_road_opens_the_road()
    {
        WinFirstMission();
        foreach (int id in TilesStorage.Instance.GetMissions(1))
            Missions[id].AddWin(MissionsStorage.MaxStars);

        StarsManager.Instance.FlushVisualStars();
        ClickSecondSet();
        Assert.IsType<StarsRewardMenu>(Map.MenuManager.CurrentMenu);
    }

    /// <summary>Opens the list of sets, and clicks the button of the second.</summary>
    static void ClickSecondSet()
    {
        Map.MenuManager.Present<SetSelectMenu_v2>(menu => menu.Init());
        var second = Map.MenuManager.CurrentMenu!.Object.GetInChildren<SetSelectCard>().Single(card => card.SetId == 2);
        second.ClaimableButton.ClaimButton.Clicked!();
    }

    [Fact]
    public void The_introduction_of_a_set_is_drawn_in_the_size_of_the_window_when_that_changes()
    {
        WinFirstMission();
        Map.MenuManager.Present<CutsceneMenu>(menu => menu.Init(2));
        Frames(120);
        Screen.Fit(1600, 900);
        Frames(1);
        var camera = Map.CutsceneCamera;
        Assert.Equal((3, 1600, 900), (camera.Zoom, camera.PixelWidth, camera.PixelHeight));
    }

    [Fact]
    public void A_skipped_introduction_is_not_heard_on_the_map()
    {
        WinFirstMission();
        Map.MenuManager.Present<CutsceneMenu>(menu => menu.Init(2));
        Frames(120);

        // the first press only shows how to skip
        Press(Key.Escape);
        Press(Key.Escape);
        WholeGame.RunUntil(() => Map.MenuManager.CurrentMenu == null);

        var playing = new PlayingSounds();
        Mixer.Listener = playing;
        Mixer.Mix(new float[2]);
        Mixer.Listener = null;
        Assert.DoesNotContain("soundBusSlows", playing.Names);
    }

    sealed class PlayingSounds : IMixListener
    {
        public List<string> Names { get; } = [];

        public void Receive(Voice voice, ReadOnlySpan<float> sound, int start) => Names.Add(voice.Clip.Name);
    }

    [Fact]
    public void Only_the_most_important_hint_at_the_buttons_is_shown()
    {
        WinFirstMission();
        Map.Buttons.CheckFullSafeBalloon(needBalloon: true);
        Map.Buttons.SetBalloonAvailable(StaticButtonsPanel.BalloonType.unitUpgrade, true);
        AssertHint("gui.balloon.upgradetutorial.btn.team");
        Map.Buttons.SetBalloonAvailable(StaticButtonsPanel.BalloonType.unitUpgrade, false);
        AssertHint("gui.menu.safe.fullSafe");

        static void AssertHint(string key)
        {
            Frames(20);
            var balloon = Assert.Single(Map.Buttons.Object.GetInChildren<BalloonMessage>());
            Assert.Equal(LocalizationManager.Instance.Get(key), balloon.Object.GetInChildren<TextV2>()[0].Text);
        }
    }
}
