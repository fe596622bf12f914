using Skelmoor.Debugging;
using Skelmoor.SaveGame;

namespace Skelmoor.Tests;

/// <summary>Clicks on the map while it is busy showing something.</summary>
public sealed class FastForwarderTests : OnMapTest
{
    static CellCollection Grid => TilesStorage.Instance.CellCollection;

    void Tap(Cell cell)
    {
        var position = BringToCenter(cell);
        Hand.Tap(position.X, position.Y);
    }

    /// <summary>Moves the map until the tile is in the middle of the picture, and returns its position there.</summary>
    static Vector2 BringToCenter(Cell cell)
    {
        var map = MapController.Instance;
        var position = TileUtils.GetCenter(cell.Coord);
        map.MapScroller.ReplaceCameraToWorldPosition(position);
        return map.MainCamera.ToScreen(position);
    }

    static void WinAllBefore(int missionId)
    {
        foreach (var mission in Shortcuts.MissionsNotWon.TakeWhile(it => it.Id < missionId).ToList())
            Shortcuts.Win(mission, stars: 3);
    }

    /// <summary>Wins a mission without a battle, and waits until the map begins to show the reward.</summary>
    static void WinAndReturnToMap(int missionId)
    {
        MissionsStorage.Instance.AddMissionWin(missionId, stars: 3);
        SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Map);
        WholeGame.RunUntil(() => MapController.Instance is { MapLoader.IsActiveInScene: true } && Menus.IsHudLocked);
        Frames(2);
    }

    /// <summary>Returns a tile that is for sale during the reward for a win, and its position.</summary>
    static (Cell Tile, Vector2 Position) FindTileDuringReward()
    {
        WinAndReturnToMap(MissionsStorage.FirstMissionId);
        var tile = Grid.MainTiles.First(it => it.CanBeOpenedForFuel);
        var position = BringToCenter(tile);
        // until the price counts as seen
        Seconds(0.6f);
        return (tile, position);
    }

    [Fact]
    public void A_click_during_the_reward_for_a_win_fast_forwards_it_and_then_takes_effect()
    {
        var missions = MissionsStorage.Instance;
        // the player has already won this mission before the test begins
        int coins = Wallet.Coins + missions.FirstMission.GetReward(isFirstWin: false).CurrencyAmount;
        WinAndReturnToMap(MissionsStorage.FirstMissionId);
        Tap(MapController.Instance.Buttons.TeamButton);
        Assert.Null(Menus.CurrentMenu);
        Frames(60);
        Assert.IsType<TeamMenu>(Menus.CurrentMenu);

        const int normalSpeed = 1;
        Assert.Equal((coins, coins, normalSpeed), (Wallet.Coins, Wallet.CoinsVisual, Frame.Speed));
    }

    [Fact]
    public void A_click_during_the_reward_for_a_win_takes_effect_even_if_the_pointer_slides_on_the_button()
    {
        WinAndReturnToMap(MissionsStorage.FirstMissionId);
        var position = GetCenter(MapController.Instance.Buttons.TeamButton);
        Hand.Press(position.X - 15, position.Y).MoveBy(30, 0).Release();
        WaitFor<TeamMenu>();
    }

    [Fact]
    public void A_second_click_where_a_victory_was_confirmed_only_fast_forwards_the_reward()
    {
        // the victory's button is where the map has this bar
        var position = GetCenter(MapController.Instance.StarBar);
        Hand.Tap(position.X, position.Y);
        WinAndReturnToMap(MissionsStorage.FirstMissionId);
        Frames(20);
        Hand.Tap(position.X, position.Y);
        Frames(60);
        Assert.True(WholeGame.IsMapIdle);
    }

    [Fact]
    public void A_click_on_a_mission_while_a_tile_opens_takes_effect_afterwards()
    {
        Tap(Grid.MainTiles.First(it => it.CanBeOpenedForFuel));
        Seconds(0.5f);
        Tap(Grid.RequireMissionCell(MissionsStorage.FirstMissionId));
        Assert.Null(Menus.CurrentMenu);
        Frames(60);
        Assert.IsType<EnterTheBattleMenu>(Menus.CurrentMenu);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_click_during_the_reward_for_a_win_does_not_pay_for_a_tile_that_has_no_price_yet(bool gainsRank)
    {
        const int missionId = 104;
        WinAllBefore(missionId);

        var ranks = RankStorage.Instance;
        ranks.AddXP(ranks.RequiredXP - ranks.XP - 1);
        // the window of a new rank delays the click
        ranks.LevelToTakeReward = gainsRank ? ranks.PlayerLevel + 1 : 99;
        WinAndReturnToMap(missionId);

        var tile = TileOpening.ForLastTile().Changed.First(it => it.FutureCell.CanBeOpenedForFuel && !it.Cell.CanBeOpenedForFuel).Cell;
        Tap(tile);

        if (gainsRank)
        {
            var window = WaitFor<RankGainedMenu>();
            Seconds(4);
            Tap(window, Localize("gui.btn.ok"));
        }

        Seconds(2);
        Assert.True(tile.CanBeOpenedForFuel);
        Tap(tile);
        Assert.False(tile.CanBeOpenedForFuel);
    }

    public enum Gesture { Drag, DragInSlowFrame, Pinch, SwitchWindow }

    void Perform(Gesture gesture, Vector2 position)
    {
        if (gesture == Gesture.DragInSlowFrame)
        {
            Input.Press(position);
            Input.Release(position + new Vector2(200, 0));
            Hand.Wait();
            return;
        }

        Hand.Press(position.X, position.Y);
        if (gesture == Gesture.Drag)
            Hand.MoveBy(200, 0, frames: 30).Release();
        else if (gesture == Gesture.Pinch)
            Hand.PressSecond(position.X + 100, position.Y).MoveSecondBy(100, 0, frames: 30).ReleaseSecond().Release();
        else
            Hand.Wait(30).SwitchWindow();
    }

    [Theory]
    [InlineData(Gesture.Drag)]
    [InlineData(Gesture.DragInSlowFrame)]
    [InlineData(Gesture.Pinch)]
    [InlineData(Gesture.SwitchWindow)]
    public void A_press_during_the_reward_for_a_win_that_is_no_click_does_not_pay_for_the_tile(Gesture gesture)
    {
        var (tile, position) = FindTileDuringReward();
        Perform(gesture, position);
        Seconds(2);
        Assert.True(tile.CanBeOpenedForFuel);
        Tap(tile);
        Assert.False(tile.CanBeOpenedForFuel);
    }

    /// <summary>When the reward has been shown, the map would scroll to the next mission.</summary>
    [Fact]
    public void A_slow_click_during_the_reward_for_a_win_takes_effect_on_the_tile_that_was_pressed()
    {
        var (tile, position) = FindTileDuringReward();
        Hand.Press(position.X, position.Y).Wait(30).Release();
        Seconds(2);
        Assert.False(tile.CanBeOpenedForFuel);
    }

    /// <summary>This win reveals another mission, to which the map would scroll during the reward.</summary>
    [Fact]
    public void A_click_during_the_reward_for_a_win_takes_effect_on_the_mission_that_was_pressed()
    {
        const int missionId = 102;
        WinAllBefore(missionId);
        Grid.OpenPathTo(missionId);
        // no window of a new rank
        RankStorage.Instance.LevelToTakeReward = 99;
        WinAndReturnToMap(missionId);
        Tap(Grid.RequireMissionCell(MissionsStorage.FirstMissionId));
        Seconds(1);
        Assert.IsType<EnterTheBattleMenu>(Menus.CurrentMenu);
    }

    /// <param name="x">the point on the tile; -45 is near its inner corner, which moves outwards</param>
    /// <param name="distance">from the middle of the picture; the larger one is outside it after the zoom</param>
    /// <param name="seconds">until this part of the map is visible</param>
    [Theory]
    [InlineData(-45, 130, 0.5f)]
    [InlineData(-20, 230, 0.7f)]
    public void A_click_on_a_mission_while_the_map_still_zooms_in_after_a_win_takes_effect_there(float x, float distance, float seconds)
    {
        // the map must be large enough to scroll there
        WinAllBefore(104);
        WinAndReturnToMap(MissionsStorage.FirstMissionId);
        var map = MapController.Instance;
        var point = TileUtils.GetCenter(Grid.RequireMissionCell(MissionsStorage.FirstMissionId).Coord) + new Vector2(x, 0);
        map.MapScroller.ReplaceCameraToWorldPosition(point + new Vector2(-distance, 0));
        Seconds(seconds);
        var position = map.MainCamera.ToScreen(point);
        Hand.Tap(position.X, position.Y);
        Seconds(1);
        Assert.IsType<EnterTheBattleMenu>(Menus.CurrentMenu);
    }

    [Fact]
    public void A_click_during_the_reward_for_a_win_opens_no_mission_of_another_set()
    {
        // both sets show the last played mission in the middle of the picture
        SetManager.Instance.ActiveSet = 2;
        MissionsStorage.Instance.LastPlayedMissionId = 201;
        SetManager.Instance.ActiveSet = 1;

        WinAndReturnToMap(MissionsStorage.FirstMissionId);
        Tap(Grid.RequireMissionCell(MissionsStorage.FirstMissionId));
        MapController.Instance.ChangeSet(2);
        Seconds(4);
        Assert.Equal((2, null), (SetManager.Instance.ActiveSet, Menus.CurrentMenu));
    }

    [Fact]
    public void A_click_during_the_reward_for_a_win_does_not_hurry_the_introduction_of_a_person_hired_later()
    {
        ReachRank(2);
        RankStorage.Instance.LevelToTakeReward = 2;
        WinAndReturnToMap(MissionsStorage.FirstMissionId);
        Tap(MapController.Instance.Buttons.TeamButton);
        WaitFor<RankGainedMenu>();
        Seconds(4);

        UnitGreetingMenu.Greet([new SkinnedCreature(CreatureType.h_cop, Skin: 0)], callback: null);
        Seconds(1);
        Assert.False(((UnitGreetingMenu)Menus.CurrentMenu!).CanContinue);
    }

    [Fact]
    public void A_click_on_a_question_counts_even_while_a_person_is_introduced_behind_it()
    {
        UnitGreetingMenu.Greet([new SkinnedCreature(CreatureType.h_cop, Skin: 0)], callback: null);
        bool? takesOther = null;
        new SyncScreens().AskToReplace(SaveGameService.Instance.CollectProfile(), answer => takesOther = answer);
        Seconds(1.2f);

        var question = Menus.GetMenu<SwitchAccountMenu>();
        var buttonKeepLocal = question.Object.GetInChildren<GreenButton>()[0];
        Hand.Press(GetCenter(buttonKeepLocal).X, GetCenter(buttonKeepLocal).Y).Wait(5).Release();
        Assert.False(takesOther);
        Assert.False(((UnitGreetingMenu)Menus.CurrentMenu!).CanContinue);
    }
}
