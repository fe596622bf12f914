using Skelmoor.Debugging;

namespace Skelmoor.Tests;

/// <summary>A double click has the same effect as a single one, whatever the first click has put under the pointer.</summary>
public sealed class DoubleClickTests : OnMapTest
{
    void DoubleClick(Component widget)
    {
        var position = GetCenter(widget);
        Hand.Tap(position.X, position.Y);
        Frames(8);
        Hand.Tap(position.X, position.Y);
        Seconds(1);
    }

    [Fact]
    public void A_double_click_on_the_reward_of_a_set_does_not_drive_there()
    {
        StarsPage.WinStars(50, claimedStars: 25);
        Menus.Present<SetSelectMenu_v2>(menu => menu.Init());
        var cards = WaitFor<SetSelectMenu_v2>().Object.GetInChildren<SetSelectCard>();

        DoubleClick(cards.First(it => it.ClaimableButton.State == ClaimableButton.ClaimableButtonState.Complete).ClaimableButton);
        Assert.False(SetManager.Instance.IsHaveRewardForClaimNow(1));
        Assert.IsType<SetSelectMenu_v2>(Menus.CurrentMenu);
    }

    [Fact]
    public void A_double_click_on_a_button_of_the_map_presses_nothing_in_the_window_that_it_opens()
    {
        DoubleClick(MapController.Instance.Buttons.TeamButton);
        Assert.IsType<TeamMenu>(Menus.CurrentMenu);
    }

    [Fact]
    public void A_click_while_the_first_picture_of_a_window_is_still_being_loaded_does_not_press_anything_there()
    {
        Menus.Present<SetCompletedMenu>();
        Frames(2);
        var button = Menus.CurrentMenu!.Object.GetInChildren<GreenButton>()[0];
        Frame.Run(1);
        Tap(button);
        Seconds(1);
        Assert.IsType<SetCompletedMenu>(Menus.CurrentMenu);

        Tap(button);
        Seconds(1);
        Assert.IsNotType<SetCompletedMenu>(Menus.CurrentMenu);
    }

    [Fact]
    public void Clicking_on_and_on_does_not_choose_between_two_profiles()
    {
        Hand.Tap(300, 300);
        var results = new List<SwitchAccountMenu.Result>();
        var profile = SaveData.FromThisMachine();
        // a sync may ask at any moment
        var question = Menus.Present<SwitchAccountMenu>(
            menu => menu.InitConflict(profile, profile, (_, result) => results.Add(result)), MenuManager.PresentMenuOptions.HighPriority)!;

        var button = question.Object.GetInChildren<GreenButton>()[0];
        for (int i = 0; i < 10; i++)
        {
            Frames(20);
            Tap(button);
        }

        Assert.Empty(results);
        Seconds(1);
        Tap(button);
        Assert.Single(results);
    }

    [Theory]
    [InlineData(12, 8, false)]
    [InlineData(3, 15, false)]
    [InlineData(2, 45, true)]
    public void Clicking_on_and_on_where_a_price_appears_does_not_pay(int clicks, int framesBetween, bool pays)
    {
        var map = MapController.Instance;
        var mission = TilesStorage.Instance.CellCollection.MainTiles.First(cell => cell.IsClickableMission);
        var tile = TileUtils.GetCenter(mission.Coord);
        map.MapScroller.ReplaceCameraToWorldPosition(tile);
        Hand.Tap(Screen.Width / 2, Screen.Height / 2);
        var startButton = WaitFor<EnterTheBattleMenu>().Object.GetInChildren<GreenButton>().First(it => it.IsPriced && it.IsActiveInScene);
        var position = GetCenter(startButton);
        Press(Key.Escape);
        Seconds(1);

        map.MapScroller.ReplaceCameraToWorldPosition(tile - map.MainCamera.ToWorld(position) + map.MapScroller.Center);
        int fuel = StaminaManager.Instance.Stamina;
        for (int i = 0; i < clicks; i++)
        {
            Hand.Tap(position.X, position.Y);
            Frames(framesBetween);
        }

        Assert.Equal(pays, StaminaManager.Instance.Stamina < fuel);
    }

    [Theory]
    [InlineData(20)]
    [InlineData(45)]
    public void A_slow_double_click_on_the_start_of_a_mission_without_fuel_starts_no_advert(int framesBetween)
    {
        StaminaManager.Instance.Remove(StaminaManager.Instance.Stamina);
        Menus.Present<EnterTheBattleMenu>(menu => menu.Init(MissionsStorage.Instance.FirstMission, openInfo: false));
        var window = WaitFor<EnterTheBattleMenu>();
        Seconds(1);
        var position = GetCenter(window.Object.GetInChildren<GreenButton>().First(it => it.IsPriced && it.IsActiveInScene));
        Hand.Tap(position.X, position.Y);
        Frames(framesBetween);
        Hand.Tap(position.X, position.Y);
        Seconds(0.5f);
        Assert.IsType<BuyFuelMenu>(Menus.CurrentMenu);
        Assert.False(MenuManager.IsAdvertOpen);
    }

    /// <param name="scatter">pixels between two positions, because fingers don't land exactly</param>
    [Theory]
    [InlineData(0)]
    [InlineData(25)]
    public void Clicking_on_and_on_through_a_box_does_not_pay_for_the_tile_below(int scatter)
    {
        Give($"{Shop.Box.Shop_Box1} 1");
        var tile = TilesStorage.Instance.CellCollection.MainTiles.First(cell => cell.CanBeOpenedForFuel);
        Menus.Present<AssistantPackOpenMenu>(menu => menu.Init(Shop.Box.Shop_Box1));
        Seconds(1);
        var position = MapController.Instance.MainCamera.ToScreen(TileUtils.GetCenter(tile.Coord));

        for (int i = 0; i < 20; i++)
        {
            Hand.Tap(position.X + i % 2 * scatter, position.Y);
            Frames(24);
        }

        Assert.Null(Menus.CurrentMenu);
        Assert.True(tile.CanBeOpenedForFuel);

        Seconds(1);
        Hand.Tap(position.X, position.Y);
        Assert.False(tile.CanBeOpenedForFuel);
    }

    [Fact]
    public void A_double_click_that_closes_a_message_does_not_press_the_tile_below()
    {
        AlertWindow.Open("Mind the gap", "OK", negativeText: "", _ => { });
        Frames(2);
        var button = Scene.Roots.SelectMany(root => root.GetInChildren<GreenButton>()).First(it => it.TextOrNull?.Text == "OK");
        var map = MapController.Instance;
        var mission = TilesStorage.Instance.CellCollection.MainTiles.First(cell => cell.IsClickableMission);
        var offset = map.MainCamera.ToWorld(GetCenter(button)) - map.MapScroller.Center;
        map.MapScroller.ReplaceCameraToWorldPosition(TileUtils.GetCenter(mission.Coord) - offset);

        DoubleClick(button);
        Assert.Null(Menus.CurrentMenu);
    }

    [Fact]
    public void A_double_click_does_not_close_a_greeting_before_its_card_can_be_read()
    {
        UnitGreetingMenu.Greet([new(CreatureType.h_farmer, 0)], callback: null);
        Seconds(1);
        DoubleClick(Menus.CurrentMenu!);
        Assert.IsType<UnitGreetingMenu>(Menus.CurrentMenu);
    }

    [Fact]
    public void A_double_press_of_Enter_presses_nothing_on_the_screen_that_the_first_has_uncovered()
    {
        Menus.Present<SetCompletedMenu>();
        WaitFor<SetCompletedMenu>();
        Menus.Present<ProfileMenu>();
        WaitFor<ProfileMenu>();

        Press(Key.Enter);
        Frames(8);
        Press(Key.Enter);
        Seconds(1);
        Assert.IsType<SetCompletedMenu>(Menus.CurrentMenu);
    }

    [Fact]
    public void A_double_press_of_Enter_opens_the_wheel_but_does_not_pull_its_lever()
    {
        Give(RouletteManager.FeatureID);
        QuestUnitMenu.Open(QuestType.Roulette);
        WaitFor<QuestUnitMenu>();
        Press(Key.Enter);
        Frames(8);
        Press(Key.Enter);
        Seconds(1);
        Assert.IsType<RouletteMenu>(Menus.CurrentMenu);
        Assert.False(RouletteManager.Instance.IsRewardPending);
    }
}
