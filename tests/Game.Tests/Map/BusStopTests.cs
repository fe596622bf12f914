namespace Skelmoor.Tests;

/// <summary>A new player in the game's own county, who wins wherever the bus takes him.</summary>
public sealed class BusStopTests : SaveTest
{
    static MissionsStorage Missions => MissionsStorage.Instance;

    public BusStopTests()
    {
        Assets.Load();
        WebConfigLoader.Readers.Apply(ConfigValues.Read(Assets.ReadBytes("config/primarydata.json"), new ConfigReport()));
        StartAgain();
    }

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

    [Fact]
    public void What_a_win_brings_is_given_once_even_if_the_program_ends_before_it_is_shown()
    {
        int expected = MoneyManager.Instance.Coins + Missions.FirstMission!.FirstCoins;
        WinNext(stars: 3);
        StartAgain();
        Assert.Single(Homecoming.Settle());
        Assert.Equal(expected, MoneyManager.Instance.Coins);
        StartAgain();
        Assert.Empty(Homecoming.Settle());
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
            Homecoming.Settle();
            Assert.False(RankStorage.Instance.NeedTakeReward);
        }
        Assert.Equal([1, .. Enumerable.Range(102, 11)], driven.Take(12));
        Assert.Equal(112, driven[12]);
        Assert.Equal(201, RoadAhead.FindNextMission().Id);
    }
}
