using System.Text.Json.Nodes;
using Skelmoor.Crypt;
using Skelmoor.SaveGame;
using static Skelmoor.SaveGame.SaveGameService;

namespace Skelmoor.Tests;

public sealed class SaveGameServiceTests : SaveTest
{
    readonly Purse purse = new();

    /// <summary>Saves coins, which are progress, and the state of a lamp, which is local to this machine.</summary>
    sealed class Purse : ISaveable
    {
        public int Coins { get; set; }
        public bool IsLampOn { get; set; }

        public void OnSave(ISaver saverLocal, ISaver saverServer)
        {
            saverLocal.SaveItem("Purse.IsLampOn", IsLampOn);
            saverServer.SaveItem("Purse.Coins", Coins);
        }

        public void CleanupBeforeOnLoad()
        {
            Coins = -1;
            IsLampOn = false;
        }

        public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
        {
            IsLampOn = loaderLocal.LoadItem("Purse.IsLampOn", false);
            Coins = loaderServer.LoadItem("Purse.Coins", 5);
        }
    }

    /// <summary>Starts the program, and loads what was saved.</summary>
    SaveGameService StartAndLoad()
    {
        var service = Start(purse);
        new SceneObject("game").Add<Game>();
        Assert.True(service.LoadInitialUserData());
        return service;
    }

    /// <summary>Returns the coins in the saved profile, which may differ from those in the purse.</summary>
    static int ReadSavedCoins()
    {
        var dataset = SyncManager.GetDataset(identityId: "");
        return SyncManager.CreateServerProfileLoader(dataset).LoadItem("Purse.Coins", 0);
    }

    void WriteLocalFile(string name, string json) =>
        File.WriteAllBytes(GetPath(name), CryptUtils.Encrypt(json, SaveGameJsonSaver.XorKey));

    [Fact]
    public void Saved_values_are_loaded_at_the_next_start()
    {
        var service = StartAndLoad();
        Assert.True(service.IsFirstLaunch);
        Assert.Equal(5, purse.Coins);
        Assert.Empty(Directory.GetFiles(Folder));
        purse.Coins = 70;
        purse.IsLampOn = true;
        Settings.Instance.LocalSave.IsMusicOn = false;
        Settings.Instance.PlayerName = "Ada";

        string user = SyncManager.Instance.UserId;
        service.SaveUserData("test");

        Assert.False(StartAndLoad().IsFirstLaunch);
        Assert.Equal((70, true, false), (purse.Coins, purse.IsLampOn, Settings.Instance.LocalSave.IsMusicOn));
        Assert.Equal((user, "Ada"), (SyncManager.Instance.UserId, Settings.Instance.PlayerName));
    }

    [Theory]
    [InlineData(SaveMode.LocalAndServer, false, true, true)]
    [InlineData(SaveMode.OnlyLocal, false, true, false)]
    [InlineData(SaveMode.OnlyServer, false, false, true)]
    [InlineData(SaveMode.LocalAndServer, true, true, false)]
    [InlineData(SaveMode.OnlyServer, true, false, false)]
    public void A_save_writes_only_the_files_that_its_mode_and_a_block_allow(
        SaveMode mode, bool isBlocked, bool writesLocal, bool writesProfile)
    {
        var service = StartAndLoad();
        purse.Coins = 70;
        purse.IsLampOn = true;
        service.IsServerModeSaveBlocked = isBlocked;
        service.SaveUserData("test", mode);
        StartAndLoad();
        Assert.Equal((writesLocal, writesProfile), (purse.IsLampOn, purse.Coins == 70));
    }

    [Fact]
    public void Neither_a_game_without_its_progress_nor_a_crashed_one_is_saved()
    {
        Start(purse).SaveUserData("too early");
        var service = StartAndLoad();
        Game.Instance.IsCrashed = true;
        service.SaveUserData("too late");
        Assert.Empty(Directory.GetFiles(Folder));
    }

    [Fact]
    public void A_newer_profile_stays_as_it_is()
    {
        StartAndLoad();
        SyncManager.Instance.SaveToDataset(new JsonObject { ["saver.version"] = 32301, ["Purse.Coins"] = 900 });

        var service = Start(purse);
        bool wasRaised = false;
        service.UpdateRequired += () => wasRaised = true;
        Assert.False(service.LoadInitialUserData());
        Assert.True(wasRaised);
        service.SaveUserData("test");
        Assert.Equal(900, ReadSavedCoins());
    }

    /// <summary>Without a file of the current version, the newest readable one is loaded and kept. An unreadable one is renamed.</summary>
    [Theory]
    [InlineData(null, 29100)]
    [InlineData("[1]", 29100)]
    [InlineData("{", 29100)]
    [InlineData("{}", 32300)]
    public void The_newest_readable_local_file_is_loaded(string? current, int version)
    {
        if (current != null)
            WriteLocalFile("32300.sav", current);

        File.WriteAllText(GetPath("30000.sav"), "not a save");
        WriteLocalFile("29100.sav", """{"Purse.IsLampOn":true}""");
        WriteLocalFile("11000.sav", "{}");

        var service = StartAndLoad();
        Assert.Equal((version, version == 29100), (service.LocalLoader.LoadedVersion, purse.IsLampOn));
        service.SaveUserData("test");
        Assert.Equal(32300, StartAndLoad().LocalLoader.LoadedVersion);
        Assert.True(File.Exists(GetPath("29100.sav")));
        Assert.Equal(current is "[1]" or "{", File.Exists(GetPath("32300.sav.unreadable1")));

        if (current != "{}")
            TakeErrorLines("FAILED to read");
    }

    [Theory]
    [InlineData("Map", 80)]
    [InlineData("Battle", 5)]
    public void On_the_map_a_change_is_saved_within_two_seconds(string scene, int storedCoins)
    {
        StartAndLoad();
        Scene.Register(scene, () => { });
        Scene.Load(scene);
        Frames(200);
        purse.Coins = 70;
        Frames(60);
        purse.Coins = 80;

        // nearly two seconds later, everything is saved, and nothing is left for later
        Frames(119);
        int saveCount = CountSaves();
        Frames(600);
        Assert.Equal(saveCount, CountSaves());
        StartAndLoad();
        Assert.Equal(storedCoins, purse.Coins);

        // an automatic save logs the names of the changed items
        int CountSaves() => Lines.Count(line => line.Contains("Purse.Coins"));
    }

    /// <summary>Earns coins on the map, in a window. Returns when they are being saved on another thread.</summary>
    SaveGameService EarnInWindow(int coins)
    {
        var service = StartAndLoad();
        Clock.IsRealTime = true;
        // the other thread runs at the start of the next frame
        Worker.IsSynchronous = true;
        Scene.Register("Map", () => { });
        Scene.Load("Map");
        purse.Coins = coins;

        while (!Lines.Exists(line => line.Contains("on the map")))
            Frames(1);

        return service;
    }

    [Fact]
    public void In_a_window_no_frame_waits_until_the_disk_has_saved_a_change()
    {
        EarnInWindow(coins: 70);
        Assert.Equal(0, ReadSavedCoins());
        Frames(1);
        Assert.Equal(70, ReadSavedCoins());
    }

    [Theory]
    [InlineData("Map")]
    [InlineData("Battle")]
    public void A_change_during_a_slow_save_is_saved_after_it_wherever_the_player_is_by_then(string nextScene)
    {
        var service = EarnInWindow(coins: 70);
        Frames(1);
        var slowSave = service.CoSaveUserData("slow", SaveMode.OnlyLocal);
        slowSave.MoveNext();

        purse.Coins = 80;
        Frames(600);
        Assert.Equal(70, ReadSavedCoins());
        Scene.Register(nextScene, () => { });
        Scene.Load(nextScene);
        Frames(2);

        while (slowSave.MoveNext())
        {
        }

        Frames(2);
        Assert.Equal(80, ReadSavedCoins());
    }

    [Fact]
    public void A_sync_waits_for_the_running_save_before_it_may_replace_the_profile()
    {
        EarnInWindow(coins: 70).IsServerModeSaveBlocked = true;
        Assert.Equal(70, ReadSavedCoins());
    }

    [Fact]
    public void A_save_that_began_before_a_crash_is_finished_before_the_game_closes()
    {
        EarnInWindow(coins: 70);
        Game.QuitWithoutSaving();
        Assert.Equal(70, ReadSavedCoins());
    }

    [Fact]
    public void A_failed_save_is_reported_once_and_retried()
    {
        var service = StartAndLoad();
        Clock.IsRealTime = true;
        Worker.IsSynchronous = true;
        int raisedCount = 0;
        service.SavingFailed += () => raisedCount++;

        // a folder in the place of the file
        Directory.CreateDirectory(GetPath("32300.sav"));
        purse.Coins = 70;
        service.SaveUserData("test");
        service.SaveUserData("test");
        Assert.Equal(1, raisedCount);
        Assert.Empty(Directory.GetFiles(Folder, "*.new"));

        // trying in every frame would make the game stutter
        Frames(300);
        Assert.Equal(3, Lines.Count(line => line.Contains("FAILED to write")));

        Directory.Delete(GetPath("32300.sav"));
        purse.IsLampOn = true;

        // a failed save is retried after ten seconds
        Frames(11 * 60);
        Assert.Equal(1, raisedCount);
        StartAndLoad();
        Assert.Equal((70, true), (purse.Coins, purse.IsLampOn));
        TakeErrorLines("FAILED to write");
    }

    [Fact]
    public void A_save_that_fails_is_not_forgotten_when_an_older_one_reports_its_success()
    {
        var service = StartAndLoad();
        Worker.IsSynchronous = true;

        var olderSave = service.CoSaveUserData("older", SaveMode.OnlyLocal);
        olderSave.MoveNext();

        // the older save is written now, but reports its success only at the end of this test
        Worker.RunPending();
        File.Delete(GetPath("32300.sav"));
        Directory.CreateDirectory(GetPath("32300.sav"));
        service.SaveUserData("newer");

        while (olderSave.MoveNext())
        {
        }

        Assert.True(service.HasFailed);
        TakeErrorLines("FAILED to write");
    }

    [Fact]
    public void A_wipe_leaves_only_the_preferences_and_the_quit_after_it_saves_nothing()
    {
        var service = StartAndLoad();
        purse.Coins = 70;
        service.SaveUserData("test");
        service.Wipe(setPrefsSyncOff: false);
        Assert.True(Game.IsQuitting);
        Assert.Equal([GetPath("preferences.json")], Directory.GetFiles(Folder));
    }
}
