using Skelmoor.Debugging;
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor.Tests;

public sealed class GrantedRewardsTests : SaveTest
{
    readonly GrantedRewardsService service = new();
    readonly string player;

    static UserDataServerManager Manager => UserDataServerManager.Instance;

    public GrantedRewardsTests()
    {
        WholeGame.Start(PathOf("cloud"));
        PlayInRealTimeUntil(static () => SyncManager.Instance.IsLoggedInAndSynced);
        // The question that follows the sync
        WaitForAnswer();
        player = SyncManager.Instance.CurrentAccount.IdentityIdOrEmpty;
    }

    static List<UserDataServerManager.RewardEntry> AskAfter(int hours)
    {
        ConfigAndDateLoader.Instance.SkipAhead(TimeSpan.FromHours(hours));
        Manager.QueryRewards();
        WaitForAnswer();
        return Manager.GetUnclaimedRewards();
    }

    static void WaitForAnswer() => PlayInRealTimeUntil(static () => !Manager.IsWaitingForAnswer);

    /// <summary>Who works on other threads needs real time.</summary>
    static void PlayInRealTimeUntil(Func<bool> isDone) => WholeGame.PlayUntil(() => SpinWait.SpinUntil(isDone, millisecondsTimeout: 2));

    [Fact]
    public void A_reward_comes_until_it_is_taken_and_only_to_him_who_was_granted_it()
    {
        service.Grant(player, "Coins 50", "Sorry for the wait");
        service.Grant("somebody else", "Coins 999", "");
        service.Grant(player, "Coins 70", "And again");
        var rewards = AskAfter(hours: 12);
        Assert.Equal(["Coins 50", "Coins 70"], rewards.Select(static it => it.Reward));
        Manager.TakenReward(rewards[0].Id);
        Assert.Empty(AskAfter(hours: 11));

        SaveGameService.Instance.SaveUserData("test");
        WholeGame.Start(PathOf("cloud"));
        Assert.Equal("And again", Assert.Single(AskAfter(hours: 0)).Message);
    }

    [Theory]
    [InlineData(0, "")]
    [InlineData(200, "<html>")]
    [InlineData(200, """{"Id":1,"Reward":"Coins 5"}""")]
    [InlineData(200, """[null,{"Id":1}]""")]
    [InlineData(500, """[{"Id":1,"Reward":"Coins 5"}]""")]
    public void A_bad_answer_gives_nothing(int code, string body)
    {
        ServiceHosts.Serve(GrantedRewardsService.Host, _ => ServiceAnswer.Ok(body) with { Code = code });
        Assert.Empty(AskAfter(hours: 12));
    }
}
