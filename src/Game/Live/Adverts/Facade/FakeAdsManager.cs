/*
 * Plays a fixed timeline in timed routines and raises the adapter events that AdManager subscribes
 * to in SetUp. Init makes the zones ready after three seconds. Each accepted ShowAd then runs one
 * showing, in which the zones become unavailable and later ready again.
 */
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Imitates an unreliable network, to try out the <see cref="AdManager"/>. It is slow, ignores the first request, and gives no reward for
/// the first video.
/// </summary>
public sealed class FakeAdsManager : IAdAdapter
{
    bool isAllZonesReady;
    bool isShowing;
    int timesToFailToShowAd = 1;
    int timesToFailToReward = 1;

    public event Action<IAdAdapter, bool, AdManager.Zone> AdAvailabilityChanged = delegate { };
    public event Action AdStarted = delegate { };
    public event Action RewardEarned = delegate { };
    public event Action<IAdAdapter> AdFinished = delegate { };

    public string Name => "Fake";

    public void Init() => Timing.RunRoutine(CoLoad(), Segment.Realtime, Game.Instance?.Object);

    public void ShowAd(AdManager.Zone zone)
    {
        // AdManager blocks a second request only after AdStarted, so one made in the half second
        // before that is stopped here.
        if (isShowing)
            return;

        // No event follows this refusal, although AdManager.ShowAd still returns true to its
        // caller.
        if (timesToFailToShowAd > 0)
        {
            timesToFailToShowAd--;
            Log.Warning("FakeAdsManager.CoShowAd, failing to show ad");
            return;
        }

        // Stays set for the whole routine, 0.5 + 1 + 2 + 2 + 5 = 10.5 seconds.
        isShowing = true;
        Timing.RunRoutine(CoShowAd(), Segment.Realtime, Game.Instance?.Object);
    }

    public AdManager.Zone GetPendingRewardZone() => AdManager.Zone.None;

    IEnumerator<float> CoLoad()
    {
        yield return Timing.WaitForSeconds(3);
        MakeAdAvailable(true);
    }

    IEnumerator<float> CoShowAd()
    {
        Log.Info("FakeAdsManager.CoShowAd");
        yield return Timing.WaitForSeconds(0.5f);

        AdStarted();
        yield return Timing.WaitForSeconds(1);

        MakeAdAvailable(false);
        yield return Timing.WaitForSeconds(2);

        Log.Info("FakeAdsManager.CoShowAd, AdFinished");
        AdFinished(this);
        yield return Timing.WaitForSeconds(2);

        // Comes two seconds after AdFinished, so AdManager is no longer watching and reports the
        // reward at once.
        Reward();
        yield return Timing.WaitForSeconds(5);

        MakeAdAvailable(true);
        isShowing = false;
    }

    void Reward()
    {
        if (timesToFailToReward < 1)
        {
            RewardEarned();
            return;
        }

        timesToFailToReward--;
        Log.Warning("FakeAdsManager.CoShowAd, not giving reward");
    }

    void MakeAdAvailable(bool isReady)
    {
        // The zones change together, so one flag is enough to drop a repeated state.
        if (isAllZonesReady == isReady)
            return;

        Log.Info($"FakeAdsManager.MakeAdAvailable {isReady}");
        isAllZonesReady = isReady;

        foreach (var zone in AdManager.Zones)
            AdAvailabilityChanged(this, isReady, zone);
    }
}
