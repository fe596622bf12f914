namespace Skelmoor;

/// <summary>Fuel for an advert, to retry a battle. Claimed as soon as it is earned, so nothing is saved.</summary>
public sealed class RestartMissionStaminaVideoQuest() : VideoQuest(videoQuestPrefix: "")
{
    public override QuestReward Reward => QuestReward.Parse(WebConfigParams.Instance.VideoStaminaReward);
}
