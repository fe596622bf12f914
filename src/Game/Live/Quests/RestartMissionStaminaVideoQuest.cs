namespace Skelmoor;

/// <summary>Fuel for an advert, for another try at a battle. It is claimed as soon as it is earned, so nothing is saved.</summary>
public sealed class RestartMissionStaminaVideoQuest() : VideoQuest(videoQuestPrefix: "")
{
    public override QuestReward Reward => QuestReward.Parse(WebConfigParams.Instance.VideoStaminaReward);
}
