namespace Skelmoor;

/// <summary>Fuel for another try at a battle. It is claimed the moment it is earned, so nothing of it is saved.</summary>
public sealed class RestartMissionStaminaVideoQuest() : VideoQuest(videoQuestPrefix: "")
{
    public override QuestReward Reward => QuestReward.Parse(WebConfigParams.Instance.VideoStaminaReward);
}
