using Skelmoor.Debugging;
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor.Tests;

public sealed class GrantedRewardsTests : DataFolderTest
{
    readonly GrantedRewardsService service = new();
    readonly string player;

    static UserDataServerManager Manager => UserDataServerManager.Instance;

    public GrantedRewardsTests()
    {
        WholeGame.Start(GetPath("cloud"));
        PlayInRealTimeUntil(() => SyncManager.Instance.IsLoggedInAndSynced);
        // The game asks for rewards after each sync.
        WaitForAnswer();
        player = SyncManager.Instance.CurrentAccount.IdentityIdOrEmpty;
    }

    /// <summary>Skips hours, asks for rewards, and returns the pending ones.</summary>
    static List<UserDataServerManager.RewardEntry> AskAfter(int hours)
    {
        QueryAfter(hours);
        return Manager.GetUnclaimedRewards();
    }

    /// <summary>Skips hours, and asks for rewards.</summary>
    static void QueryAfter(int hours)
    {
        ConfigAndDateLoader.Instance.SkipAhead(TimeSpan.FromHours(hours));
        Manager.QueryRewards();
        WaitForAnswer();
    }

    static void WaitForAnswer() => PlayInRealTimeUntil(() => !Manager.IsWaitingForAnswer);

    /// <summary>Runs frames in real time until the condition is true, because services answer from other threads.</summary>
    static void PlayInRealTimeUntil(Func<bool> isDone) => WholeGame.RunUntil(() => SpinWait.SpinUntil(isDone, millisecondsTimeout: 2));

    [Fact]
    public void A_granted_reward_is_sent_until_it_is_taken_and_only_to_its_player()
    {
        service.Grant(player, "Coins 50", "Sorry for the wait");
        service.Grant("somebody else", "Coins 999", "");
        service.Grant(player, "Coins 70", "And again");

        var rewards = AskAfter(hours: 12);
        Assert.Equal(["Coins 50", "Coins 70"], rewards.Select(it => it.Reward));
        Manager.TakenReward(rewards[0].Id);

        // the game asks only every twelve hours, or after a start
        Assert.Empty(AskAfter(hours: 11));

        SaveGameService.Instance.SaveUserData("test");
        WholeGame.Start(GetPath("cloud"));
        Assert.Equal("And again", Assert.Single(AskAfter(hours: 0)).Message);
    }

    [Fact]
    public void A_reward_left_unclaimed_comes_again_before_later_ones()
    {
        MissionsStorage.Instance.AddMissionWin(MissionsStorage.FirstMissionId, stars: 3);
        TutorialStorage.Instance.PassAll();
        SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Map);
        PlayInRealTimeUntil(() => WholeGame.IsMapIdle && !SyncManager.Instance.IsInProgress);
        service.Grant(player, "Coins 50", "Sorry for the wait");
        service.Grant(player, "Coins 70", "And again");
        QueryAfter(hours: 12);

        QuestOffer.All.Single(it => it.Type == QuestType.Reward).Open();
        WholeGame.RunUntil(() => MenuManager.Instance.CurrentMenu is CompensationMenu);
        Assert.False(Manager.IsRewardAvailable);
        MenuManager.Instance.CurrentMenu!.OnBackKeyPressed();
        PlayInRealTimeUntil(() => Manager.IsRewardAvailable);
        Assert.Null(MenuManager.Instance.CurrentMenu);
        Assert.Equal(["Coins 50", "Coins 70"], Manager.GetUnclaimedRewards().Select(it => it.Reward));
    }

    [Fact]
    public void The_player_is_granted_a_gift_every_few_days_with_a_message()
    {
        // the first gift comes after a day, and each later one four days after the last was taken
        var first = Assert.Single(AskAfter(hours: 24));
        Assert.Equal(first, Assert.Single(AskAfter(hours: 240)));
        Manager.TakenReward(first.Id);
        Assert.Empty(AskAfter(hours: 24));
        Assert.NotEqual(first.Reward, Assert.Single(AskAfter(hours: 96)).Reward);
        Assert.All(GrantedRewardsService.Gifts, gift => Assert.True(LocalizationManager.Instance.Contains(gift.Message)));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.5)]
    [InlineData(6)]
    public void A_granted_reward_waits_for_the_end_of_the_tutorials_and_is_paid_once_wherever_the_game_is_killed(double secondsAfterClaim)
    {
        MissionsStorage.Instance.AddMissionWin(MissionsStorage.FirstMissionId, stars: 3);
        SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Map);
        PlayInRealTimeUntil(() => WholeGame.IsMapIdle && !SyncManager.Instance.IsInProgress);
        SaveGameService.Instance.SaveUserData("test");
        service.Grant(player, "Coins 50", "");
        QueryAfter(hours: 12);

        var offer = QuestOffer.All.Single(it => it.Type == QuestType.Reward);
        Assert.Equal((true, false), (Manager.IsRewardAvailable, offer.IsOffered()));
        TutorialStorage.Instance.PassAll();
        Assert.True(offer.IsOffered());

        int coins = MoneyManager.Instance.Coins;
        offer.Open();
        WholeGame.RunUntil(() => MenuManager.Instance.CurrentMenu is CompensationMenu { Locked: false });
        Press(Key.Enter);
        Frames((int)(60 * secondsAfterClaim));
        WholeGame.Start(GetPath("cloud"));

        int waitingCount = AskAfter(hours: 0).Count;
        // either already paid, or still waiting
        Assert.Equal(coins + 50, MoneyManager.Instance.Coins + 50 * waitingCount);
    }

    [Theory]
    [InlineData(0, "")]
    [InlineData(200, "<html>")]
    [InlineData(200, """{"Id":1,"Reward":"Coins 5"}""")]
    [InlineData(200, """[null,{"Id":1}]""")]
    [InlineData(500, """[{"Id":1,"Reward":"Coins 5"}]""")]
    public void An_invalid_answer_grants_no_reward(int code, string body)
    {
        ServiceHosts.Register(GrantedRewardsService.Host, _ => RawResponse.Ok(body) with { Code = code });
        Assert.Empty(AskAfter(hours: 12));
    }

    /// <summary>The answer may have been sent before the player claimed the reward.</summary>
    [Fact]
    public void A_taken_reward_in_a_late_answer_is_not_offered_again()
    {
        const string body = """
            [{"Id":1,"Reward":"Coins 5"}, {"Id":2,"Reward":"Coins 6"}]
            """;
        ServiceHosts.Register(GrantedRewardsService.Host, _ => RawResponse.Ok(body));
        Manager.TakenReward(1);
        Assert.Equal([2], AskAfter(hours: 12).Select(it => it.Id));

        Manager.TakenReward(2);
        QueryAfter(hours: 12);
        Assert.False(Manager.IsRewardAvailable);
    }

    [Fact]
    public void A_malformed_reward_doesnt_cost_the_player_the_others()
    {
        const string body = """
            [null, {"Id":1}, {"Id":"two","Reward":"Coins 5"}, {"Id":3,"Reward":"Coins 6","Message":null}, {"Id":4,"Reward":"Coins 7"}]
            """;
        ServiceHosts.Register(GrantedRewardsService.Host, _ => RawResponse.Ok(body));
        Assert.Equal([(3, ""), (4, "")], AskAfter(hours: 12).Select(it => (it.Id, it.Text)));
    }
}
