using Skelmoor.Debugging;
using Skelmoor.SaveGame;
using static Skelmoor.DailyQuestManager;

namespace Skelmoor.Tests;

public sealed class QuestTests : OnMapTest
{
    static DailyQuestManager Daily => DailyQuestManager.Instance;
    static DateTime Now => ConfigAndDateLoader.BestKnownDate;

    static QuestButton? GetButton(QuestType type) =>
        MapController.Instance.QuestsPanel.VisibleButtons.FirstOrDefault(it => it.Offer.Type == type);

    QuestUnitMenu Open(QuestType type)
    {
        WholeGame.RunUntil(() => GetButton(type) != null && WholeGame.IsMapIdle);
        Frames(40);
        Tap(GetButton(type)!);
        return WaitFor<QuestUnitMenu>();
    }

    static void UnlockDailyQuests()
    {
        foreach (var mission in Shortcuts.MissionsNotWon.Take(4).ToList())
            Shortcuts.Win(mission, stars: 3);

        StarsManager.Instance.FlushVisualStars();
        Give("Feature.quest_ALL");
        Daily.RenewIfExpired(Now);
    }

    /// <summary>Unlocks daily quests, skips days until one of this type comes, and returns its day.</summary>
    static DateTime SkipToDailyQuest(DailyQuestType wanted)
    {
        UnlockDailyQuests();

        var day = Now;
        while (Daily.CurrentQuestConfig!.Type != wanted)
        {
            day = day.AddDays(1);
            Daily.RenewIfExpired(day);
        }

        return day;
    }

    /// <summary>Watches the advert that the window offers, takes the reward, and skips its flight.</summary>
    void WatchAndClaim(QuestUnitMenu window, VideoQuest quest)
    {
        Tap(WaitFor<QuestUnitMenu>().Object.GetInChildren<WatchVideoButton>()[0]);
        WholeGame.RunUntil(() => quest.IsWaitingForClaim);
        Frames(40);
        Tap(window, Localize("quest.claim"));
        Press(Key.Enter);
    }

    static void Win() => MissionsStorage.Instance.AddMissionWin(MissionsStorage.FirstMissionId, stars: 3);

    [Fact]
    public void Each_quest_comes_once_before_any_is_repeated_and_setting_the_clock_back_renews_none()
    {
        var day = SkipToDailyQuest(DailyQuestType.Kill);
        List<int> ids = [];
        for (int days = 1; days <= 14; days++)
        {
            Daily.RenewIfExpired(day.AddDays(days));
            ids.Add(Daily.CurrentQuestId);
        }

        Assert.Equal(5, ids.Distinct().Count());
        Assert.All(ids.CountBy(id => id), it => Assert.InRange(it.Value, 2, 4));

        // a round may begin on any of the first days
        Assert.Contains(Enumerable.Range(0, 5), AreTwoRoundsComplete);
        Daily.SetViewed();

        // the clock is set back by two weeks: the quest stays, and expires a day after this date
        Daily.RenewIfExpired(day);
        Assert.Equal((ids[^1], false), (Daily.CurrentQuestId, Daily.IsUpdated));
        Daily.RenewIfExpired(day.AddDays(1));
        Assert.True(Daily.IsUpdated);

        bool AreTwoRoundsComplete(int start)
        {
            var rounds = ids.Skip(start).Take(10).Chunk(5);
            return rounds.All(round => round.Distinct().Count() == 5);
        }
    }

    [Fact]
    public void A_daily_quest_asks_for_no_more_stars_than_are_left()
    {
        var day = SkipToDailyQuest(DailyQuestType.TakeStars);
        int target = Daily.CurrentQuestConfig!.Target, quest = Daily.CurrentQuestId;
        foreach (var mission in Shortcuts.MissionsNotWon.Skip(1).ToList())
            Shortcuts.Win(mission, MissionsStorage.MaxStars);

        Assert.InRange(MissionsStorage.Instance.StarsLeft, 1, target - 1);
        Daily.RenewIfExpired(day);
        Assert.True(Daily.HasQuest);

        // the impossible quest was replaced at once, and doesn't come again
        for (int days = 0; days < 20; days++)
        {
            Assert.NotEqual(quest, Daily.CurrentQuestId);
            Daily.RenewIfExpired(day.AddDays(days));
        }
    }

    [Fact]
    public void No_daily_quest_asks_for_the_last_stars_which_a_player_cannot_win_in_a_day()
    {
        UnlockDailyQuests();
        foreach (var mission in Shortcuts.MissionsNotWon.Skip(5).ToList())
            Shortcuts.Win(mission, MissionsStorage.MaxStars);

        for (int days = 1; days <= 20; days++)
        {
            Daily.RenewIfExpired(Now.AddDays(days));
            Assert.NotEqual(DailyQuestType.TakeStars, Daily.CurrentQuestConfig!.Type);
        }
    }

    [Fact]
    public void A_saved_quest_that_the_game_no_longer_has_is_replaced_on_the_same_day()
    {
        var day = SkipToDailyQuest(DailyQuestType.Kill);
        var saver = new SaveGameJsonSaver();
        Daily.OnSave(saver, saver);
        saver.SaveItem("saver.version", SaveGameJsonSaver.Version);
        saver.SaveItem("DailyQuest.currentQuest", "99");

        var loader = SaveGameJsonLoader.FromServerJsonObject(saver.JsonObject);
        Daily.CleanupBeforeOnLoad();
        Daily.OnLoad(loader, loader);
        Assert.False(Daily.HasQuest);
        Daily.RenewIfExpired(day);
        Assert.True(Daily.HasQuest);
    }

    [Fact]
    public void Progress_survives_a_restart_and_a_completed_quest_can_be_claimed_once_even_days_later()
    {
        var day = SkipToDailyQuest(DailyQuestType.WinMissions);
        Win();
        SaveGameService.Instance.SaveUserData("test");
        KillAndStart();
        Assert.StartsWith("1/", Daily.ProgressText);

        // the test began at noon, and the quest ends at midnight
        Assert.InRange(Daily.TimeLeft.TotalHours, 11.9, 12);
        while (!Daily.IsComplete)
            Win();

        Daily.RenewIfExpired(Now.AddDays(3));

        int fuel = StaminaManager.Instance.Stamina + Daily.Reward.Stamina;
        Tap(Open(QuestType.DailyQuest), Localize("quest.claim"));
        Assert.Equal(fuel, StaminaManager.Instance.Stamina);
        Assert.Null(Daily.ClaimReward());
        WholeGame.RunUntil(() => GetButton(QuestType.DailyQuest) == null);
        Daily.RenewIfExpired(day.AddDays(1));
        Assert.True(Daily.HasQuest);
    }

    [Fact]
    public void An_open_window_counts_down_to_the_end_of_the_daily_quest_and_then_shows_the_next()
    {
        UnlockDailyQuests();

        int quest = Daily.CurrentQuestId;
        var window = Open(QuestType.DailyQuest);
        // the test began at noon
        Skip(TimeSpan.FromHours(5));
        AssertShown("Ends in 6h");
        Skip(TimeSpan.FromHours(7));
        AssertShown("Ends in 23h");
        AssertShown(Daily.Description);
        Assert.Equal((true, false), (Daily.CurrentQuestId != quest, Daily.IsUpdated));

        void AssertShown(string text) =>
            Assert.Contains(window.Object.GetInChildren<TextV2>(), it => it.IsActiveInScene && it.Text.StartsWith(text));
    }

    /// <summary>After two starts, the game can't know whether the clock was ahead before or is behind now.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(31)]
    public void A_daily_quest_ends_when_its_window_says_even_if_the_clock_was_ahead_for_two_starts(int daysAhead)
    {
        UnlockDailyQuests();

        foreach (int days in (int[])[daysAhead, daysAhead, 0])
        {
            SaveGameService.Instance.SaveUserData("test");
            KillAndStart(hoursAhead: 24 * days);
        }

        int quest = Daily.CurrentQuestId;
        double shownHours = Daily.TimeLeft.TotalHours;
        int hours = 0;
        while (Daily.CurrentQuestId == quest && hours < 48)
        {
            Skip(TimeSpan.FromHours(1));
            hours++;
        }

        Assert.InRange(shownHours, hours - 1, hours);
    }

    static void Skip(TimeSpan time)
    {
        ConfigAndDateLoader.Instance.SkipAhead(time);
        Seconds(1);
    }

    [Fact]
    public void Each_advert_in_a_row_pays_more_and_after_the_last_one_the_button_disappears()
    {
        Give("Feature.ADVideo");

        int coins = Wallet.Coins;
        int lastReward = 0;
        var window = Open(QuestType.CoinsVideo);
        int promisedCoins = SpecialQuestManager.Instance.CoinsVideo.Reward.CurrencyAmount;
        Assert.Contains(window.Object.GetInChildren<TextV2>(), it => it.IsActiveInScene && it.Text == $"{promisedCoins}");

        for (int i = 0; i < WebConfigParams.Instance.VideoCoinsMaxRewardsInARow; i++)
        {
            WatchAndClaim(window, SpecialQuestManager.Instance.CoinsVideo);

            int reward = Wallet.Coins - coins;
            Assert.True(reward > lastReward);
            coins = Wallet.Coins;
            lastReward = reward;
        }

        WholeGame.RunUntil(() => GetButton(QuestType.CoinsVideo) == null);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_player_who_presses_on_and_on_watches_all_adverts_in_a_row(bool byKey)
    {
        Give("Feature.ADVideo");

        int coins = Wallet.Coins;
        var position = GetCenter(Open(QuestType.CoinsVideo).Object.GetInChildren<WatchVideoButton>()[0]);
        for (int i = 0; i < 60 && Menus.CurrentMenu != null; i++)
        {
            if (byKey)
                Press(Key.Enter);
            else
                Hand.Tap(position.X, position.Y);

            Frames(40);
        }

        Assert.Null(Menus.CurrentMenu);
        Assert.True(Wallet.Coins > coins);
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void Only_the_close_button_rejects_the_first_advert(bool byCloseButton, bool isStillOffered)
    {
        Give("Feature.ADVideo");

        var window = Open(QuestType.CoinsVideo);
        if (byCloseButton)
            Tap(window.ButtonClose!);
        else
            Hand.Tap(5, 5); // beside the window

        Frames(90);
        Assert.Equal((null, isStillOffered), (Menus.CurrentMenu, GetButton(QuestType.CoinsVideo) != null));
    }

    [Fact]
    public void Fuel_is_offered_when_it_is_low_until_the_player_rejects_it_with_enough_fuel()
    {
        Give("Feature.ADVideo");

        var stamina = StaminaManager.Instance;
        var quest = SpecialQuestManager.Instance.StaminaVideo;
        stamina.Remove(stamina.Stamina - WebConfigParams.Instance.VideoLowStamina - 1);
        Assert.False(quest.IsQuestButtonActive);
        stamina.Remove(1);
        quest.Reject();
        Give("stamina 15");
        Assert.True(quest.IsQuestButtonActive);
        quest.Reject();
        Assert.False(quest.IsQuestButtonActive);
    }

    [Fact]
    public void After_an_advert_for_fuel_the_next_is_offered_in_other_words_and_leaves_no_mark()
    {
        Give("Feature.ADVideo");
        StaminaManager.Instance.Remove(StaminaManager.Instance.Stamina);

        var window = Open(QuestType.StaminaVideo);
        WatchAndClaim(window, SpecialQuestManager.Instance.StaminaVideo);
        WaitFor<QuestUnitMenu>();
        string text = Localize("quest.VideoStamina.alternativeDescription");
        Assert.Contains(window.Object.GetInChildren<TextV2>(), it => it.Text == text);

        Tap(window.ButtonClose!);
        Frames(90);
        Assert.False(GetButton(QuestType.StaminaVideo)!.HasRedMark);
    }

    [Fact]
    public void No_button_moves_when_the_map_opens_and_a_later_one_takes_no_click_that_was_meant_for_another()
    {
        Give("Feature.ADVideo");
        WholeGame.RunUntil(() => GetButton(QuestType.CoinsVideo) != null);
        Give(RouletteManager.FeatureID);
        SaveGameService.Instance.SaveUserData("test");
        KillAndStart();

        // the wheel is new, and slides in above the advert
        var advertPosition = GetCenter(GetButton(QuestType.CoinsVideo)!);
        WholeGame.RunUntil(() => GetButton(QuestType.Roulette) != null);
        Seconds(1);
        Assert.Equal(advertPosition, GetCenter(GetButton(QuestType.CoinsVideo)!));

        var wheelPosition = GetCenter(GetButton(QuestType.Roulette)!);
        SpecialQuestManager.Instance.CrashQuest.ActivateNew();
        WholeGame.RunUntil(() => GetButton(QuestType.CrashSupport) != null);
        Seconds(0.4f);
        Hand.Tap(wheelPosition.X, wheelPosition.Y);
        Hand.Tap(advertPosition.X, advertPosition.Y);
        Assert.Null(Menus.CurrentMenu);

        Seconds(0.5f);
        Hand.Tap(wheelPosition.X, wheelPosition.Y);
        Assert.Equal(QuestType.CrashSupport, WaitFor<QuestUnitMenu>().MenuType);
    }

    [Fact]
    public void A_prize_of_the_wheel_that_is_still_to_be_collected_is_marked_after_a_restart()
    {
        Give(RouletteManager.FeatureID);
        Tap(Open(QuestType.Roulette).ButtonClose!);
        RouletteManager.Instance.SelectNextReward();
        RouletteManager.Instance.SetLastLaunchNow();
        SaveGameService.Instance.SaveUserData("test");
        KillAndStart();
        WholeGame.RunUntil(() => GetButton(QuestType.Roulette) is { HasRedMark: true });
    }

    [Fact]
    public void The_map_announces_a_completed_quest_before_a_new_button_appears()
    {
        SkipToDailyQuest(DailyQuestType.WinMissions);
        WholeGame.RunUntil(() => GetButton(QuestType.DailyQuest) != null);
        while (!Daily.IsComplete)
            Win();

        Give(RouletteManager.FeatureID);
        SaveGameService.Instance.SaveUserData("test");
        KillAndStart();

        WholeGame.RunUntil(() => GetButton(QuestType.DailyQuest)!.HasRedMark);
        Assert.Null(GetButton(QuestType.Roulette));
        WholeGame.RunUntil(() => GetButton(QuestType.Roulette) != null);
    }

    [Fact]
    public void After_a_crash_a_button_offers_support_until_it_has_been_opened()
    {
        SpecialQuestManager.Instance.CrashQuest.ActivateNew();
        Tap(Open(QuestType.CrashSupport).ButtonClose!);
        WholeGame.RunUntil(() => GetButton(QuestType.CrashSupport) == null);
        SaveGameService.Instance.SaveUserData("test");
        KillAndStart();
        Assert.False(SpecialQuestManager.Instance.CrashQuest.IsActive);
    }

    [Fact]
    public void The_player_is_asked_for_a_rating_only_if_there_is_a_page_and_closing_the_window_is_no_rating()
    {
        for (int i = 0; i < WebConfigParams.Instance.WinsToRate; i++)
            Win();

        Assert.False(RateGame.Instance.NeedRate);
        Services.SettingsFile.Set("addresses.WriteReviewAddress", "https://example.org");
        WholeGame.RunUntil(() => GetButton(QuestType.RateGame) is { HasRedMark: true });
        Tap(GetButton(QuestType.RateGame)!);
        WaitFor<RateGameMenu>();
        Press(Key.Escape);
        Seconds(1);
        Assert.True(GetButton(QuestType.RateGame) is { HasRedMark: false });

        Tap(GetButton(QuestType.RateGame)!);
        Tap(WaitFor<RateGameMenu>(), Localize("gui.menu.rate.close"));
        WholeGame.RunUntil(() => GetButton(QuestType.RateGame) == null);
        Assert.False(RateGame.Instance.DidRate);
    }

    [Fact]
    public void A_player_without_fuel_is_shown_the_other_game_once_if_that_has_a_page()
    {
        Give("Feature.CrossPromo.DownloadBV");
        StaminaManager.Instance.Remove(StaminaManager.Instance.Stamina);
        Assert.False(SpecialQuestManager.Instance.CrossPromoQuestBV.IsNeedOnPanel());
        Services.SettingsFile.Set("addresses.DownloadBV", "https://example.org");
        WholeGame.RunUntil(() => GetButton(QuestType.DownloadBV) is { HasRedMark: true });
        Tap(GetButton(QuestType.DownloadBV)!);
        Tap(WaitFor<CrossPromoMenu>().ButtonClose!);
        WholeGame.RunUntil(() => GetButton(QuestType.DownloadBV) == null);
    }
}
