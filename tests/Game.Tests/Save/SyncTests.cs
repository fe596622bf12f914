using System.Text.Json;
using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;
using Skelmoor.Crypt;
using Skelmoor.Debugging;
using Skelmoor.SaveGame;
using Skelmoor.Services;
using Skelmoor.Services.Datasets;
using static Skelmoor.SyncManager;

namespace Skelmoor.Tests;

/// <summary>How a player's progress is synchronized between two machines, "home" and "away", of which one runs at a time.</summary>
public sealed class SyncTests : DataFolderTest
{
    /// <summary>The name of the game's data in the cloud.</summary>
    const string Dataset = "tev";

    static SyncManager Sync => SyncManager.Instance;
    static int Coins => MoneyManager.Instance.Coins;

    /// <summary>The question which progress to keep, if it is shown.</summary>
    static SwitchAccountMenu? Question
    {
        get
        {
            var menu = MenuManager.Instance?.GetCurrentMenu(MenuManager.MenuPriority.High) as SwitchAccountMenu;
            return menu is { IsShowCompleted: true } ? menu : null;
        }
    }

    static MyDataset CurrentDataset => Sync.CurrentAccount.Dataset;
    static string Database => Path.Combine(DataFolder.Path, StorageName);

    void StartOn(string machine, int hoursAhead = 0)
    {
        DataFolder.Path = GetPath(machine);
        WholeGame.Start(cloudFolder: GetPath("services"), hoursAhead);
    }

    /// <summary>Runs frames until the condition is true, with time for a sync on another thread.</summary>
    static void WaitUntil(Func<bool> isDone) => WholeGame.RunUntil(() =>
    {
        if (Sync.IsInProgress)
            Thread.Sleep(3);

        return isDone();
    });

    /// <summary>Waits until the map has shown everything, and syncs.</summary>
    static void SettleAndSync()
    {
        WaitUntil(() => Sync.State != SyncState.Idle && !Sync.IsInProgress
            && WholeGame.IsMapIdle && MenuManager.Instance.FlyingMoney.IsIdle);
        SyncNow();
    }

    static void SyncNow()
    {
        Sync.Synchronize(force: true);
        WaitUntil(() => !Sync.IsInProgress);
    }

    /// <summary>Syncs, but the response to the push is lost.</summary>
    static void SyncWithoutPushResponse()
    {
        ServiceHosts.Interceptor = (request, response) =>
            request.Address.AbsolutePath.EndsWith("put") ? RawResponse.NoResponse("lost") : response;
        SyncNow();
        ServiceHosts.Interceptor = null;
    }

    /// <summary>Waits until the cloud has accepted a push, but this machine hasn't recorded that yet.</summary>
    static void BeginPush()
    {
        bool isPaused = false;
        Sync.PushPaused = _ => isPaused = true;
        Sync.Synchronize(force: true);
        WaitUntil(() => isPaused);
    }

    /// <summary>Waits for the question which progress to keep.</summary>
    static SwitchAccountMenu WaitForQuestion()
    {
        WaitUntil(() => Question != null);
        return Question!;
    }

    /// <summary>Saves progress with this many coins.</summary>
    static void EarnUpTo(int coins)
    {
        MoneyManager.Instance.AddCurrency(InGameCurrencies.Coins, coins - Coins);
        SaveGameService.Instance.SaveUserData("earned");
    }

    /// <summary>Gives the cloud progress with this many coins, as if from another machine, while the game is open on this one.</summary>
    static void EarnElsewhere(int coins) => new CloudService().Store.Update((state, _) =>
    {
        var datasets = state.Identities.Values.Single().Datasets;
        var (records, syncCount, _) = datasets[Dataset];
        var profile = CognitoUtils.GetJObject(records.Single().Value, Game.IsProduction);
        profile[MoneyManager.GetSaveKey(InGameCurrencies.Coins)] = coins;
        return datasets[Dataset] = new DatasetUpdates([new("json", ToRecord(profile), syncCount + 1)], syncCount + 1);
    });

    /// <summary>Waits for an alert, which stops the game, and closes it.</summary>
    static void CloseAlert()
    {
        WaitUntil(() => Clock.IsHalted);
        Press(Key.Enter);
    }

    /// <summary>Wins the first mission at home, spends all fuel, and syncs with 500 coins.</summary>
    void BeginAtHome() => BeginOn("home", coins: 500);

    void BeginOn(string machine, int coins, int hoursAhead = 0)
    {
        StartOn(machine, hoursAhead);
        WaitUntil(() => Sync.State == SyncState.Ok);
        WinFirstMissionAndSpendFuel();
        TutorialStorage.Instance.PassAll();
        SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Map);
        SettleAndSync();
        EarnUpTo(coins);
        SyncNow();
    }

    static void WinFirstMissionAndSpendFuel()
    {
        MissionsStorage.Instance.AddMissionWin(MissionsStorage.FirstMissionId, stars: 3);
        StaminaManager.Instance.Remove(StaminaManager.Instance.Stamina);
    }

    /// <summary>Starts the game on a machine that can't reach the cloud.</summary>
    void StartOffline(string machine, int hoursAhead = 0)
    {
        StartOn(machine, hoursAhead);
        SettingsFile.Set("services.sync", "no");
        WaitUntil(() => MapController.Instance.Exists() || GameController.Instance.Exists());
        Frames(200);
    }

    static string ToRecord(JsonObject profile) => CognitoUtils.ConvertJsonToRecordValue(profile, Game.IsProduction);

    static void RunSql(string sql)
    {
        using var database = new SqliteConnection($"Data Source={Database};Pooling=False");
        database.Open();
        new SqliteCommand(sql, database).ExecuteNonQuery();
    }

    /// <summary>Starts the game on this machine, and syncs.</summary>
    void StartAndSync(string machine)
    {
        StartOn(machine);
        SettleAndSync();
    }

    /// <summary>
    /// Plays on both machines, to 700 coins at home and 600 away, and returns the question at home about which progress to keep.
    /// </summary>
    SwitchAccountMenu PlayOnBoth()
    {
        BeginAtHome();
        EarnUpTo(700);
        StartAndSync("away");
        EarnUpTo(600);
        SyncNow();
        StartOn("home");
        return WaitForQuestion();
    }

    [Fact]
    public void A_second_machine_gets_the_progress_and_one_on_which_nobody_played_follows_without_a_question()
    {
        BeginAtHome();

        // the progress now belongs to the player's identity in the cloud
        Assert.False(DatasetExistsInDb(identityId: ""));
        StartAndSync("away");
        Assert.Equal(500, Coins);
        EarnUpTo(600);
        SyncNow();

        StartOn("home");
        SettleAndSync();
        Assert.Equal(600, Coins);
    }

    /// <summary>
    /// Fuel has refilled, deals, offers and the daily quest are new, an update has brought missions, turnips have been removed after their
    /// season, and the player has looked at the shop, a card and a new part of the bus, tried an item in a slot, and changed the language.
    /// But he hasn't played.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(9 * 24)]
    public void Changes_that_happen_without_playing_cause_no_question(int hours)
    {
        BeginAtHome();
        CarPartsManager.Instance.AddOwnedPart(CarPartId.BusWheels2);
        MoneyManager.Instance.AddCurrency(InGameCurrencies.Pumpkin, 5);
        SaveGameService.Instance.SaveUserData("gifts");
        SyncNow();

        // as if the last save came from an older version, which had fewer missions and didn't store the name
        var profile = CognitoUtils.GetJObject(CurrentDataset.Get("json"), Game.IsProduction);
        profile["Missions.IsUnlocked_lst"] = "1,102";
        profile.Remove("Settings.PlayerName");
        CurrentDataset.Put("json", ToRecord(profile), needsUpload: false);

        StartAndSync("away");
        EarnUpTo(600);
        SyncNow();

        StartOffline("home", hours);
        Shop.Instance.MarkAsViewedByShopButton();
        UnitsManager.Instance.SetUnitShowed(CreatureType.h_cop);
        CarPartsManager.Instance.GetOwnedPart(CarPartId.BusWheels2)!.RenoveNew();
        var bread = ItemStorage.Instance.GetAbstractItem("item_bread", throwIfUnknown: true)!;
        ItemStorage.Instance.UnitReservedItems.AddItem(CreatureType.h_naked, bread, position: 0);
        ItemStorage.Instance.UnitReservedItems.RemoveItem(CreatureType.h_naked, position: 0);
        SpecialQuestManager.Instance.StaminaVideo.SetAppearedOnQuestsPanel();
        Settings.Instance.ChangeLanguage(Language.German);
        SaveGameService.Instance.SaveUserData("waited");
        SettingsFile.Set("services.sync", "yes");
        SyncNow();
        Assert.Equal(600, Coins);
    }

    [Fact]
    public void Every_kind_of_reward_counts_as_progress_that_can_be_lost()
    {
        BeginAtHome();

        string[] gifts =
        [
            "xp 5", "Coins 1", "Prem 1", "SafeCoins 1", "item_bread 1", "RandomCarParts 1", "legbox 1", "buff EnergyDrink 1",
            "RandomPaints 1", "unit h_cop", "skin h_cop 1", "Feature.set_2",
        ];

        foreach (string gift in gifts)
        {
            var before = SaveGameService.Instance.CollectProfile();
            Assert.False(SaveGameService.Instance.HasChangedSince(before));
            QuestReward.Parse(gift).Give(animate: false, markAsGiven: true, DropManager.RandomSeed.Common);
            Assert.True(SaveGameService.Instance.HasChangedSince(before), gift);
        }
    }

    /// <summary>The player may have continued without his progress before the cloud responds.</summary>
    [Theory]
    [InlineData("", false)]
    [InlineData("", true)]
    [InlineData(" ", false)]
    [InlineData("null", true)]
    [InlineData("{}", false)]
    [InlineData("{}", true)]
    [InlineData(null, false)]
    [InlineData(null, true)]
    public void An_empty_record_on_this_machine_doesnt_replace_the_progress_in_the_cloud(string? record, bool playsFirst)
    {
        BeginAtHome();

        if (record == null)
            RunSql("DELETE FROM records");
        else
            CurrentDataset.Put("json", record == "{}" ? ToRecord([]) : record, needsUpload: false);

        if (playsFirst)
        {
            StartOffline("home");
            WinFirstMissionAndSpendFuel();
            SaveGameService.Instance.SaveUserData("played");
            StartOn("home");
            WaitForQuestion().UseRemote();
        }
        else
        {
            StartOn("home");
            if (record != null)
                CloseAlert();
        }

        SettleAndSync();
        Assert.Equal(500, Coins);
        StartAndSync("away");
        Assert.Equal(500, Coins);
    }

    [Fact]
    public void The_player_is_asked_before_a_machine_that_started_over_with_an_empty_cloud_replaces_his_progress()
    {
        BeginAtHome();

        new CloudService().Store.Update((state, _) =>
        {
            var datasets = state.Identities.Values.Single().Datasets;
            var emptyRecord = datasets[Dataset].Records.Single() with { Value = "" };
            return datasets[Dataset] = datasets[Dataset] with { Records = [emptyRecord] };
        });

        // a new copy in the cloud takes its count from the time, so an hour later the count differs
        BeginOn("away", coins: 100, hoursAhead: 1);
        StartOn("home", hoursAhead: 1);
        WaitForQuestion().KeepLocal();
        SettleAndSync();
        Assert.Equal(500, Coins);
    }

    [Fact]
    public void The_player_is_asked_before_the_clouds_progress_replaces_what_he_has_just_played_offline()
    {
        BeginAtHome();
        StartOffline("away");
        WinFirstMissionAndSpendFuel();
        EarnUpTo(100);
        SettingsFile.Set("services.sync", "yes");
        SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Map);
        WaitForQuestion();
        Assert.NotEqual(500, Coins);
    }

    /// <summary>The JSON reader accepts both faults, and throws only when these values are read.</summary>
    [Fact]
    public void A_faulty_profile_from_the_cloud_doesnt_stop_a_start()
    {
        BeginAtHome();

        uint key = SettingsFile.GetUInt("keys.profile");
        new CloudService().Store.Update((state, _) =>
        {
            var datasets = state.Identities.Values.Single().Datasets;
            var record = datasets[Dataset].Records.Single();
            string profile = CryptUtils.DecryptString(record.Value, key);
            profile = profile[..^1] + ",\"Settings.PlayerName\":\"half \\ud83d\",\"Shop.UnopenedAssistantPacks\":null}";
            record = record with { Value = CryptUtils.EncryptString(profile, key) };
            return datasets[Dataset] = datasets[Dataset] with { Records = [record] };
        });

        StartAndSync("away");
        StartAndSync("away");
        Assert.Equal((500, "half \ufffd"), (Coins, Settings.Instance.PlayerName));
    }

    [Theory]
    [InlineData(true, 600)]
    [InlineData(false, 700)]
    public void If_both_machines_have_played_the_players_choice_applies_to_both(bool takesOther, int coins)
    {
        // without an answer, both keep their progress, and the next sync asks again
        PlayOnBoth().Cancel();
        Sync.Synchronize(force: true);
        WaitUntil(() => Question == null);

        var question = WaitForQuestion();
        if (takesOther)
            question.UseRemote();
        else
            question.KeepLocal();

        SettleAndSync();
        Assert.Equal(coins, Coins);
        StartOn("away");
        SettleAndSync();
        Assert.Equal(coins, Coins);
    }

    /// <summary>The kept progress is still being sent when the player continues, and the game is killed soon after that.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_the_player_earns_right_after_his_choice_is_saved(bool takesOther)
    {
        var question = PlayOnBoth();
        if (takesOther)
        {
            question.UseRemote();
            WaitUntil(() => !Sync.IsInProgress);
        }
        else
        {
            bool isSending = false;
            Sync.PushPaused = _ => isSending = true;
            question.KeepLocal();
            WaitUntil(() => isSending);
        }

        EarnUpTo(900);
        StartOffline("home");
        Assert.Equal(900, Coins);
    }

    [Fact]
    public void If_the_chosen_progress_cannot_be_stored_the_current_one_is_kept()
    {
        var question = PlayOnBoth();
        File.Move(Database, Database + ".aside");
        Directory.CreateDirectory(Database);
        question.UseRemote();
        WaitUntil(() => !Sync.IsInProgress);
        Directory.Delete(Database);
        File.Move(Database + ".aside", Database);
        Assert.Equal((SyncState.Failed, 700), (Sync.State, Coins));
        WaitUntil(() => Question == null);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_lost_or_damaged_database_is_restored_from_the_cloud(bool isTruncated)
    {
        BeginAtHome();

        if (isTruncated)
            File.WriteAllBytes(Database, File.ReadAllBytes(Database)[..3000]);
        else
            File.Delete(Database);

        StartOn("home");
        if (isTruncated)
            CloseAlert();

        SettleAndSync();
        Assert.Equal(500, Coins);
        Assert.Equal(isTruncated, File.Exists(Database + ".unreadable1"));
    }

    /// <summary>Even if everything else was lost, the player isn't asked whether to keep an empty progress.</summary>
    [Theory]
    [InlineData("services")]
    [InlineData("services/player.json")]
    [InlineData("services/cloud.json")]
    [InlineData("home/32300.sav")]
    [InlineData("home/32300.sav services")]
    public void Progress_on_this_machine_survives_the_loss_of_every_other_file(string lost)
    {
        BeginAtHome();

        foreach (string path in lost.Split(' ').Select(GetPath))
        {
            if (Directory.Exists(path))
                Directory.Delete(path, recursive: true);
            else
                File.Delete(path);
        }

        StartOn("home");
        Assert.Equal(500, Coins);
        SettleAndSync();
        Assert.Equal((SyncState.Ok, 500), (Sync.State, Coins));
        StartAndSync("away");
        Assert.Equal(500, Coins);
    }

    /// <summary>The database of a second machine also has the new game that began there before the progress arrived.</summary>
    [Fact]
    public void Progress_from_another_machine_survives_the_loss_of_every_other_file_too()
    {
        BeginAtHome();
        StartAndSync("away");
        ServiceHosts.WaitUntilIdle();
        File.Delete(GetPath("away/32300.sav"));
        Directory.Delete(GetPath("services"), recursive: true);
        StartOn("away");
        Assert.Equal(500, Coins);
    }

    [Fact]
    public void Progress_that_the_cloud_doesnt_have_is_found_even_without_the_local_file()
    {
        BeginAtHome();
        File.Delete(new CloudService().Store.Path);
        EarnUpTo(600);

        // as if this machine had never synced
        CurrentDataset.SaveToLocal(syncCount: 0, record: null);
        File.Delete(GetPath("home/32300.sav"));
        StartOn("home");
        SettleAndSync();
        Assert.Equal(600, Coins);
    }

    /// <summary>The player replaces the game's own file with the backup, and the game asks again.</summary>
    [Fact]
    public void Abandoned_progress_is_kept_as_a_file_and_can_be_chosen_again()
    {
        PlayOnBoth().UseRemote();
        SettleAndSync();
        File.Move(Directory.GetFiles(DataFolder.Path, "progress-given-up-*.db").Single(), Database, overwrite: true);
        StartOn("home");
        Assert.Equal(700, Coins);
        WaitForQuestion().KeepLocal();
        SettleAndSync();
        StartAndSync("away");
        Assert.Equal(700, Coins);
    }

    [Fact]
    public void An_unreadable_record_is_backed_up_and_replaced_by_the_clouds_copy()
    {
        BeginAtHome();
        CurrentDataset.Put("json", "beyond reading");
        StartOn("home");
        CloseAlert();
        SettleAndSync();
        Assert.Equal(500, Coins);
        Assert.Single(Directory.GetFiles(DataFolder.Path, "progress-unreadable-*.db"));
    }

    [Fact]
    public void A_push_whose_response_was_lost_causes_no_conflict()
    {
        BeginAtHome();
        EarnUpTo(510);

        BeginPush();
        EarnUpTo(520);

        // the game is killed now
        StartOn("home");
        SettleAndSync();
        StartAndSync("away");
        Assert.Equal(520, Coins);
    }

    [Fact]
    public void Quitting_after_a_push_whose_response_was_lost_causes_no_conflict()
    {
        BeginAtHome();
        EarnUpTo(510);
        SyncWithoutPushResponse();
        EarnUpTo(520);
        Game.Quit();

        StartAndSync("home");
        StartAndSync("away");
        Assert.Equal(520, Coins);
    }

    /// <summary>A run of Turnip Night changes nothing else that counts as progress.</summary>
    [Fact]
    public void Turnips_that_the_player_has_earned_elsewhere_after_a_push_whose_response_was_lost_arrive()
    {
        BeginAtHome();
        FeaturesLocker.Instance.ClaimFeature(WeeklyEventManager.FeatureKey);
        EarnUpTo(510);
        SyncWithoutPushResponse();

        StartAndSync("away");
        WeeklyEventManager.Instance.SeasonalEventPlayTimeEnd = TimeUtils.ConvertToUnixTimestamp(Clock.UtcNow.AddDays(1));
        MoneyManager.Instance.AddCurrency(InGameCurrencies.Pumpkin, 12);
        Game.Quit();

        StartAndSync("home");
        Assert.Equal(12, MoneyManager.Instance.CurrencyAmount(InGameCurrencies.Pumpkin));
    }

    [Fact]
    public void Continuing_elsewhere_after_a_push_whose_response_was_lost_causes_no_question()
    {
        BeginAtHome();
        EarnUpTo(510);
        SyncWithoutPushResponse();

        StartAndSync("away");
        EarnUpTo(520);
        Game.Quit();

        StartAndSync("home");
        Assert.Equal(520, Coins);
    }

    [Fact]
    public void Progress_is_sent_ten_seconds_later_if_the_last_sync_has_only_just_ended()
    {
        BeginAtHome();

        // from now on, the date follows the frames instead of the real time
        Clock.SetUtcNow(Clock.UtcNow);
        EarnUpTo(600);
        Sync.Synchronize(force: false);
        Assert.False(Sync.IsInProgress);
        WaitUntil(() => CurrentDataset.GetRecord("json") is { IsModified: false });
    }

    [Fact]
    public void What_the_player_does_last_is_sent_as_the_game_quits()
    {
        BeginAtHome();
        MoneyManager.Instance.AddCurrency(InGameCurrencies.Coins, 100);
        Game.Quit();

        // the first sync brings the progress, and the second would follow ten seconds later
        StartOn("away");
        WaitUntil(() => Coins == 600 && WholeGame.IsMapIdle);
        EarnUpTo(700);
        // as if the player had closed a window in the background, which is first focused
        Sync.Synchronize(force: true);
        Game.Quit();

        StartAndSync("home");
        Assert.Equal(700, Coins);
    }

    [Fact]
    public void What_the_player_does_during_a_push_is_also_sent_as_the_game_quits()
    {
        BeginAtHome();
        EarnUpTo(510);

        BeginPush();
        EarnUpTo(520);
        Game.Quit();

        StartAndSync("away");
        Assert.Equal(520, Coins);
    }

    [Fact]
    public void A_push_that_arrives_after_the_game_has_quit_causes_no_question()
    {
        BeginAtHome();
        EarnUpTo(510);

        // longer than the game waits as it quits
        var uploadTime = TimeSpan.FromSeconds(2.5);
        bool isUploading = false;
        ServiceHosts.RegisterOnWorker(CloudService.Host, request =>
        {
            if (request.Address.AbsolutePath.EndsWith("put"))
            {
                isUploading = true;
                Thread.Sleep(uploadTime);
            }

            return new CloudService().Handle(request);
        });
        Sync.Synchronize(force: true);
        WaitUntil(() => isUploading);
        EarnUpTo(520);
        Game.Quit();
        ServiceHosts.WaitUntilIdle();

        StartAndSync("home");
        StartAndSync("away");
        Assert.Equal(520, Coins);
    }

    /// <summary>The cloud refuses what this machine sends first, because the player has meanwhile played on another one.</summary>
    [Fact]
    public void What_the_player_does_last_is_also_sent_after_he_has_chosen_the_other_machines_progress()
    {
        BeginAtHome();
        EarnElsewhere(coins: 600);
        EarnUpTo(700);
        Game.Quit();

        StartOn("home");
        WaitForQuestion().UseRemote();
        SettleAndSync();
        EarnUpTo(605);
        Game.Quit();

        StartAndSync("away");
        Assert.Equal(605, Coins);
    }

    /// <summary>The game was still open when the machine fell asleep, and its window has kept the focus.</summary>
    [Fact]
    public void What_the_player_did_elsewhere_while_this_machine_was_asleep_arrives_before_he_continues()
    {
        BeginAtHome();
        EarnElsewhere(coins: 600);

        Clock.SetUtcNow(Clock.UtcNow.AddHours(8));
        WaitUntil(() => Coins == 600);
    }

    [Fact]
    public void A_new_name_alone_reaches_the_other_machine()
    {
        BeginAtHome();
        Settings.Instance.PlayerName = "Ada";
        SyncNow();
        StartAndSync("away");
        Assert.Equal("Ada", Settings.Instance.PlayerName);

        // the default name, typed by the player
        Settings.Instance.PlayerName = "Driver";
        SyncNow();
        StartAndSync("home");
        Assert.Equal("Driver", Settings.Instance.PlayerName);

        // each machine shows the default name in its own language
        Settings.Instance.ChangeLanguage(Language.German);
        Assert.Equal("Fahrer", Settings.Instance.PlayerName);
        // a machine with an older version would show an empty name
        Assert.False(SaveGameService.Instance.CollectProfile().ContainsKey("Settings.PlayerName"));
        EarnUpTo(700);
        SyncNow();
        StartAndSync("away");
        Assert.Equal((700, "Driver"), (Coins, Settings.Instance.PlayerName));
    }

    /// <summary>A folder in the place of the file can be neither written nor deleted.</summary>
    [Fact]
    public void A_push_that_cannot_be_recorded_still_succeeds()
    {
        BeginAtHome();
        Directory.CreateDirectory(GetPath("home/LastPutRecordsInfo.txt"));
        EarnUpTo(600);
        SyncNow();
        Assert.Equal(SyncState.Ok, Sync.State);
        StartAndSync("away");
        Assert.Equal(600, Coins);
    }

    /// <summary>The file about a push from before the loss must not make the cloud's copy look like a part of the new progress.</summary>
    [Fact]
    public void After_a_loss_an_old_push_doesnt_let_new_progress_replace_the_clouds_copy()
    {
        BeginAtHome();
        var record = CurrentDataset.GetRecord("json")!;
        var push = new { SyncCount = record.SyncCount - 1, record.DeviceLastModifiedDate };
        File.WriteAllText(GetPath("home/LastPutRecordsInfo.txt"), JsonSerializer.Serialize(push));
        CurrentDataset.Put("json", "beyond reading");

        StartOffline("home");
        WinFirstMissionAndSpendFuel();
        SaveGameService.Instance.SaveUserData("played");
        StartOn("home");
        WaitForQuestion().UseRemote();
        SettleAndSync();
        Assert.Equal(500, Coins);
    }

    [Fact]
    public void Settings_that_cannot_be_saved_dont_stop_a_push()
    {
        BeginAtHome();
        File.Delete(GetPath("home/32300.sav"));
        Directory.CreateDirectory(GetPath("home/32300.sav"));
        EarnUpTo(600);
        CloseAlert();
        SyncNow();
        TakeErrorLines("FAILED to write");
        StartAndSync("away");
        Assert.Equal(600, Coins);
    }

    [Fact]
    public void A_wipe_during_a_sync_leaves_no_progress()
    {
        BeginAtHome();
        Worker.IsSynchronous = true;
        Sync.Synchronize(force: true);

        // the work of this stage reads the database, and would create a missing one
        WaitUntil(() => Sync.State == SyncState.Stage3);
        SaveGameService.Instance.Wipe(setPrefsSyncOff: false);
        Worker.RunPending();
        Assert.False(File.Exists(Database));
    }

    [Fact]
    public void A_cloud_that_lost_its_copy_gets_a_new_one()
    {
        BeginAtHome();
        File.Delete(new CloudService().Store.Path);
        SyncNow();
        SyncNow();
        StartAndSync("away");
        Assert.Equal(500, Coins);
    }

    [Fact]
    public void The_profile_of_a_newer_game_is_not_overwritten()
    {
        BeginAtHome();

        var store = new CloudService().Store;
        string newerProfile = ToRecord(new() { ["saver.version"] = SaveGameJsonSaver.Version + 1 });
        const int laterSyncCount = 99;
        var updates = new DatasetUpdates([new("json", newerProfile, laterSyncCount)], laterSyncCount);
        store.Update((state, _) => state.Identities.Values.Single().Datasets[Dataset] = updates);
        EarnUpTo(600);
        SyncNow();
        // an alert asks him to update the game
        Assert.Equal((SyncState.Failed, 600, true), (Sync.State, Coins, Clock.IsHalted));
        Assert.Equal(newerProfile, store.GetState().Identities.Values.Single().Datasets[Dataset].Records.Single().Value);
    }

    [Fact]
    public void A_deleted_identity_stops_the_game_at_its_next_sync()
    {
        BeginAtHome();

        SyncServerRequests.DeleteIdentityResponse? response = null;
        SyncServerRequests.DeleteCurrentIdentity(it => response = it);
        WaitUntil(() => response != null);
        Assert.Null(response!.Error);
        Sync.Synchronize(force: true);
        WaitUntil(() => Game.Instance.IsCrashed);
        // an alert, because nothing is saved any more
        Assert.True(Clock.IsHalted);
        Assert.Empty(new CloudService().Store.GetState().Identities.Values.Single().Datasets);
    }

    [Fact]
    public void A_database_from_before_the_cloud_keeps_its_progress()
    {
        RunSql("""
            CREATE TABLE records (identity TEXT NOT NULL, dataset TEXT NOT NULL, key TEXT NOT NULL, value TEXT,
                sync_count INTEGER NOT NULL DEFAULT 0, modified INTEGER NOT NULL DEFAULT 1, PRIMARY KEY (identity, dataset, key));
            INSERT INTO records (identity, dataset, key, value) VALUES ('unknown', 'tev', 'json', 'earned');
            PRAGMA user_version = 1
            """);

        Assert.Equal([new DatasetRecord("json", "earned", 0, null, IsModified: true)], GetDataset("").Records);
        Assert.Equal("earned", GetDataset("").Get("json"));
    }
}
