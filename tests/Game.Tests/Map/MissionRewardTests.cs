namespace Skelmoor.Tests;

public sealed class MissionRewardTests : SmallMapTest
{
    static int Coins => MoneyManager.Instance.Coins;

    static void Win(int mission)
    {
        Missions.CalcActualMissionReward(mission).SaveItemIndicesToGiveAfterMission();
        Missions.AddMissionWin(mission, 3);
    }

    /// <summary>The player closes the game while the victory is still shown.</summary>
    [Fact]
    public void The_reward_of_a_win_survives_a_restart_and_is_paid_once()
    {
        TilesStorage.Instance.CellCollection.ReplayTappedTiles();
        Win(1);
        Missions.NeedGiveExtraCarReward = true;
        StartAnew(Save());

        var grid = TilesStorage.Instance.CellCollection;
        grid.ClearCells();
        grid.InitStartingCell();

        var mission = Missions.TakeMissionToReward()!;
        Missions.GiveAllRewardsForCompletedMission(mission);
        Assert.Null(Missions.TakeMissionToReward());

        // 40 coins for the first win, the two certain items, and the contents of the van
        Assert.Equal(40, Coins);
        Assert.Equal(["item_bread 1", "item_blood 1", "item_stew 1"], World.Given);
        Assert.Equal((3, 1, "Van"), (Missions[1].Stars, Missions[1].Wins, Assert.Single(Missions[1].OpenedCars)));

        Win(1);
        Missions.GiveAllRewardsForCompletedMission(Missions.TakeMissionToReward()!);

        // 10 coins for the second win, and no item that was found before
        Assert.Equal(50, Coins);
        Assert.Equal(3, World.Given.Count);
        Assert.Equal([0, 2], Missions[1].GivenRewardItems);
    }

    /// <param name="chance">in percent</param>
    [Theory]
    [InlineData(75, 0, 75)]
    [InlineData(75, 2, 95)]
    [InlineData(75, 3, 100)]
    [InlineData(0, 1, 10)]
    [InlineData(120, 0, 100)]
    public void Each_win_raises_the_chance_of_an_item(int chance, int wins, int expected) =>
        Assert.Equal(expected, PossibleMissionReward.IncreaseChanceByWins(chance, wins));

    [Fact]
    public void The_won_mission_that_pays_the_most_of_a_currency_is_found()
    {
        Assert.Null(Missions.FindCompletedMissionForLootCurrency(InGameCurrencies.Coins));
        Missions.AddMissionWin(1, 1);
        Missions.AddMissionWin(2, 1);
        Assert.Equal(2, Missions.FindCompletedMissionForLootCurrency(InGameCurrencies.Coins)?.Id);
        Assert.Null(Missions.FindCompletedMissionForLootCurrency(InGameCurrencies.Prem));
    }
}
