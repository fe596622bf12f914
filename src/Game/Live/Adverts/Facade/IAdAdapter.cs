namespace Skelmoor;

/// <summary>A network of rewarded videos, as the <see cref="AdManager"/> sees it.</summary>
public interface IAdAdapter
{
    event Action<IAdAdapter, bool, AdManager.Zone> AdAvailabilityChanged;

    event Action AdStarted;

    /// <summary>Raised during or after the video, possibly more than once.</summary>
    event Action RewardEarned;

    event Action<IAdAdapter> AdFinished;

    string Name { get; }

    void Init();

    void ShowAd(AdManager.Zone zone);

    /// <summary>Returns the zone of a reward that was earned in an earlier run of the game but not given yet, or None.</summary>
    AdManager.Zone GetPendingRewardZone();
}
