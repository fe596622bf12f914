using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>A reward for watching an advert. It can be claimed later, even after a restart.</summary>
public abstract class VideoQuest : SpecialQuest, IDisposable
{
    public const string FeatureKey = "Feature.ADVideo";

    protected DateTime lastRewardTime;

    readonly FeaturesLocker features = FeaturesLocker.Instance;

    public event Action Claimed = delegate { };
    public event Action<bool> VideoAvailabilityChanged = delegate { };
    public event Action RewardEarned = delegate { };

    /// <summary>Prefix of the names of the quest's saved items.</summary>
    public string VideoQuestPrefix { get; }

    /// <summary>Whether the reward was available at the last check.</summary>
    public bool IsVideoAvailable { get; private set; }

    /// <summary>Whether the advert has been watched, but the reward not claimed yet.</summary>
    public bool IsWaitingForClaim { get; private set; }
    public DateTime LastRewardTime => lastRewardTime;

    /// <summary>Whether the quest has an entry in the quest column.</summary>
    public bool IsQuestButtonActive => IsWaitingForClaim || CheckIsVideoAvailable();

    protected static DateTime Now => ConfigAndDateLoader.BestKnownDate;

    public abstract QuestReward Reward { get; }

    protected VideoQuest(string videoQuestPrefix)
    {
        VideoQuestPrefix = videoQuestPrefix;
        features.FeatureLockingChanged[FeaturesLocker.FeatureTypes.ADVideo] += OnLockChanged;
    }

    public virtual void Dispose()
    {
        features.FeatureLockingChanged[FeaturesLocker.FeatureTypes.ADVideo] -= OnLockChanged;
        GC.SuppressFinalize(this);
    }

    void OnLockChanged(string featureId) => CheckVideoAvailability();

    /// <summary>Marks the reward as earned, so that it can be claimed. The caller has already shown the advert.</summary>
    public void PlayVideo()
    {
        ResetQuest();
        IsWaitingForClaim = true;
        lastRewardTime = Now;
        OnRewardEarned();
    }

    protected virtual void OnRewardEarned() => RewardEarned();

    /// <param name="animate">whether icons will fly to the bars</param>
    public virtual QuestReward ClaimReward(bool animate)
    {
        Log.Info($"{GetType().Name} ClaimReward");
        if (!IsWaitingForClaim)
            throw new InvalidOperationException("!IsWaitingForClaim");

        var reward = Reward;
        IsWaitingForClaim = false;
        reward.Give(animate, markAsGiven: true, DropManager.RandomSeed.Common);
        Claimed();

        return reward;
    }

    /// <summary>Called when the player declines the advert. Does nothing by default.</summary>
    public virtual void Reject() { }

    /// <summary>Whether adverts are unlocked. Overrides add the quest's own conditions.</summary>
    protected virtual bool CheckIsVideoAvailable() => !FeaturesLocker.Instance.IsLocked(FeatureKey, defaultResult: true);

    public void CheckVideoAvailability()
    {
        if (IsVideoAvailable == CheckIsVideoAvailable())
            return;

        IsVideoAvailable = !IsVideoAvailable;
        Log.Info($"IsVideoAvailable became {IsVideoAvailable}");
        VideoAvailabilityChanged(IsVideoAvailable);
    }

    public virtual void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        OnSave(VideoQuestPrefix, saverLocal, saverServer);
        saverServer.SaveItem(VideoQuestPrefix + "LastRewardTime", LastRewardTime);
        saverServer.SaveItem(VideoQuestPrefix + "IsWaitingForClaim", IsWaitingForClaim);
    }

    public virtual void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        OnLoad(VideoQuestPrefix, loaderLocal, loaderServer);
        lastRewardTime = loaderServer.LoadItem(VideoQuestPrefix + "LastRewardTime", DateTime.MinValue);
        IsWaitingForClaim = loaderServer.LoadItem(VideoQuestPrefix + "IsWaitingForClaim", false);
    }
}
