/*
 * Ties a video quest to the box in TimeBoxes.BoxInfoWithSpeedUp: the offer needs such a box that
 * isn't ready and no cooldown left, and claiming ends the box's wait while the reward itself stays
 * empty.
 */
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Opens the box of coins at once for an advert. After some adverts in a row there is a cooldown.</summary>
public sealed class SkipTimeBoxCoinsVideoQuest() : VideoQuest(Prefix)
{
    const string Prefix = "Quest.TimeBoxCoinsVideo.";

    readonly AdvertCooldown cooldown =
        new(Prefix, () => WebConfigParams.Instance.VideoBoxCountView, () => WebConfigParams.Instance.VideoBoxCooldown);

    public override QuestReward Reward => new();

    protected override bool CheckIsVideoAvailable() =>
        TimeBoxes.Instance.BoxInfoWithSpeedUp is { IsReady: false }
        && cooldown.GetPauseLeft(TimeBoxes.Instance.Now()) == TimeSpan.Zero && base.CheckIsVideoAvailable();

    public override QuestReward ClaimReward(bool animate)
    {
        // The base call throws if no watched advert is waiting to be claimed, so it comes first: a
        // wrong call then neither counts towards the cooldown nor opens the box.
        var reward = base.ClaimReward(animate);
        cooldown.RegisterWatchedAdvert(TimeBoxes.Instance.Now());
        TimeBoxes.Instance.BoxInfoWithSpeedUp?.ForceEnd();
        return reward;
    }

    public override void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        base.OnSave(saverLocal, saverServer);
        cooldown.OnSave(saverServer);
    }

    public override void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        base.OnLoad(loaderLocal, loaderServer);
        cooldown.OnLoad(loaderServer);
    }
}
