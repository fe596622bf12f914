using Skelmoor.Debugging;
using Skelmoor.Skedra;

namespace Skelmoor.Tests;

/// <summary>Tapping and scrolling on the map of the game's first set.</summary>
public sealed class MapViewerTests : SaveTest
{
    readonly Hand hand = new();

    static MapController Controller => MapController.Instance;
    static CellCollection Grid => TilesStorage.Instance.CellCollection;
    static MissionsStorage Missions => MissionsStorage.Instance;
    static StaminaManager Fuel => StaminaManager.Instance;
    static Vector2 CameraPosition => Controller.MainCamera.Object.World.Translation;

    public MapViewerTests() => StartGame();

    static void StartGame()
    {
        Start().LoadInitialUserData();
        // prevents windows for new ranks
        RankStorage.Instance.LevelToTakeReward = 99;
    }

    /// <summary>Loads the map, which then shows changes since the last visit.</summary>
    static void Arrive()
    {
        new SceneObject("map").Add<MapController>().RunRoutineOnSceneObject(Controller.CoBuildMap());
        Controller.MapLoader.Object.Active = true;
    }

    /// <summary>Runs frames until the map has shown all changes.</summary>
    static void Settle()
    {
        for (int frame = 0; frame < 5 || !Controller.MapLoader.IsShowUnlockablesFinished; frame++)
        {
            Assert.InRange(frame, 0, 600);
            Frames(1, steps: 3);
        }

        Frames(12, steps: 3);
    }

    static void ArriveWithEverythingOpen()
    {
        foreach (int id in TilesStorage.Instance.GetMissions(1))
            Grid.AddTappedTileByMissionId(id);

        Grid.OpenAllTiles();
        Arrive();
        Settle();
    }

    /// <summary>Returns the number of open tiles without a mission.</summary>
    static int CountOpenTiles() => Grid.MainTiles.Count(cell => cell is { IsMission: false, CellColor: Cell.Color.Green });

    /// <summary>The main button of the open window, which selects it.</summary>
    static GreenButton MainButton => EventSystem.Selected!.Require<GreenButton>();

    /// <summary>Scrolls to a tile and taps it.</summary>
    void Tap(Cell cell)
    {
        Controller.MapScroller.ReplaceCameraToWorldPosition(TileUtils.GetCenter(cell.Coord));
        hand.Tap(Screen.Width / 2, Screen.Height / 2);
    }

    [Fact]
    public void A_newly_discovered_mission_is_scrolled_clear_of_the_bars_now_and_at_the_next_visit()
    {
        Grid.AddTappedTileByMissionId(MissionsStorage.FirstMissionId);
        Arrive();
        Settle();

        var known = Markers();
        var tile = Grid.MainTiles.First(it => it.CanBeOpenedForFuel);
        // the tile is near the edge of the view, so that what it uncovers is outside
        Controller.MapScroller.ReplaceCameraToWorldPosition(TileUtils.GetCenter(tile.Coord) + new Vector2(150, -70));

        var position = Controller.MainCamera.ToScreen(TileUtils.GetCenter(tile.Coord));
        hand.Tap(position.X, position.Y);
        Settle();
        Frames(60, steps: 3);

        int newMissionId = Assert.Single(Markers().Except(known)).MissionId;
        AssertIsClear();

        Missions[MissionsStorage.FirstMissionId].AddWin(MissionsStorage.MaxStars);
        Controller.RunRoutineOnSceneObject(Controller.CoChangeSet(1, onComplete: null, force: true));
        Assert.Equal(TileUtils.GetCenter(Grid.StartingTile), CameraPosition);
        Frames(60, steps: 3);
        AssertIsClear();

        void AssertIsClear()
        {
            var marker = Markers().Single(it => it.MissionId == newMissionId);
            var center = Controller.MainCamera.ToScreen(marker.Object.WorldPosition.AsVector2());
            Assert.InRange(center.X, 0.25f * Screen.Width, 0.75f * Screen.Width);
            Assert.InRange(center.Y, 0.2f * Screen.Height, 0.8f * Screen.Height);
        }

        static List<MissionMapObject> Markers() => Controller.Object.GetInChildren<MissionMapObject>();
    }

    /// <param name="height">the height of the marker's top, which is above its stars</param>
    [Theory]
    [InlineData(0, 62)]
    [InlineData(3, 75)]
    public void A_tap_on_the_top_of_a_missions_marker_opens_the_mission_and_not_the_tile_behind(int stars, int height)
    {
        if (stars > 0)
            Missions[MissionsStorage.FirstMissionId].AddWin(stars);

        Arrive();
        Settle();

        var tile = Grid.RequireMissionCell(MissionsStorage.FirstMissionId);
        Controller.MapScroller.ReplaceCameraToWorldPosition(TileUtils.Map2RealCoords(tile.Coord) + new Vector2(10, height));

        hand.Tap(Screen.Width / 2, Screen.Height / 2);
        Settle();

        Assert.IsType<EnterTheBattleMenu>(Controller.MenuManager.CurrentMenu);
    }

    /// <param name="isNewPlayer">whether a balloon takes the arrow's place</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_tap_on_what_points_at_the_next_tile_opens_it_and_not_the_tile_behind(bool isNewPlayer)
    {
        if (!isNewPlayer)
            TutorialStorage.Instance.PassAll();

        Missions[MissionsStorage.FirstMissionId].AddWin(MissionsStorage.MaxStars);
        Grid.AddTappedTileByMissionId(MissionsStorage.FirstMissionId);
        Arrive();
        Settle();

        var marker = Controller.Object.GetInChildren<NextTileMarker>().Single();
        var next = marker.Cell!;
        // a little above the tip of the arrow or the balloon
        float height = isNewPlayer ? 66 : 76;
        var position = Controller.MainCamera.ToScreen(TileUtils.Map2RealCoords(next.Coord) + new Vector2(0, height));
        Assert.NotEqual(next, MapViewer.FindCell(Controller.MainCamera.ToWorld(position)));

        // the second tap is one too many, and mustn't pay for another tile
        int fuel = Fuel.Stamina;
        hand.Tap(position.X, position.Y).Wait(30).Tap(position.X, position.Y);
        Settle();
        Assert.Equal((Cell.Color.Green, fuel - WebConfigParams.Instance.StaminaSpendTile), (next.CellColor, Fuel.Stamina));
    }

    /// <param name="isEarly">whether the player taps while the map still gives him the reward for his win</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_tap_on_the_balloon_of_a_button_presses_that_button_and_not_the_map(bool isEarly)
    {
        Missions.AddMissionWin(MissionsStorage.FirstMissionId, MissionsStorage.MaxStars);
        Arrive();
        if (!isEarly)
            Settle();

        for (int i = 0; i < 60 && FindBalloon() == null; i++)
            hand.Wait(10);

        hand.Wait();
        Assert.Equal(isEarly, Controller.MenuManager.IsHudLocked);
        var text = FindBalloon()!.Object.GetInChildren<TextV2>()[0].Object;
        var position = Controller.GuiCamera.ToScreen(text.Rect.GetWorldCenter());
        hand.Tap(position.X, position.Y);
        Settle();
        Assert.IsType<StarsRewardMenu>(Controller.MenuManager.CurrentMenu);

        // "Something waits for you", over the stars road
        static BalloonMessage? FindBalloon() => Controller.StarBar?.Object.GetInChildren<BalloonMessage>().SingleOrDefault();
    }

    [Theory]
    [InlineData(-1, Cell.Color.PreGreen)]
    [InlineData(0, Cell.Color.Green)]
    [InlineData(7, Cell.Color.Green)]
    public void Opening_a_tile_costs_its_price_once_and_fails_without_enough_fuel(int beyondPrice, Cell.Color color)
    {
        int fuel = WebConfigParams.Instance.StaminaSpendTile + beyondPrice;
        int expectedFuel = beyondPrice < 0 ? fuel : beyondPrice;

        // win missions until there is a tile to buy
        foreach (int id in TilesStorage.Instance.GetMissions(1))
        {
            Grid.ReplayTappedTiles();
            if (!Grid.MainTiles.Any(cell => cell.CanBeOpenedForFuel))
                Grid.AddTappedTileByMissionId(id);
        }

        Fuel.Remove(Fuel.Stamina - fuel);
        Arrive();
        Settle();

        int openCount = CountOpenTiles();
        var tile = Grid.MainTiles.First(cell => cell.CanBeOpenedForFuel);
        Tap(tile);
        Tap(tile);
        Settle();

        Assert.Equal((expectedFuel, color), (Fuel.Stamina, tile.CellColor));
        Assert.Equal((CountOpenTiles() - openCount) * SetManager.Instance.GetExpForOpenedTile(1), RankStorage.Instance.XP);
        Assert.Equal(Grid.MainTiles.Count(cell => cell.CanBeOpenedForFuel), Controller.Object.GetInChildren<CellCostIcon>().Count);
    }

    [Fact]
    public void No_XP_fly_from_an_opened_tile_at_the_last_rank()
    {
        Grid.AddTappedTileByMissionId(MissionsStorage.FirstMissionId);
        RankStorage.Instance.AddXP(RankStorage.Instance.MaxXP);
        Arrive();
        Settle();

        var tile = Grid.MainTiles.First(cell => cell.CanBeOpenedForFuel);
        Tap(tile);
        Frames(5);
        Assert.Equal((Cell.Color.Green, true), (tile.CellColor, Controller.MenuManager.FlyingMoney.IsIdle));
    }

    /// <param name="seconds">from the arrival on the map until the game is closed</param>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    [InlineData(5.5)]
    public void A_first_win_is_rewarded_once_and_opens_its_tiles_whenever_the_game_is_closed(double seconds)
    {
        var mission = Missions.FirstMission;
        int coins = MoneyManager.Instance.Coins;
        Missions.AddMissionWin(mission.Id, 3);
        Arrive();
        Assert.Equal(Cell.Color.PreGreen, Grid.RequireMissionCell(mission.Id).CellColor);
        Frames((int)(seconds * 20), steps: 3);

        StartGame();
        Arrive();
        Settle();

        int openedCount = CountOpenTiles();
        Assert.True(openedCount > 0);
        Assert.Equal(coins + mission.FirstCoins, MoneyManager.Instance.Coins);
        Assert.Equal(mission.FirstXP + openedCount * SetManager.Instance.GetExpForOpenedTile(1), RankStorage.Instance.XP);
        Assert.Equal(3, StarsManager.Instance.VisualStars);
    }

    [Fact]
    public void After_a_win_the_map_marks_only_the_way_on_and_not_first_another_tile_that_is_for_sale()
    {
        Grid.ReplayTappedTiles();
        var next = Grid.FindNextTile()!;
        while (!next.IsMission || !Grid.MainTiles.Any(it => it.CanBeOpenedForFuel))
        {
            if (next.IsMission)
                Missions.AddMissionWin(next.MissionId.Value, 3);
            else
                Grid.AddTappedTileByCoord(next.Coord);

            Grid.ReplayTappedTiles();
            next = Grid.FindNextTile()!;
        }

        Missions.AddMissionWin(next.MissionId.Value, 3);
        Arrive();

        var marked = new HashSet<Cell>();
        while (!Controller.MapLoader.IsShowUnlockablesFinished)
        {
            Frames(1, steps: 3);
            marked.UnionWith(Controller.Object.GetInChildren<NextTileMarker>().Select(it => it.Cell).OfType<Cell>());
        }

        Assert.Equal([Grid.FindNextTile()!], marked);
    }

    [Fact]
    public void After_a_defeat_in_an_optional_mission_the_map_stays_there()
    {
        var mission = Missions.Missions.Values.First(it => it is { SetId: 1, IsAdditional: true });
        GameController.Settings.Mission = mission;
        Missions.LastPlayedMissionId = mission.Id;
        ArriveWithEverythingOpen();
        Frames(60, steps: 3);

        Assert.Equal(TileUtils.GetCenter(Grid.RequireMissionCell(mission.Id).Coord), CameraPosition);
    }

    [Fact]
    public void Animated_tiles_end_in_the_same_state_as_after_a_replay_and_taps_are_ignored_meanwhile()
    {
        Missions.AddMissionWin(MissionsStorage.FirstMissionId, 2);
        Arrive();
        Tap(Grid.RequireMissionCell(MissionsStorage.FirstMissionId));
        Settle();

        var replayedGrid = Grid.Clone();
        replayedGrid.ReplayTappedTiles();
        Assert.Equal(replayedGrid.MainTiles.Select(it => it.CellColor), Grid.MainTiles.Select(it => it.CellColor));
        Assert.Null(Controller.MenuManager.CurrentMenu);
        Tap(Grid.RequireMissionCell(MissionsStorage.FirstMissionId));
        Settle();
        Assert.IsType<EnterTheBattleMenu>(Controller.MenuManager.CurrentMenu);
    }

    [Theory]
    [InlineData(-1, false, typeof(BuyFuelMenu))]
    [InlineData(0, false, typeof(EnterTheBattleMenu))]
    [InlineData(15, false, typeof(EnterTheBattleMenu))]
    [InlineData(-1, true, typeof(EnterTheBattleMenu))]
    public void A_mission_costs_its_fuel_once_and_too_little_fuel_opens_the_fuel_window(int beyondPrice, bool isRankWaiting, Type menuType)
    {
        int fuel = WebConfigParams.Instance.StaminaSpendBattle + beyondPrice;
        int expectedFuel = beyondPrice < 0 ? fuel : beyondPrice;
        Fuel.Remove(Fuel.Stamina - fuel);
        Arrive();
        Settle();
        Tap(Grid.RequireMissionCell(MissionsStorage.FirstMissionId));
        Settle();

        if (isRankWaiting)
            RankStorage.Instance.LevelToTakeReward = RankStorage.Instance.PlayerLevel;

        bool startsBattle = expectedFuel < fuel;
        var start = MainButton;
        start.Clicked!();
        if (startsBattle)
            start.Clicked();

        Assert.Equal(expectedFuel, Fuel.Stamina);
        Assert.Equal(startsBattle, Controller.PreparingForBattleLoad);
        Assert.IsType(menuType, Controller.MenuManager.CurrentMenu);
    }

    [Fact]
    public void The_reward_of_a_tile_is_given_once()
    {
        ArriveWithEverythingOpen();

        var tile = Grid.MainTiles.First(cell => cell is { HasRewardWaiting: true, CellReward.Stamina: > 0 });
        int fuel = Fuel.Stamina;

        Tap(tile);
        Settle();

        var claim = MainButton.Clicked!;
        claim();
        claim();
        Frames(60, steps: 3);

        Assert.Equal(fuel + tile.CellReward!.Stamina, Fuel.Stamina);
        FreshStart.LoadPlayer(FreshStart.CaptureProfile());
        Assert.True(Grid.IsRewardCollected(tile.Coord));
    }

    [Fact]
    public void The_window_of_a_tile_closes_when_the_set_changes()
    {
        ArriveWithEverythingOpen();
        Tap(Grid.MainTiles.First(cell => cell.HasRewardWaiting));
        Settle();
        Assert.IsType<TileRewardMenu>(Controller.MenuManager.CurrentMenu);

        Controller.ChangeSet(2);
        Settle();
        Assert.Null(Controller.MenuManager.CurrentMenu);
    }

    /// <summary>The reward of a rank comes first, so the button of the tile's window wouldn't react.</summary>
    [Fact]
    public void The_window_of_a_tile_does_not_cover_a_new_rank()
    {
        ArriveWithEverythingOpen();
        RankStorage.Instance.LevelToTakeReward = RankStorage.Instance.PlayerLevel;
        Tap(Grid.MainTiles.First(cell => cell.HasRewardWaiting));
        Controller.MenuManager.Present<RankGainedMenu>();
        Settle();
        Assert.IsType<RankGainedMenu>(Controller.MenuManager.CurrentMenu);
    }

    /// <param name="frames">from the tap on the tile until the set changes: during the wave, or while the XP is flying</param>
    [Theory]
    [InlineData(15)]
    [InlineData(60)]
    public void Another_set_can_be_used_immediately_although_a_tile_was_just_opening(int frames)
    {
        Grid.AddTappedTileByMissionId(MissionsStorage.FirstMissionId);
        Arrive();
        Settle();
        Tap(Grid.MainTiles.First(it => it.CanBeOpenedForFuel));
        Frames(frames);
        Assert.True(Controller.MapViewer.IsAnimatingTileReward);

        Controller.ChangeSet(2);
        Frames(15);
        Assert.Equal((false, true), (Controller.MapViewer.IsAnimatingTileReward, Controller.MapLoader.IsShowUnlockablesFinished));
    }

    [Fact]
    public void A_tile_opens_only_once_the_entry_effect_has_uncovered_it()
    {
        Grid.AddTappedTileByMissionId(MissionsStorage.FirstMissionId);
        Arrive();
        Settle();
        var tile = Grid.MainTiles.First(it => it.CanBeOpenedForFuel);

        Controller.StartMapLoadingEffect();
        Tap(tile);
        Assert.True(tile.CanBeOpenedForFuel);

        Frames(60);
        Tap(tile);
        Assert.False(tile.CanBeOpenedForFuel);
    }

    [Fact]
    public void The_map_follows_a_drag_without_a_tap_and_the_wheel_zooms_at_the_pointer()
    {
        ArriveWithEverythingOpen();
        Controller.MapScroller.ReplaceCameraToWorldPosition(TileUtils.GetCenter(Grid.MissionCoords[106]));

        // the first five pixels only begin the drag
        hand.Press(640, 360).MoveBy(0, 30);

        var before = CameraPosition;
        hand.MoveBy(0, 90, frames: 3).Wait(40).Release();
        Settle();
        Assert.Equal(before.Y - 90 / Controller.MapScaleFactor, CameraPosition.Y, 0.5f);
        Assert.Null(Controller.MenuManager.CurrentMenu);

        var pointerPosition = Controller.MainCamera.ToWorld(new Vector2(700, 450));
        hand.Hover(700, 450).Scroll(1).Scroll(1).Scroll(1).Wait(40);

        // the setting is the number of steps from the initial zoom
        Assert.Equal((5, 2), (Controller.MapScaleFactor, Settings.Instance.LocalSave.MapZoom));
        Assert.InRange(Vector2.Distance(pointerPosition, Controller.MainCamera.ToWorld(new Vector2(700, 450))), 0, 0.5f);
    }

    [Theory]
    [InlineData(150, 0)]
    [InlineData(0, 150)]
    public void A_tap_that_stops_the_gliding_map_does_not_pay_for_the_tile_under_the_pointer(float x, float y)
    {
        Grid.AddTappedTileByMissionId(MissionsStorage.FirstMissionId);
        Arrive();
        Settle();
        var tile = Grid.MainTiles.First(it => it.CanBeOpenedForFuel);
        Controller.MapScroller.ReplaceCameraToWorldPosition(TileUtils.GetCenter(tile.Coord));
        hand.Press(640, 360).MoveBy(x, y, frames: 6).Release();

        var position = Controller.MainCamera.ToScreen(TileUtils.GetCenter(tile.Coord));
        hand.Tap(position.X, position.Y);
        Assert.True(tile.CanBeOpenedForFuel);
        Tap(tile);
        Assert.False(tile.CanBeOpenedForFuel);
    }

    /// <summary>A touchpad reports them one by one, and so do a fine wheel and a slow one on a Mac.</summary>
    [Theory]
    [InlineData(4)]
    [InlineData(12)]
    public void Parts_of_a_wheel_step_zoom_the_map_once_they_make_a_whole_one(int partCount)
    {
        ArriveWithEverythingOpen();
        hand.Hover(700, 450);
        for (int i = 1; i < partCount; i++)
            hand.Scroll(1f / partCount);

        Assert.Equal(0, Settings.Instance.LocalSave.MapZoom);

        hand.Scroll(1f / partCount);
        Assert.Equal(1, Settings.Instance.LocalSave.MapZoom);
    }

    [Fact]
    public void Another_set_replaces_the_drawn_one()
    {
        ArriveWithEverythingOpen();

        bool isDone = false;
        Controller.ChangeSet(2, () => isDone = true);
        Settle();

        Assert.True(isDone);
        Assert.Equal(TilesStorage.Instance[2].MainTiles.Count, Controller.Map.Cells.Children.Count);
        Assert.Equal([201], Controller.Object.GetInChildren<MissionMapObject>().Select(it => it.MissionId));
        Assert.InRange(Vector2.Distance(TileUtils.GetCenter(Grid.StartingTile), CameraPosition), 0, 30);
    }
}
