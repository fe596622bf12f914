using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>
/// A bonus for the first win of a mission, and another for its first three stars. The victory screen offers both for one advert, and the
/// map gives them with the mission's own reward.
/// </summary>
public sealed class VictoryVideoQuest : VideoQuest
{
    readonly MissionsStorage missions = MissionsStorage.Instance;

    // the bonuses that the last win offers for an advert
    bool canWatchForFirstThreeStars;
    bool canWatchForFirstVictory;

    // the bonuses for which the player has watched the advert, until the map gives them
    bool needGiveFirstThreeStarsReward;
    bool needGiveFirstVictoryReward;

    static QuestReward FirstThreeStarsReward => QuestReward.Parse(WebConfigParams.Instance.VideoRewardFirstThreeStars);
    static QuestReward FirstVictoryReward => QuestReward.Parse(WebConfigParams.Instance.VideoRewardFirstVictory);

    public QuestReward? FirstThreeStarsRewardIfCanWatch => canWatchForFirstThreeStars ? FirstThreeStarsReward : null;
    public QuestReward? FirstVictoryRewardIfCanWatch => canWatchForFirstVictory ? FirstVictoryReward : null;

    public override QuestReward Reward
    {
        get
        {
            var reward = new QuestReward();
            if (needGiveFirstThreeStarsReward)
                reward += FirstThreeStarsReward;
            if (needGiveFirstVictoryReward)
                reward += FirstVictoryReward;

            return reward;
        }
    }

    public VictoryVideoQuest(string videoQuestPrefix) : base(videoQuestPrefix) => missions.MissionWon += OnMissionWon;

    public override void Dispose()
    {
        missions.MissionWon -= OnMissionWon;
        base.Dispose();
    }

    internal void OnMissionWon(int missionId, int stars, int oldStarsRecord, int newStarsRecord)
    {
        canWatchForFirstThreeStars = newStarsRecord == MissionsStorage.MaxStars && oldStarsRecord < MissionsStorage.MaxStars;
        canWatchForFirstVictory = oldStarsRecord == 0;
        CheckVideoAvailability();
    }

    protected override bool CheckIsVideoAvailable() =>
        (canWatchForFirstThreeStars || canWatchForFirstVictory) && base.CheckIsVideoAvailable();

    protected override void OnRewardEarned()
    {
        needGiveFirstThreeStarsReward = canWatchForFirstThreeStars;
        needGiveFirstVictoryReward = canWatchForFirstVictory;
        // Saved before the animation, so that the bonus isn't lost.
        SaveGameService.Instance.SaveUserData("Victory Video");
        base.OnRewardEarned();
    }

    public override QuestReward ClaimReward(bool animate)
    {
        var reward = base.ClaimReward(animate);
        needGiveFirstThreeStarsReward = false;
        needGiveFirstVictoryReward = false;
        return reward;
    }

    public override void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        base.OnSave(saverLocal, saverServer);
        saverServer.SaveItem(VideoQuestPrefix + "NeedGiveFirstThreeStarsReward", needGiveFirstThreeStarsReward);
        saverServer.SaveItem(VideoQuestPrefix + "NeedGiveFirstVictoryReward", needGiveFirstVictoryReward);
    }

    public override void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        base.OnLoad(loaderLocal, loaderServer);
        needGiveFirstThreeStarsReward = loaderServer.LoadItem(VideoQuestPrefix + "NeedGiveFirstThreeStarsReward", false);
        needGiveFirstVictoryReward = loaderServer.LoadItem(VideoQuestPrefix + "NeedGiveFirstVictoryReward", false);
    }
}
