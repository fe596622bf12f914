using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>An advert opens the box of coins at once. After some in a row the offer rests.</summary>
public sealed class SkipTimeBoxCoinsVideoQuest() : VideoQuest("Quest.TimeBoxCoinsVideo.")
{
    DateTime cooldownStartTime;
    int viewCounter;

    public override QuestReward Reward => new();

    protected override bool CheckIsVideoAvailable() =>
        TimeBoxes.Instance.BoxInfoWithSpeedUp is { IsReady: false } && !CheckIfOnCooldown() && base.CheckIsVideoAvailable();

    bool CheckIfOnCooldown()
    {
        var now = TimeBoxes.Instance.Now();
        return now - StoredDate.Begin(ref cooldownStartTime, now) < WebConfigParams.Instance.VideoBoxCooldown;
    }

    public override QuestReward ClaimReward(bool animate)
    {
        var reward = base.ClaimReward(animate);
        if (++viewCounter >= WebConfigParams.Instance.VideoBoxCountView)
            (viewCounter, cooldownStartTime) = (0, TimeBoxes.Instance.Now());
        TimeBoxes.Instance.BoxInfoWithSpeedUp?.ForceEnd();
        return reward;
    }

    public override void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        base.OnSave(saverLocal, saverServer);
        saverServer.SaveItem(VideoQuestPrefix + nameof(cooldownStartTime), cooldownStartTime);
        saverServer.SaveItem(VideoQuestPrefix + nameof(viewCounter), viewCounter);
    }

    public override void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        base.OnLoad(loaderLocal, loaderServer);
        cooldownStartTime = loaderServer.LoadItem(VideoQuestPrefix + nameof(cooldownStartTime), DateTime.MinValue);
        viewCounter = loaderServer.LoadItem(VideoQuestPrefix + nameof(viewCounter), 0);
    }
}
