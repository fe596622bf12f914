namespace Skelmoor.Tests;

/// <summary>A new player in the game's own county, who wins wherever the bus takes him.</summary>
public sealed class BusStopTests : SaveTest
{
    static MissionsStorage Missions => MissionsStorage.Instance;

    public BusStopTests() => StartAgain();

    static void StartAgain()
    {
        Start();
        SaveGame.SaveGameService.Instance.LoadInitialUserData();
    }

    static int WinNext(int stars)
    {
        var mission = RoadAhead.FindNextMission();
        StaminaManager.Instance.Add(mission.FuelPrice);
        Assert.True(RoadAhead.TrySetOut(mission));
        Missions.AddMissionWin(mission.Id, stars);
        return mission.Id;
    }

    /// <summary>As if nobody looked.</summary>
    /// <returns>how many gifts there were</returns>
    static int Settle()
    {
        RankStorage.Instance.AddXPFromStash(Homecoming.PayForLastWin().XP);
        int gifts = 0;
        for (; Homecoming.FindGift() is { } gift; gifts++)
            gift.Take();
        return gifts;
    }

    /// <returns>how often the player was let go so far</returns>
    static Func<int> Arrive()
    {
        int settled = 0;
        var menus = FlightTests.AddScreens(new GiftMenu());
        menus.Object.Parent!.AddStretched("front").Object.Add(new Arrival { Settled = () => settled++ });
        return () => settled;
    }

    [Fact]
    public void All_that_a_win_brings_lands_and_nobody_drives_on_before_he_has_taken_his_gifts()
    {
        WinNext(stars: 3);
        Settle();
        StartAgain();
        WinNext(stars: 3);
        var settled = Arrive();
        Frames(5 * 60);
        Assert.IsType<GiftMenu>(MenuManager.Instance.CurrentMenu);
        Assert.Equal((MoneyManager.Instance.Coins, 6), (MoneyManager.Instance.CoinsVisual, StarsManager.Instance.VisualStars));
        Assert.Equal((0, false), (settled(), UnitsManager.Instance.IsUnitOwned(CreatureType.h_farmer)));
        for (int second = 0; second < 15; second++)
        {
            MenuManager.Instance.CurrentMenu?.OnBackKeyPressed();
            Frames(60);
        }
        Assert.Equal((1, true), (settled(), UnitsManager.Instance.IsUnitOwned(CreatureType.h_farmer)));
        Assert.Equal(MoneyManager.Instance.Coins, MoneyManager.Instance.CoinsVisual);
        Assert.Null(Homecoming.FindGift());
        Assert.DoesNotContain(Lines, static line => line.Contains("not enough in stash"));
    }

    [Fact]
    public void Every_gift_of_the_road_has_its_picture_and_can_be_shown()
    {
        var menu = FlightTests.AddScreens(new GiftMenu()).GetMenu<GiftMenu>();
        menu.Object.Active = true;
        foreach (var it in StarsManager.Instance.RoadElements)
            menu.Init(new(it.MainReward, it.ExtraReward, () => it.Reward) { Stars = it.Stars }, delegate { });
        Assert.DoesNotContain(Lines, static line => line.StartsWith("Sprite not found"));
    }

    [Fact]
    public void What_a_win_brings_is_given_once_even_if_the_program_ends_before_it_is_shown()
    {
        int expected = MoneyManager.Instance.Coins + Missions.FirstMission!.FirstCoins;
        WinNext(stars: 3);
        StartAgain();
        Assert.Equal(1, Settle());
        Assert.Equal(expected, MoneyManager.Instance.Coins);
        StartAgain();
        Assert.Equal(0, Settle());
        Assert.Equal(expected, MoneyManager.Instance.Coins);
        Assert.True(UnitsManager.Instance.IsUnitOwned(CreatureType.item_barrel));
    }

    [Fact]
    public void The_bus_goes_from_mission_to_mission_and_back_for_stars_when_the_road_is_closed()
    {
        var driven = new List<int>();
        while (!SetManager.IsSetUnlocked(2))
        {
            driven.Add(WinNext(stars: driven.Count < 12 ? 1 : 3));
            Settle();
            Assert.False(RankStorage.Instance.NeedTakeReward);
        }
        Assert.Equal([1, .. Enumerable.Range(102, 11)], driven.Take(12));
        Assert.Equal(112, driven[12]);
        Assert.Equal(201, RoadAhead.FindNextMission().Id);
    }
}
