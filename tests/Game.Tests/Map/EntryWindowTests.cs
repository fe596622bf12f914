using Skelmoor.Debugging;

namespace Skelmoor.Tests;

/// <summary>The window of a mission, from which the player starts it.</summary>
public sealed class EntryWindowTests : OnMapTest
{
    static int BalloonCount => Menus.CurrentMenu!.Object.GetInChildren<BalloonMessage>().Count;

    [Fact]
    public void Only_one_balloon_is_shown_at_a_time_and_a_tap_elsewhere_closes_it()
    {
        Give("Feature.Buffs;buff EnergyDrink 1");
        MapController.Instance.ChangeSet(2);
        Seconds(1);
        Menus.Present<EnterTheBattleMenu>(menu => menu.Init(MissionsStorage.Instance.Missions[202], openInfo: false));

        var window = WaitFor<EnterTheBattleMenu>();
        var rain = window.Object.GetInChildren<MissionFeatureToggle>().Single();
        var buffButton = window.Object.GetInChildren<BuffButton>().Single();

        // the icon of the mission's rain opens an explanation
        Tap(rain.Toggle);
        Seconds(0.5f);
        Assert.Equal((true, 1), (rain.Toggle.IsOn, BalloonCount));

        Tap(buffButton);
        Seconds(0.5f);
        Assert.Equal((false, 1), (rain.Toggle.IsOn, BalloonCount));

        Tap(rain.Toggle);
        Seconds(0.5f);
        Assert.Equal((true, 1), (rain.Toggle.IsOn, BalloonCount));

        Tap(window.Object.GetInChildren<MissionComplexityText>().Single());
        Seconds(0.5f);
        Assert.Equal((false, 0), (rain.Toggle.IsOn, BalloonCount));
    }

    [Fact]
    public void A_balloon_stays_beside_its_icon_when_the_window_is_resized()
    {
        Menus.Present<EnterTheBattleMenu>(menu => menu.Init(MissionsStorage.Instance.Missions[402], openInfo: false));
        Tap(WaitFor<EnterTheBattleMenu>().Object.GetInChildren<MissionFeatureToggle>().First().Toggle);
        Seconds(0.5f);
        Screen.Fit(1024, 640);
        Seconds(0.5f);

        var balloon = Menus.CurrentMenu!.Object.GetInChildren<BalloonMessage>().Single();
        var position = balloon.Object.WorldPosition;
        balloon.SetupPosition();
        Assert.Equal(position, balloon.Object.WorldPosition);
    }

    [Fact]
    public void A_missions_window_shows_its_price_and_what_the_next_win_pays()
    {
        var missions = MissionsStorage.Instance;
        AssertShown(missions.FirstMission, missions.FirstMission.NextCoins);
        AssertShown(missions.Missions[102], missions.Missions[102].FirstCoins);

        static void AssertShown(MissionInfo mission, int coins)
        {
            Menus.Present<EnterTheBattleMenu>(menu => menu.Init(mission, openInfo: false));
            var window = WaitFor<EnterTheBattleMenu>();
            var start = EventSystem.Selected!.Require<GreenButton>();
            var reward = window.Object.GetInChildren<RewardPanel>().Single();
            Assert.Equal($"{mission.FuelPrice}", start.AmountText!.Text);
            Assert.Equal($"{coins}", reward.GetTextForCurrency(InGameCurrencies.Coins).Text);
            window.OnBackKeyPressed();
            Seconds(1);
        }
    }

    [Fact]
    public void A_mission_no_longer_promises_XP_at_the_last_rank()
    {
        var mission = MissionsStorage.Instance.FirstMission;
        Assert.Equal(mission.NextXP, mission.GetReward(isFirstWin: false).XP);
        ReachRank(RankStorage.Instance.MaxPlayerLevel);
        Assert.Equal(0, mission.GetReward(isFirstWin: false).XP);
    }

    [Fact]
    public void A_missions_window_starts_that_mission_even_if_the_map_shows_another_set_by_then()
    {
        ShopMenu.Open(ShopMenu.OpenState.ShopButton);
        WaitFor<ShopMenu>();
        EnterTheBattleMenu.NavigateTo(MissionsStorage.Instance.Missions[201], openInfo: false);
        WholeGame.RunUntil(() => SetManager.Instance.ActiveSet == 2);
        MapController.Instance.ChangeSet(1);
        WaitFor<EnterTheBattleMenu>();
        Assert.Equal(1, SetManager.Instance.ActiveSet);

        // the start button, which the window selects
        EventSystem.Selected!.Require<GreenButton>().Click();
        WholeGame.RunUntil(() => GameController.Instance.Exists());
        Assert.Equal(2, SetManager.Instance.ActiveSet);
    }

    /// <summary>The stars road introduces a set as it opens it, but a set also opens without it if the previous one is won.</summary>
    [Fact]
    public void A_search_that_leads_into_a_new_set_introduces_it_first()
    {
        ShopMenu.Open(ShopMenu.OpenState.ShopButton);
        WaitFor<ShopMenu>();
        EnterTheBattleMenu.NavigateTo(MissionsStorage.Instance.Missions[301], openInfo: false);
        WaitFor<CutsceneMenu>();
        WaitFor<EnterTheBattleMenu>();
        Assert.Equal(3, SetManager.Instance.ActiveSet);
    }

    [Fact]
    public void Closing_the_team_screen_opened_by_advice_shows_the_missions_window()
    {
        GameController.Settings.SetCampaign(MissionsStorage.Instance.FirstMission);
        MapLoader.OpenMenu(MapLoader.RequestedMenu.TeamForLastMission);
        WaitFor<TeamMenu>().OnBackKeyPressed();
        WaitFor<EnterTheBattleMenu>();
    }
}
