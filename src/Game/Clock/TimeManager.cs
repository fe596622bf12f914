using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>
/// The date on the player's own calendar, for what comes once a day: the trusted date, shifted to his time zone. A journey to the west
/// doesn't turn it back, not between two runs of the game either. A clock that was ahead and is right again does.
/// </summary>
public sealed class TimeManager : TimeManager.ITimeManager, ISaveable
{
    public interface ITimeManager
    {
        /// <summary>The latest local date that there has been.</summary>
        DateTime LocalDate { get; }

        /// <summary>Never negative.</summary>
        TimeSpan GetTimeRemainingUntil(DateTime futureLocalDate);
    }

    internal const string LocalDateItem = "TimeManager.LocalDate", ZoneItem = "TimeManager.Zone";

    /// <summary>The date is corrected by seconds all the time.</summary>
    static readonly TimeSpan smallCorrection = TimeSpan.FromMinutes(2);

    /// <summary>So long after a start the player counts as just having come back.</summary>
    static readonly TimeSpan arrival = TimeSpan.FromMinutes(2);

    static readonly TimeManagerDebug shifted = new(() => ConfigAndDateLoader.Instance.NTPBasedDate);

    readonly Func<DateTime> getTrustedDate;
    readonly Func<bool> isDateKnown;
    readonly Func<TimeSpan> getZone;
    bool isLoaded;
    DateTime localDate, dateBefore, loadedAt;

    /// <summary>By which <see cref="localDate"/> is ahead of the trusted date that it was.</summary>
    TimeSpan zone;

    internal TimeManager(Func<DateTime> getTrustedDate, Func<bool> isDateKnown, Func<TimeSpan> getZone)
    {
        this.getTrustedDate = getTrustedDate;
        this.isDateKnown = isDateKnown;
        this.getZone = getZone;
    }

    /// <summary>The one that is saved.</summary>
    public static TimeManager Ordinary { get; } = new(
        () => ConfigAndDateLoader.Instance.NTPBasedDate, () => ConfigAndDateLoader.Instance.IsDateLoadedOnce, () => TimeUtils.TimezoneOffset);

    public static ITimeManager Instance => !Game.IsProduction && Settings.Instance.LocalSave.DebugLocalTimeActive ? shifted : Ordinary;

    public DateTime LocalDate
    {
        get
        {
            if (!isLoaded)
                throw new InvalidOperationException("TimeManager is not loaded");
            UpdateLocalDate();
            return localDate;
        }
    }

    /// <summary>As it is now: earlier than <see cref="LocalDate"/> after a journey to the west.</summary>
    public DateTime CalculatedLocalDate => UpdateLocalDate();

    /// <summary>For him who has just started the game, when he was here before; none if he never was.</summary>
    public DateTime? LastPlayed
    {
        get
        {
            var date = isDateKnown() && getTrustedDate() - loadedAt > arrival ? localDate : dateBefore;
            return date == DateTime.MinValue ? null : date;
        }
    }

    public TimeSpan GetTimeRemainingUntil(DateTime futureLocalDate)
    {
        var remaining = futureLocalDate - UpdateLocalDate();
        return remaining > TimeSpan.Zero ? remaining : TimeSpan.Zero;
    }

    /// <summary>Two dates of one calendar day have the same.</summary>
    public static int DayIndexByDate(DateTime dateTime) => (int)(dateTime.Ticks / TimeSpan.TicksPerDay);

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverServer.SaveItem(LocalDateItem, localDate);
        saverServer.SaveItem(ZoneItem, zone);
    }

    public void CleanupBeforeOnLoad() { }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        bool hasDate = loaderServer.LoadItem(LocalDateItem, out localDate, DateTime.MinValue);
        zone = loaderServer.LoadItem(ZoneItem, getZone());
        // Tools load profiles without asking for the date.
        if (isDateKnown())
        {
            loadedAt = getTrustedDate();
            dateBefore = StoredDate.Bound(localDate, loadedAt + getZone());
            if (!hasDate)
                UpdateLocalDate();
        }
        isLoaded = true;
    }

    DateTime UpdateLocalDate()
    {
        var now = getTrustedDate();
        var date = now + getZone();
        bool wasAhead = localDate.Ticks - zone.Ticks > (now + smallCorrection).Ticks;
        if (date > localDate || wasAhead)
            (localDate, zone) = (date, date - now);
        return date;
    }
}
