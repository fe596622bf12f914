using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>
/// The date in the player's time zone, for everything that happens once a day. It doesn't go back when he travels west, not even between
/// two runs of the game. It only goes back if the trusted date does, because a clock that was ahead has been corrected.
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

    internal const string LocalDateKey = "TimeManager.LocalDate", ZoneKey = "TimeManager.Zone", RollbackKey = "TimeManager.SetBack";
    const string WasAheadKey = "TimeManager.WasAhead", PreviousRunKey = "TimeManager.RunBefore";

    /// <summary>Smaller corrections of the date are ignored here, because it is corrected by seconds all the time.</summary>
    public static readonly TimeSpan MinCorrection = TimeSpan.FromMinutes(2);

    /// <summary>How long after loading <see cref="LastPlayed"/> still returns the end of the previous run.</summary>
    static readonly TimeSpan startPeriod = TimeSpan.FromMinutes(2);

    static readonly TimeManagerDebug debugInstance = new(() => ConfigAndDateLoader.Instance.NTPBasedDate);

    readonly Func<DateTime> getTrustedDate;
    readonly Func<bool> isDateKnown;
    readonly Func<TimeSpan> getZone;
    bool isLoaded;

    /// <summary>When this run loaded the profile, in UTC.</summary>
    DateTime loadedAt;

    /// <summary>The latest local date so far; <see cref="DateTime.MinValue"/> before the first start.</summary>
    DateTime localDate;

    /// <summary>How far <see cref="localDate"/> is ahead of UTC. The player may have changed his time zone since.</summary>
    TimeSpan zone;

    /// <summary>The local date at which the previous run ended.</summary>
    DateTime previousRunLocalEnd;

    /// <summary>When the previous run ended, in UTC; or the run before it, if the date has gone back since.</summary>
    DateTime previousRunEnd;

    /// <summary>When the trusted date last went back, in UTC.</summary>
    DateTime lastRollback;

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

    /// <summary>The date for the game: <see cref="Default"/>, unless a developer has shifted it.</summary>
    public static ITimeManager Instance => !Game.IsProduction && Settings.Instance.LocalSave.DebugLocalTimeActive ? debugInstance : Default;

    /// <summary>Whether the date last went back because the clock had been ahead. If not, the clock may be behind now.</summary>
    public bool WasClockAhead { get; private set; } = true;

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
            bool isStartPeriodOver = isDateKnown() && getTrustedDate() - loadedAt > startPeriod;
            var date = isStartPeriodOver ? localDate : previousRunLocalEnd;
            return date == DateTime.MinValue ? null : date;
        }
    }

    public TimeSpan GetTimeRemainingUntil(DateTime futureLocalDate)
    {
        var remaining = futureLocalDate - UpdateLocalDate();
        return remaining > TimeSpan.Zero ? remaining : TimeSpan.Zero;
    }

    /// <summary>Returns when the trusted date last went back, or the current date if that isn't known.</summary>
    internal DateTime GetLastRollback(DateTime now)
    {
        // The date may have gone back in this frame.
        if (isDateKnown())
            UpdateLocalDate();

        // Saves of older versions don't contain this.
        if (lastRollback == DateTime.MinValue || lastRollback > now)
            lastRollback = now;

        return lastRollback;
    }

    /// <summary>Returns the number of days since the start of year 1.</summary>
    public static int DayIndexByDate(DateTime dateTime) => (int)(dateTime.Ticks / TimeSpan.TicksPerDay);

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        // New players have nothing that asks for the date, and it would still be that of the start.
        if (isDateKnown())
            UpdateLocalDate();

        saverServer.SaveItem(LocalDateKey, localDate);
        saverServer.SaveItem(ZoneKey, zone);
        // These belong to this machine's clock.
        saverLocal.SaveItem(PreviousRunKey, previousRunEnd);
        saverLocal.SaveItem(RollbackKey, lastRollback);
        saverLocal.SaveItem(WasAheadKey, WasClockAhead);
    }

    public void CleanupBeforeOnLoad() { }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        localDate = loaderServer.LoadItem(LocalDateKey, DateTime.MinValue);
        lastRollback = loaderLocal.LoadItem(RollbackKey, DateTime.MinValue);
        WasClockAhead = loaderLocal.LoadItem(WasAheadKey, true);
        previousRunEnd = loaderLocal.LoadItem(PreviousRunKey, DateTime.MinValue);
        zone = loaderServer.LoadItem(ZoneKey, getZone());

        // Tools load profiles without requesting the date.
        if (isDateKnown())
        {
            loadedAt = getTrustedDate();
            var currentLocalDate = loadedAt + getZone();
            // The previous run can't have ended in the future.
            previousRunLocalEnd = new DateTime(Math.Min(localDate.Ticks, currentLocalDate.Ticks));

            // If the date has gone back since, the previous run's end may be wrong, so keep the end of the run before it.
            if (!HasGoneBack(loadedAt))
                previousRunEnd = LatestDate;

            UpdateLocalDate();
        }

        isLoaded = true;
    }

    /// <summary><see cref="localDate"/> in UTC.</summary>
    DateTime LatestDate
    {
        get
        {
            // At the first start, the result may be before year 1, where a subtraction of dates would throw.
            long ticks = localDate.Ticks - zone.Ticks;
            return new DateTime(Math.Clamp(ticks, 0, DateTime.MaxValue.Ticks));
        }
    }

    /// <summary>Whether the trusted date has gone back, because it had already been later than it is now.</summary>
    bool HasGoneBack(DateTime now) => LatestDate > now + MinCorrection;

    /// <summary>
    /// Advances <see cref="localDate"/> to the current local date, or sets it back if the trusted date has gone back.
    /// </summary>
    /// <returns>the current local date, which is earlier than localDate after travelling west</returns>
    DateTime UpdateLocalDate()
    {
        var now = getTrustedDate();
        var currentZone = getZone();
        var currentLocalDate = now + currentZone;
        bool hasGoneBack = HasGoneBack(now);
        if (hasGoneBack)
        {
            lastRollback = now;
            // A date before the end of the previous run is impossible, so the clock may be behind now.
            WasClockAhead = now + MinCorrection >= previousRunEnd;
        }

        if (currentLocalDate > localDate || hasGoneBack)
        {
            localDate = currentLocalDate;
            zone = currentZone;
        }

        return currentLocalDate;
    }
}
