using System.Text.RegularExpressions;
using Skelmoor.Debugging;
using Skelmoor.SaveGame;
using Skelmoor.Services.Datasets;

namespace Skelmoor.Tests;

public sealed class MenuTests : DeveloperTest
{
    /// <summary>Entries that end the game or the scene, or start another program. Most have their own test.</summary>
    static readonly string[] skipped =
    [
        "Clear progress", "Exception", "Crash", "Open date", "Open all units", "Open this set", "Pass tutorials", "Reload", "Go", "ENABLED",
    ];

    /// <summary>Entries that reload the map.</summary>
    static readonly string[] reloading = ["Open all units", "Open this set", "Pass tutorials"];

    /// <summary>Gives the player money, rank 30, all units and all missions of the first set.</summary>
    static void AdvancePlayer()
    {
        Give("Coins 500000;Prem 5000;Tickets 50;Spins 5");
        ReachRank(30);

        foreach (string name in reloading)
        {
            Press("Progress", name);
            Frames(2);
            CloseArrivalScreens();
        }

        Press("Units", "Upgrade all");
    }

    /// <summary>Closes all screens that open automatically on a loaded map: offers, a new rank, a new set.</summary>
    static void CloseArrivalScreens()
    {
        for (int i = 0; i < 100 && !IsOnIdleMap(); i++)
        {
            Seconds(1);
            if (MapController.Instance.Exists())
                Menus.CurrentMenu?.RaiseMenuClosed(warnIfAlreadyClosed: false);
        }

        Assert.True(WholeGame.IsMapIdle);

        static bool IsOnIdleMap() => MapController.Instance.Exists() && WholeGame.IsMapIdle;
    }

    /// <summary>Returns to the map if the last entry started a battle.</summary>
    static void LeaveBattle()
    {
        if (MapController.Instance.Exists() && !MapController.Instance.PreparingForBattleLoad)
            return;

        WaitForBattle();
        // other entries raised the player's rank, which would open screens now
        ReachRank(RankStorage.Instance.PlayerLevel);
        SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Map);
        CloseArrivalScreens();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Every_entry_of_the_developer_menu_can_be_pressed(bool isAdvanced)
    {
        if (isAdvanced)
            AdvancePlayer();

        foreach (string panel in DebugMenu.PanelNames)
        {
            for (int i = 0; i < Open(panel).Rows.AddedButtons.Count; i++)
            {
                var (name, press) = Open(panel).Rows.AddedButtons[i];
                if (skipped.Any(name.StartsWith))
                    continue;

                press();
                Frames(2);
                AnswerAlerts();
                LeaveBattle();
            }
        }
    }

    [Fact]
    public void A_mission_of_a_locked_set_can_be_started_by_its_number()
    {
        ProgressPanel.ChooseMission("505");
        Press("Progress", "Start mission");
        WaitForBattle();
        Assert.Equal(505, GameController.Settings.Mission.Id);
    }

    [Fact]
    public void A_button_uses_what_was_just_typed_into_a_field()
    {
        var rows = Open("Progress").Rows;
        // a click into the field for the mission's number
        rows.Object.GetInChildren<TextField>()[0].Object.Require<Button>().Clicked!();

        foreach (char letter in "102")
            Input.Type(letter);

        Frames(1);
        Press(rows, "Start mission");
        WaitForBattle();
        Assert.Equal(102, GameController.Settings.Mission.Id);
    }

    [Theory]
    [InlineData("Clear progress", true)]
    [InlineData("Clear progress disable sync", false)]
    public void Cleared_progress_is_gone_at_the_next_start(string entry, bool isSyncOn)
    {
        SaveGameService.Instance.SaveUserData("test");
        Open("Progress").Rows.AddedButtons.Single(it => it.Name == entry).Press();
        Assert.True(Game.IsQuitting);
        WholeGame.Start();
        Assert.Equal((0, isSyncOn), (MissionsStorage.Instance[MissionsStorage.FirstMissionId].Wins, Settings.Instance.LocalSave.IsSyncOn));
    }

    [Fact]
    public void Clear_progress_local_needs_a_synced_player_and_clears_cloud_and_services_too()
    {
        Press("Progress", "Clear progress local");
        Frames(30);
        Assert.False(Game.IsQuitting, "a player who has never synced keeps his progress");

        string cloudFolder = Directory.CreateDirectory(GetPath("cloud")).FullName;
        WholeGame.Start(cloudFolder);
        AwaitCloud(() => WholeGame.IsMapIdle && SyncManager.Instance.IsLoggedInAndSynced);

        File.WriteAllText(Path.Combine(cloudFolder, "arena.json"), "{}");
        Press("Progress", "Clear progress local");
        AwaitCloud(() => Game.IsQuitting);

        Assert.False(File.Exists(Path.Combine(cloudFolder, "arena.json")));
        Assert.Empty(new CloudService().Store.GetState().Identities.Values.Single().Datasets);
        WholeGame.Start();
        Assert.Equal(0, MissionsStorage.Instance[MissionsStorage.FirstMissionId].Wins);
    }

    /// <summary>Runs frames until the condition is true. Pauses leave time for the cloud, which uses other threads.</summary>
    static void AwaitCloud(Func<bool> isDone) => WholeGame.RunUntil(isDone, () => Thread.Sleep(1));

    [Fact]
    public void The_shifted_clock_never_goes_back_and_outlives_the_program()
    {
        // comparable with the local date, because the developer's clock begins in UTC
        var before = ConfigAndDateLoader.BestKnownDate;
        // the button that turns the clock on shows its state
        foreach (string name in (string[])["DISABLED", "+ 1 day", "+ 1 day"])
            Press("Clock", name);

        var shiftedDate = TimeManager.Instance.LocalDate;
        Assert.Equal(2, (shiftedDate - before).TotalDays, 1);

        Press("Clock", "- 1 day");
        Assert.True(TimeManager.Instance.LocalDate >= shiftedDate);

        // the day back counts from the next start on
        SaveGameService.Instance.SaveUserData("test");
        KillAndStart();
        Assert.Equal(1, (TimeManager.Instance.LocalDate - before).TotalDays, 1);

        // the real clock can only take over after a restart
        Press("Clock", "ENABLED");
        Assert.True(Game.IsQuitting);
    }

    [Fact]
    public void Offers_follow_the_developers_clock_while_the_menu_shows_them()
    {
        var switches = Settings.Instance.LocalSave;
        for (int i = 0; i < 2; i++)
        {
            var menu = Open("Offers");
            Assert.True(switches.IsDebugDiscounts);
            menu.RaiseMenuClosed();
            Assert.False(switches.IsDebugDiscounts);
            Seconds(1);
        }
    }

    [Fact]
    public void A_typed_reward_is_paid_by_chests_and_by_a_panel()
    {
        // this row pays two coins
        const int coinsIndex = 2;
        int coins = Wallet.Coins;
        var rows = Open("Rewards").Rows;
        rows.AddedButtons.Where(it => it.Name == "Chests").ElementAt(coinsIndex).Press();
        rows.AddedButtons.Where(it => it.Name == "Panel").ElementAt(coinsIndex).Press();
        Assert.Equal(coins + 2 * 2, Wallet.Coins);
        Seconds(3);
    }

    [Fact]
    public void The_service_takes_a_test_deck()
    {
        var rows = Open("Decks").Rows;
        Press(rows, "PutDeck");
        WholeGame.RunUntil(() => rows.Object.GetInChildren<TextV2>().Any(it => it.Text.StartsWith("Success")));
    }

    [Fact]
    public void A_chosen_test_player_is_reported_by_index_and_a_closed_list_as_none()
    {
        List<int> chosenIndices = [];
        var players = Menus.Present<DebugMenuPlayers>(menu => menu.Init(["one", "two"], chosenIndices.Add))!;
        players.Object.GetInChildren<GreenButton>()[1].Clicked!();
        Seconds(1);
        Menus.Present<DebugMenuPlayers>(menu => menu.Init(["one"], chosenIndices.Add))!.RaiseMenuClosed();
        Seconds(1);
        Assert.Equal([1, -1], chosenIndices);
    }

    [Fact]
    public void A_kill_ends_all_routines_that_wait_for_one_another()
    {
        SkedraTest.Start();
        // in the next frame, it begins with other cases
        Frames(29);

        var steps = Lines.Where(line => Regex.IsMatch(line, "^(killing|[1-3](-[1-4])*)$"));
        Assert.Equal(["1", "1-1", "1-2", "1-1-1", "1-1-2", "killing"], steps);
    }
}
