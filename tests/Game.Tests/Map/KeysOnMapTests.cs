using Skelmoor.Debugging;
using Skelmoor.SaveGame;

namespace Skelmoor.Tests;

public sealed class KeysOnMapTests : OnMapTest
{
    [Fact]
    public void The_next_mission_can_be_entered_by_pressing_only_Enter()
    {
        int fuel = StaminaManager.Instance.Stamina;

        // the first press only scrolls to the next tile
        Press(Key.Enter);
        Seconds(2);
        Assert.Equal(fuel, StaminaManager.Instance.Stamina);
        OpenNextMission();
    }

    /// <summary>Presses Enter until it has opened the tiles on the way and the window of the next mission.</summary>
    static void OpenNextMission()
    {
        for (int i = 0; i < 10 && Menus.CurrentMenu == null; i++)
        {
            Press(Key.Enter);
            Seconds(3);
        }

        WaitFor<EnterTheBattleMenu>();
    }

    [Fact]
    public void A_double_press_of_Enter_on_a_mission_opens_its_window_but_does_not_start_it()
    {
        OpenNextMission();
        Press(Key.Escape);
        Seconds(1);

        int fuel = StaminaManager.Instance.Stamina;
        Press(Key.Enter);
        Frames(13);
        Press(Key.Enter);
        Seconds(1);
        Assert.Equal(fuel, StaminaManager.Instance.Stamina);
        Assert.IsType<EnterTheBattleMenu>(Menus.CurrentMenu);
    }

    [Fact]
    public void A_player_who_knows_the_way_starts_a_mission_by_pressing_Enter_quickly()
    {
        OpenNextMission();
        Press(Key.Escape);
        Seconds(1);

        int fuel = StaminaManager.Instance.Stamina;
        Press(Key.Enter);
        Frames(30);
        Press(Key.Enter);
        Assert.True(StaminaManager.Instance.Stamina < fuel);
    }

    /// <param name="tiles">the tiles on the way to the mission, which cost 5 fuel each</param>
    [Theory]
    [InlineData(102, 1)]
    [InlineData(202, 2)]
    public void A_player_who_presses_Enter_calmly_pays_for_the_tiles_on_his_way_and_then_starts_the_mission(int missionId, int tiles)
    {
        foreach (var mission in Shortcuts.MissionsNotWon.TakeWhile(it => it.Id < missionId).ToList())
            Shortcuts.Win(mission, stars: 3);

        SaveGame.SaveGameService.Instance.SaveUserData("what the test has won");
        KillAndStart();
        List<int> payments = [];
        StaminaManager.Instance.StaminaChanged += (before, now) => payments.Add(before - now);
        for (int i = 0; i < 20 && !MapController.Instance.PreparingForBattleLoad; i++)
        {
            Press(Key.Enter);
            Seconds(0.8f);
        }

        Assert.Equal([.. Enumerable.Repeat(5, tiles), 10], payments);
    }

    [Fact]
    public void Pressing_Enter_while_a_tile_opens_skips_to_the_next_one_but_does_not_pay_for_it()
    {
        Press(Key.Enter);
        Seconds(2);
        Press(Key.Enter);
        Seconds(1);
        int fuel = StaminaManager.Instance.Stamina;
        Assert.False(MapController.Instance.MapLoader.IsShowUnlockablesFinished);
        Press(Key.Enter);
        Seconds(0.5f);
        Assert.True(MapController.Instance.MapLoader.IsShowUnlockablesFinished);
        Assert.Equal(fuel, StaminaManager.Instance.Stamina);
    }

    [Fact]
    public void An_arrow_key_used_before_a_price_appears_does_not_let_Enter_pay_at_once()
    {
        OpenNextMission();
        int fuel = StaminaManager.Instance.Stamina;
        Press(Key.Up);
        EventSystem.SelectDefault();
        Menus.CurrentMenu!.IgnoreEarlyInput();
        Seconds(0.6f);
        Press(Key.Enter);
        Assert.Equal(fuel, StaminaManager.Instance.Stamina);

        Seconds(1);
        Press(Key.Enter);
        Assert.True(StaminaManager.Instance.Stamina < fuel);
    }

    [Theory]
    [InlineData(8)]
    [InlineData(30)]
    public void A_player_who_confirms_a_message_with_Enter_twice_does_not_start_the_mission_below(int framesBetween)
    {
        // opened by a click, after which Enter may usually pay at once
        var mission = TilesStorage.Instance.CellCollection.MainTiles.First(cell => cell.IsClickableMission);
        MapController.Instance.MapScroller.ReplaceCameraToWorldPosition(TileUtils.GetCenter(mission.Coord));
        Hand.Tap(Screen.Width / 2, Screen.Height / 2);
        WaitFor<EnterTheBattleMenu>();
        int fuel = StaminaManager.Instance.Stamina;
        AlertWindow.Open("Mind the gap", "OK", negativeText: "", _ => { });
        Frames(60);
        Press(Key.Enter);
        Frames(framesBetween);
        Press(Key.Enter);
        Assert.Equal(fuel, StaminaManager.Instance.Stamina);
    }

    [Fact]
    public void A_player_who_closes_a_window_with_Enter_and_goes_on_pressing_it_does_not_pay_for_a_tile()
    {
        int fuel = StaminaManager.Instance.Stamina;
        Menus.Present<ProfileMenu>();
        WaitFor<ProfileMenu>();
        for (int i = 0; i < 12; i++)
        {
            Press(Key.Enter);
            Seconds(0.6f);
        }

        Assert.Equal(fuel, StaminaManager.Instance.Stamina);
    }

    [Fact]
    public void Pressing_Enter_to_close_a_window_does_not_move_the_map()
    {
        var map = MapController.Instance.MapScroller;
        Seconds(2);
        map.ReplaceCameraToWorldPosition(map.Center + new Vector2(150, 0));
        Seconds(2);

        var position = map.Center;
        Menus.Present<ProfileMenu>();
        WaitFor<ProfileMenu>();
        Press(Key.Enter);
        Seconds(2);
        Assert.Equal((null, position), (Menus.CurrentMenu, map.Center));
    }

    [Fact]
    public void A_new_rank_is_only_confirmed_by_a_key_that_is_meant_for_it_and_no_tap_covers_it_before_its_reward_is_shown()
    {
        // enough for two ranks
        RankStorage.Instance.AddXP(90);
        WholeGame.RunUntil(() => Menus.CurrentMenu is RankGainedMenu);
        // a sync begins whenever the map opens, and can ask which progress to keep
        new SyncScreens().AskToReplace(SaveGameService.Instance.CollectProfile(), _ => { });
        Seconds(3);
        Press(Key.Enter);
        Seconds(1);
        Assert.Equal(2, RankStorage.Instance.LevelToTakeReward);

        Menus.GetMenu<SwitchAccountMenu>().Cancel();
        Seconds(1);
        Press(Key.Enter);
        WholeGame.RunUntil(() => Menus.CurrentMenu is RankGainedMenu { CanContinue: false });
        Tap(Menus.RankBar!.Icon);
        Assert.IsType<RankGainedMenu>(Menus.CurrentMenu);
    }

    [Theory]
    [InlineData(Key.Enter)]
    [InlineData(Key.Escape)]
    public void A_key_takes_no_gift_whose_window_has_opened_behind_a_question(Key key)
    {
        new SyncScreens().AskToReplace(SaveGameService.Instance.CollectProfile(), _ => { });
        Menus.Present<CompensationMenu>(menu => menu.InitAsDriverMessage(QuestReward.Parse("Coins 50"), "", onClaimClicked: null));
        Seconds(1);
        Press(key);
        Assert.IsType<CompensationMenu>(Menus.CurrentMenu);

        Menus.GetMenu<SwitchAccountMenu>().Cancel();
        Seconds(1);
        Press(key);
        Assert.Null(Menus.CurrentMenu);
    }

    [Fact]
    public void Tab_starts_keyboard_navigation_among_the_buttons_and_Escape_ends_it()
    {
        Press(Key.Tab);

        // to the button in the lower right corner, that of the garage
        for (int i = 0; i < 12; i++)
            Press(Key.Down);

        for (int i = 0; i < 12; i++)
            Press(Key.Right);

        Press(Key.Enter);
        Seconds(1);
        Assert.IsType<BusUpgradeMenu>(Menus.CurrentMenu);
        Press(Key.Escape);
        Seconds(1);
        Assert.True(KeyboardNavigation.IsOn);
        Press(Key.Escape);
        Assert.False(KeyboardNavigation.IsOn);
        Assert.Null(Menus.CurrentMenu);
    }

    [Fact]
    public void Keyboard_navigation_ends_when_a_battle_begins()
    {
        Press(Key.Tab);
        Assert.True(KeyboardNavigation.IsOn);
        MapController.Instance.LoadBattle(MissionsStorage.Instance.FirstMission);
        WholeGame.RunUntil(() => GameController.Instance is { Tick: > 0 });
        Assert.False(KeyboardNavigation.IsOn);
    }
}
