using static Skelmoor.InitConditionsManager;

namespace Skelmoor;

/// <summary>
/// The game's own interface to a network of rewarded videos: tracks where a video is ready, and reports each reward once. Unused in this
/// build, and only kept for older tools: no screen listens to it, and it waits for consents that nothing asks for. The player's adverts
/// come from the <see cref="TessikAdManager"/>.
/// </summary>
public sealed class AdManager
{
    public enum Zone { None = -1, CoinsQuest, Victory, StaminaQuest, RestartMission, SkipTimeBoxCoins, Count }

    readonly HashSet<Zone> readyZones = [];
    readonly AdvertMuter muter = new();
    IAdAdapter? activeAdapter;
    bool isStarted;

    /// <summary>Whether the adapter has been set up. Until then, changes of availability aren't reported.</summary>
    bool isConfigLoaded;
    bool didReportReward;

    /// <summary>Whether a reward has been earned that is reported when the video closes.</summary>
    bool didEarnRewardWhileWatchingAd;
    bool isWatchingAd;
    Zone lastStartedAdZone = Zone.None;

    public event Action<Zone> AdStarted = delegate { };

    /// <summary>Raised after <see cref="AdFinished"/>, when the sound is back.</summary>
    public event Action<Zone> RewardEarned = delegate { };

    /// <summary>Raised for a video that was watched in an earlier run of the game.</summary>
    public event Action<Zone> PendingRewardEarned = delegate { };

    public event Action<Zone> AdFinished = delegate { };
    public event Action<bool, Zone> AdAvailabilityChanged = delegate { };

    public static AdManager Instance { get; } = new();

    public static IEnumerable<Zone> Zones => Enum.GetValues<Zone>().Where(it => it is not (Zone.None or Zone.Count));

    public void Init()
    {
        // Tests and tools call this more than once per process.
        if (isStarted)
            return;

        isStarted = true;
        InitConditionsManager.Instance.RegisterCallback(
            () => SetUp(new FakeAdsManager()),
            Condition.ConfigLoaded, Condition.PrivacyAccepted, Condition.AdvertiserTrackingEnabledFlagSentToFacebook);
    }

    public bool IsAdAvailable(Zone zone) => readyZones.Contains(zone);

    /// <returns>true if the network was asked. It may still fail to answer.</returns>
    public bool ShowAd(Zone zone)
    {
        if (isWatchingAd)
        {
            Log.Warning("AdManager.ShowAd, already watching ad");
            return false;
        }

        if (!IsAdAvailable(zone))
        {
            Log.Warning("AdManager.ShowAd, ad is not ready");
            return false;
        }

        lastStartedAdZone = zone;
        activeAdapter!.ShowAd(zone);
        return true;
    }

    internal void SetUp(IAdAdapter adapter)
    {
        Log.Info("AdManager.DoInit, single adapterType: " + adapter.Name);
        activeAdapter = adapter;
        adapter.AdStarted += OnAdStarted;
        adapter.RewardEarned += OnRewardEarned;
        adapter.AdFinished += OnAdFinished;
        adapter.AdAvailabilityChanged += OnAdAvailabilityChanged;
        adapter.Init();
        isConfigLoaded = true;

        foreach (var zone in Zones.Where(IsAdAvailable))
            AdAvailabilityChanged(true, zone);

        var pendingZone = adapter.GetPendingRewardZone();
        if (pendingZone == Zone.None)
            return;

        Log.Info("AdManager.DoInit, detected pending reward zone: " + pendingZone);
        PendingRewardEarned(pendingZone);
    }

    void OnAdAvailabilityChanged(IAdAdapter adapter, bool isAvailable, Zone zone)
    {
        bool hasChanged = isAvailable ? readyZones.Add(zone) : readyZones.Remove(zone);
        if (!hasChanged || !isConfigLoaded)
            return;

        Log.Info($"AdManager.AdAvailabilityChanged zone {zone}: {isAvailable}");
        AdAvailabilityChanged(isAvailable, zone);
    }

    void OnAdStarted()
    {
        Log.Info($"OnAdStarted {lastStartedAdZone}");
        muter.Begin();
        didReportReward = false;
        didEarnRewardWhileWatchingAd = false;
        isWatchingAd = true;
        AdStarted(lastStartedAdZone);
    }

    void OnRewardEarned()
    {
        Log.Info($"OnRewardEarned {lastStartedAdZone}");

        if (isWatchingAd)
            didEarnRewardWhileWatchingAd = true;
        else
            ReportReward();
    }

    void OnAdFinished(IAdAdapter adapter)
    {
        Log.Info($"OnAdFinished {lastStartedAdZone}");
        isWatchingAd = false;
        AdFinished(lastStartedAdZone);
        muter.End();

        if (didEarnRewardWhileWatchingAd)
            ReportReward();
    }

    void ReportReward()
    {
        didEarnRewardWhileWatchingAd = false;
        if (didReportReward)
            return;

        didReportReward = true;
        RewardEarned(lastStartedAdZone);
    }
}
