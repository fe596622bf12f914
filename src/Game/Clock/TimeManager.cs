using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>
/// The date in the player's time zone, for everything that happens once a day. It doesn't go back when he travels west, not even between
/// two runs of the game, but it does when a clock that was ahead is corrected.
/// </summary>
public sealed class TimeManager : TimeManager.ITimeManager, ISaveable
{
    public interface ITimeManager
    {
        /// <summary>The latest local date so far.</summary>
        DateTime LocalDate { get; }

        /// <summary>Returns the time until a local date; zero if it has passed.</summary>
        TimeSpan GetTimeRemainingUntil(DateTime futureLocalDate);
    }

    internal const string LocalDateKey = "TimeManager.LocalDate", ZoneKey = "TimeManager.Zone", SetBackKey = "TimeManager.SetBack";
    const string WasAheadKey = "TimeManager.WasAhead", PreviousRunItem = "TimeManager.RunBefore";

    /// <summary>Smaller corrections of the date are ignored here, because it is corrected by seconds all the time.</summary>
    public static readonly TimeSpan MinCorrection = TimeSpan.FromMinutes(2);

    static readonly TimeSpan startPeriod = TimeSpan.FromMinutes(2);

    static readonly TimeManagerDebug debugInstance = new(() => ConfigAndDateLoader.Instance.NTPBasedDate);

    readonly Func<DateTime> getTrustedDate;
    readonly Func<bool> isDateKnown;
    readonly Func<TimeSpan> getZone;
    bool isLoaded;
    DateTime localDate, previousRunDate, loadedAt;

    /// <summary>When the trusted date last went back.</summary>
    DateTime lastSetBack;

    /// <summary>When the previous run ended.</summary>
    DateTime previousRunEnd;

    /// <summary>The time zone in which <see cref="localDate"/> was calculated.</summary>
    TimeSpan zone;

    internal TimeManager(Func<DateTime> getTrustedDate, Func<bool> isDateKnown, Func<TimeSpan> getZone)
    {
        this.getTrustedDate = getTrustedDate;
        this.isDateKnown = isDateKnown;
        this.getZone = getZone;
    }

    /// <summary>The real instance, which is saved.</summary>
    public static TimeManager Default { get; } = new(
        () => ConfigAndDateLoader.Instance.NTPBasedDate,
        () => ConfigAndDateLoader.Instance.IsDateLoadedOnce,
        () => TimeUtils.TimezoneOffset);

    public static ITimeManager Instance => !Game.IsProduction && Settings.Instance.LocalSave.DebugLocalTimeActive ? debugInstance : Default;

    /// <summary>
    /// Whether the clock was ahead before the date last went back. If that was to before the previous run, it may be behind instead.
    /// </summary>
    public bool WasAhead { get; private set; } = true;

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

    /// <summary>The current local date. After travelling west, it is earlier than <see cref="LocalDate"/>.</summary>
    public DateTime CalculatedLocalDate => UpdateLocalDate();

    /// <summary>
    /// When the player last played: the end of the previous run for the first two minutes, then the current date. Null at the first start.
    /// </summary>
    public DateTime? LastPlayed
    {
        get
        {
            var date = isDateKnown() && getTrustedDate() - loadedAt > startPeriod ? localDate : previousRunDate;
            return date == DateTime.MinValue ? null : date;
        }
    }

    public TimeSpan GetTimeRemainingUntil(DateTime futureLocalDate)
    {
        var remaining = futureLocalDate - UpdateLocalDate();
        return remaining > TimeSpan.Zero ? remaining : TimeSpan.Zero;
    }

    /// <summary>Returns when the clock last went back, or the current date if that isn't known.</summary>
    internal DateTime GetLastSetBack(DateTime now)
    {
        // Saves of older versions don't contain this.
        if (lastSetBack == DateTime.MinValue || lastSetBack > now)
            lastSetBack = now;
        return lastSetBack;
    }

    public static int DayIndexByDate(DateTime dateTime) => (int)(dateTime.Ticks / TimeSpan.TicksPerDay);

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverServer.SaveItem(LocalDateKey, localDate);
        saverServer.SaveItem(ZoneKey, zone);
        // These belong to this machine's clock.
        saverLocal.SaveItem(PreviousRunItem, previousRunEnd);
        saverLocal.SaveItem(SetBackKey, lastSetBack);
        saverLocal.SaveItem(WasAheadKey, WasAhead);
    }

    public void CleanupBeforeOnLoad() { }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        localDate = loaderServer.LoadItem(LocalDateKey, DateTime.MinValue);
        lastSetBack = loaderLocal.LoadItem(SetBackKey, DateTime.MinValue);
        WasAhead = loaderLocal.LoadItem(WasAheadKey, true);
        previousRunEnd = loaderLocal.LoadItem(PreviousRunItem, DateTime.MinValue);
        zone = loaderServer.LoadItem(ZoneKey, getZone());
        // Tools load profiles without requesting the date.
        if (isDateKnown())
        {
            loadedAt = getTrustedDate();
            previousRunDate = new DateTime(Math.Min(localDate.Ticks, (loadedAt + getZone()).Ticks));
            if (!IsBehind(loadedAt))
                previousRunEnd = new DateTime(Math.Max(0, localDate.Ticks - zone.Ticks));
            UpdateLocalDate();
        }
        isLoaded = true;
    }

    /// <summary>Whether a later date than this has already been reached.</summary>
    bool IsBehind(DateTime now) => localDate.Ticks - zone.Ticks > (now + MinCorrection).Ticks;

    DateTime UpdateLocalDate()
    {
        var now = getTrustedDate();
        var date = now + getZone();
        bool isBehind = IsBehind(now);
        if (isBehind)
        {
            lastSetBack = now;
            WasAhead = now + MinCorrection >= previousRunEnd;
        }
        if (date > localDate || isBehind)
        {
            localDate = date;
            zone = date - now;
        }
        return date;
    }
}
