using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Counts down to the end of the player's room, then shows a mark until the player has looked.</summary>
public sealed class PVPScheduler : ISaveable
{
    const string EndKey = "PVPScheduler.LeagueEndsAt", NotificationKey = "PVPScheduler.NeedShowNotification";

    /// <summary>How long before the end the date is requested again.</summary>
    static readonly TimeSpan leadTime = TimeSpan.FromSeconds(10);

    /// <summary>How long a room of the simulated arena lasts. Those of a real one may last longer.</summary>
    static readonly TimeSpan simulatedPeriod = TimeSpan.FromSeconds(LeagueRoom.Period);

    bool needShowNotification;

    public static PVPScheduler Instance { get; } = new();

    public event Action<TimeSpan> TimerChanged = delegate { };
    public event Action LeagueEnded = delegate { };
    public event Action NeedShowNotificationChanged = delegate { };

    /// <summary>The end of the room; DateTime.MinValue if there is no countdown.</summary>
    public DateTime LeagueEndsAt
    {
        get;
        set
        {
            field = value;
            // Without a countdown there is no date to request.
            if (value > DateTime.MinValue + leadTime)
                ConfigAndDateLoader.Instance.DateWhenForceRequestDate = value - leadTime;
        }
    }

    /// <summary>Whether the arena's button has a mark, because a room has ended and the player hasn't looked yet.</summary>
    public bool NeedShowNotification
    {
        get => needShowNotification;
        set
        {
            if (needShowNotification == value)
                return;

            needShowNotification = value;
            Log.SafeInvoke(NeedShowNotificationChanged);
        }
    }

    public void Init() => ConfigAndDateLoader.Instance.NTPDateChanged += OnNTPDateChanged;

    internal void OnNTPDateChanged(DateTime now)
    {
        if (LeagueEndsAt == DateTime.MinValue)
            return;

        var roomDuration = PVPManager.Instance.RoomDuration;
        var maxPeriod = roomDuration > simulatedPeriod ? roomDuration : simulatedPeriod;

        // The stored end is corrected if the clock was ahead when it was saved.
        var storedEnd = LeagueEndsAt;
        var remaining = StoredDate.CorrectDistantEnd(ref storedEnd, maxPeriod, now) - now;
        if (storedEnd != LeagueEndsAt)
            LeagueEndsAt = storedEnd;

        Log.SafeInvoke(TimerChanged, remaining);
        if (remaining > TimeSpan.Zero)
            return;

        LeagueEndsAt = DateTime.MinValue;
        NeedShowNotification = true;
        Log.SafeInvoke(LeagueEnded);
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverServer.SaveItem(EndKey, LeagueEndsAt);
        saverServer.SaveItem(NotificationKey, needShowNotification);
    }

    public void CleanupBeforeOnLoad()
    {
        LeagueEndsAt = DateTime.MinValue;
        needShowNotification = false;
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        LeagueEndsAt = loaderServer.LoadItem(EndKey, DateTime.MinValue);
        needShowNotification = loaderServer.LoadItem(NotificationKey, false);
    }
}
