using System.Text.Json.Nodes;

namespace Skelmoor.Tests;

public sealed class StarsTests : SmallMapTest
{
    /// <summary>Mission 2 has a boss.</summary>
    [Theory]
    [InlineData(1, 100, 3)]
    [InlineData(1, 99.9f, 2)]
    [InlineData(1, 30, 2)]
    [InlineData(1, 29.9f, 1)]
    [InlineData(2, 1, 3)]
    [InlineData(2, 0.9f, 1)]
    public void Stars_depend_on_the_health_of_the_bus_except_in_missions_with_a_boss(int mission, float busHealth, int expected) =>
        Assert.Equal(expected, MissionsStorage.GetStarCountForBusHP(busHealth, Missions.Missions[mission]));

    /// <summary>Mission 3 is always closed below two stars, and always open above three.</summary>
    [Theory]
    [InlineData(1, true, true)]
    [InlineData(2, false, true)]
    [InlineData(2, true, false)]
    [InlineData(3, false, true)]
    [InlineData(4, false, false)]
    public void Too_few_stars_lock_even_a_claimed_mission_and_enough_unlock_it_unclaimed(int stars, bool isClaimed, bool isLocked)
    {
        Missions.AddMissionWin(1, Math.Min(stars, 3));
        if (stars > 3)
            Missions.AddMissionWin(2, stars - 3);
        if (isClaimed)
            FeaturesLocker.Instance.ClaimFeature("Feature.Mission_3");

        Assert.Equal(isLocked, MissionsStorage.IsMissionLocked(Missions.Missions[3]));
        Assert.False(MissionsStorage.IsMissionLocked(Missions.Missions[2]));
    }

    static string Refusal(string reason, int stars) =>
        string.Format(LocalizationManager.Instance.Get("menu.StarsRewardMenu.Warn." + reason), stars);

    [Fact]
    public void Milestones_of_the_stars_road_are_claimed_one_after_the_other()
    {
        var refusals = new List<string>();
        Stars.ClaimRefused += text => refusals.Add(text);

        // the milestones a, b and c are at 1, 2 and 9 stars
        Missions.AddMissionWin(1, stars: 2);
        Assert.Equal((2, 0), (Stars.Stars, Stars.VisualStars));
        Assert.Equal((2, 2, "c"), (Stars.StepsCountToClaim(2), Stars.StarsToUnlockFeature("Feature.set_2"), Stars.NextToReach(2)?.ID));

        Assert.Null(Stars.ClaimProgress(configIndex: 1, animate: false));
        Assert.Equal("a", Stars.ClaimProgress(0, animate: false)?.ID);
        Assert.Null(Stars.ClaimProgress(0, animate: false));
        Assert.Equal("b", Stars.ClaimProgress(1, animate: false)?.ID);
        Assert.Null(Stars.ClaimProgress(2, animate: false));
        Assert.Equal([Refusal("CollectPrevious", 2), Refusal("AlreadyReached", 1), Refusal("MoreStars", 9)], refusals);
        Assert.Equal(5, MoneyManager.Instance.Coins);
        Assert.Equal(["h_farmer", "Feature.set_2"], World.Given);
    }

    /// <summary>The player's six stars reach the milestones a and b.</summary>
    [Fact]
    public void A_player_from_before_the_stars_road_gets_the_rewards_for_his_stars_once()
    {
        StartAnew(new JsonObject { ["Missions.IsUnlocked_lst"] = "1,2", ["Missions.Stars.1"] = 3, ["Missions.Stars.2"] = 3 });
        Assert.Equal(QuestReward.Parse("Coins 5;unit h_farmer;Feature.set_2"), Stars.TakeCompensation());

        StartAnew(Save());
        Assert.True(Stars.TakeCompensation().IsEmpty);
        Assert.Null(Stars.NextToClaim(stars: 6));
    }

    /// <summary>The milestone b was claimed when it was empty. In this version it has a unit and a feature.</summary>
    [Fact]
    public void A_unit_and_a_feature_that_a_new_version_adds_to_a_claimed_milestone_are_given()
    {
        StartAnew(new JsonObject { ["StarsManager.StarsRoadProgress"] = 2 });
        Stars.CheckUnlockedByStarsFeaturesAndUnits();
        Assert.Equal(["h_farmer"], World.Given);
        Assert.False(FeaturesLocker.Instance.IsLocked("Feature.set_2"));
    }

    [Fact]
    public void The_tutorial_of_the_first_missions_is_passed_only_in_their_order()
    {
        var passed = new List<string>();
        TutorialStorage.Instance.TutorialPassed += passed.Add;
        // only missions 1, 102 and 103 in this order count
        foreach (int mission in (int[])[102, 1, 103, 102, 103, 103])
            TutorialStorage.Instance.UpdateTutorial(TutorialStorage.TutorialStartMissionKey, mission);

        Assert.Equal([TutorialStorage.TutorialStartMissionKey], passed);
    }

    /// <param name="savedCounts">how many tiles were opened, and how many of the first missions were won</param>
    [Theory]
    [InlineData("3,1", true, 102)]
    [InlineData("?,1", false, 102)]
    [InlineData("9,-4", true, 1)]
    [InlineData("", false, 1)]
    public void Saved_tutorial_counts_are_loaded_and_unreadable_ones_are_0(string savedCounts, bool isTilePassed, int waitingMission)
    {
        StartAnew(new JsonObject { ["TutorialStorage.counterTutorials"] = savedCounts });
        var tutorials = TutorialStorage.Instance;
        Assert.Equal((isTilePassed, waitingMission),
            (tutorials.IsTutorialPassed(TutorialStorage.TutorialStaminaTile), tutorials.StartMission.WaitingMission));
    }
}
