using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Coins for watching an advert, and more for each further one in a row. A full row or a refusal starts a cooldown.</summary>
public sealed class CoinsVideoQuest(string videoQuestPrefix) : VideoQuest(videoQuestPrefix)
{
    public int RewardsClaimedInARow { get; private set; }

    public override QuestReward Reward =>
        QuestReward.Parse(Params.VideoCoinsReward) + QuestReward.Parse(Params.VideoCoinsRewardBonus) * RewardsClaimedInARow;

    static WebConfigParams Params => WebConfigParams.Instance;

    bool IsCooldownOver => Now - StoredDate.CorrectFutureStart(ref lastRewardTime, Now) >= Params.VideoCoinsCooldown;

    // The cooldown only begins after the last advert in a row.
    protected override bool CheckIsVideoAvailable() =>
        (RewardsClaimedInARow > 0 || IsCooldownOver) && base.CheckIsVideoAvailable();

    public override QuestReward ClaimReward(bool animate)
    {
        var reward = base.ClaimReward(animate);
        RewardsClaimedInARow++;
        if (RewardsClaimedInARow >= Params.VideoCoinsMaxRewardsInARow)
            StartCooldown();

        return reward;
    }

    public override void Reject()
    {
        if (!IsWaitingForClaim)
            StartCooldown();
    }

    void StartCooldown()
    {
        RewardsClaimedInARow = 0;
        lastRewardTime = Now;
    }

    public override void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        base.OnSave(saverLocal, saverServer);
        saverServer.SaveItem(VideoQuestPrefix + nameof(RewardsClaimedInARow), RewardsClaimedInARow);
    }

    public override void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        base.OnLoad(loaderLocal, loaderServer);
        RewardsClaimedInARow = loaderServer.LoadItem(VideoQuestPrefix + nameof(RewardsClaimedInARow), 0);
    }
}
