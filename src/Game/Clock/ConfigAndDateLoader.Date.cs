namespace Skelmoor;

/// <summary>
/// Keeps the trusted date, which all timers in the game use instead of this machine's clock. It advances every frame, even in the
/// background, and only goes back if it turns out to have been wrong.
/// </summary>
public sealed partial class ConfigAndDateLoader
{
    static readonly TimeSpan minForcedRequestInterval = TimeSpan.FromSeconds(10);

    /// <summary>The smallest error for which the date is set back. If it is less, the date stays slightly ahead.</summary>
    static readonly TimeSpan minCorrection = TimeSpan.FromMinutes(1);

    int mainThreadId = Environment.CurrentManagedThreadId;
    DateTime ntpBasedDate = DateTime.MinValue;
    double unscaledTimeWhenNtpBasedDateWasChanged;
    DateTime machineDateWhenNtpBasedDateWasChanged;

    /// <summary>The date in the last <see cref="NTPDateChanged"/>; DateTime.MaxValue before the first, whose DeltaTime is zero.</summary>
    DateTime prevRaisedDate = DateTime.MaxValue;

    /// <summary>The trusted date at the last request made because of <see cref="DateWhenForceRequestDate"/>.</summary>
    DateTime lastForceRequestDateDate = DateTime.MinValue;

    /// <summary>Raised every frame while the date runs, and when a new one arrives from the network.</summary>
    public event Action<DateTime> NTPDateChanged = delegate { };

    public bool IsDateLoadedOnce { get; private set; }

    /// <summary>Whether the current date is based on the time server's last answer, not on the fallback.</summary>
    public bool IsDateConfirmed { get; private set; }

    /// <summary>The time between the last two <see cref="NTPDateChanged"/>.</summary>
    public TimeSpan DeltaTime { get; private set; }

    /// <summary>
    /// When the trusted date reaches this one, a newer date is requested once. The arena sets this to shortly before a period ends.
    /// </summary>
    public DateTime DateWhenForceRequestDate { get; set; } = DateTime.MinValue;

    /// <summary>The trusted date in UTC.</summary>
    public DateTime NTPBasedDate => IsDateLoadedOnce
        ? ntpBasedDate
        : throw new InvalidOperationException("ConfigAndDateLoader.NTPBasedDate, date is not loaded");

    /// <summary>The trusted date, or this machine's date if none is loaded, as in the gallery and in tools.</summary>
    public static DateTime BestKnownDate => Instance.IsDateLoadedOnce ? Instance.ntpBasedDate : Clock.UtcNow;

    /// <summary>The trusted date, but it keeps advancing while <see cref="IsDatePaused"/>.</summary>
    public DateTime NTPBasedDateNotPausable
    {
        get
        {
            if (Environment.CurrentManagedThreadId != mainThreadId)
                throw new InvalidOperationException("ConfigAndDateLoader.NTPBasedDateNotPausable, not main thread");
            if (!IsDateLoadedOnce)
                throw new InvalidOperationException("ConfigAndDateLoader.NTPBasedDateNotPausable, date is not loaded");

            return ntpBasedDate + TimeSinceDateChange;
        }
    }

    /// <summary>Whether the trusted date is paused, as it is until the game has loaded.</summary>
    public bool IsDatePaused { get; private set; } = true;

    TimeSpan TimeSinceDateChange => TimeSpan.FromSeconds(Clock.Unscaled - unscaledTimeWhenNtpBasedDateWasChanged);

    /// <summary>Moves the date forward for the rest of this run. For tests, tools and developers.</summary>
    public void SkipAhead(TimeSpan span)
    {
        NTP.Instance.Offset += span;
        OnNetworkDate(NTPBasedDateNotPausable + span);
    }

    void StartDateUpdates()
    {
        // The time server may have answered after the fallback, while the rest was still loading.
        if (NTP.Instance.Date != ntpBasedDate)
            CorrectDate(NTP.Instance.Date);

        NTP.DateChanged += OnNetworkDate;
        Game.Instance.Updated += AdvanceDate;
        Game.Instance.ApplicationResumed += OnResumed;
    }

    static void OnResumed()
    {
        // The player may have travelled, and .NET reads the time zone only once.
        TimeZoneInfo.ClearCachedData();
        // The machine may have been asleep, and the game's clock with it.
        NTP.Instance.RequestDate();
    }

    /// <summary>Sets the date and restarts the time since its last change. An earlier date only restarts that time.</summary>
    void AdvanceTo(DateTime date)
    {
        unscaledTimeWhenNtpBasedDateWasChanged = Clock.Unscaled;
        machineDateWhenNtpBasedDateWasChanged = Clock.UtcNow;
        if (date <= ntpBasedDate)
            return;

        ntpBasedDate = date;
        IsDateLoadedOnce = true;
    }

    void AdvanceDate()
    {
        if (AllLoadStatus == LoadOperation.InProgress || IsDatePaused)
            return;

        var elapsed = TimeSinceDateChange;
        var advancedDate = ntpBasedDate + elapsed;
        if (IsForcedRequestDue(advancedDate, elapsed))
        {
            lastForceRequestDateDate = advancedDate;
            DateWhenForceRequestDate = DateTime.MinValue;
            NTP.Instance.RequestDate();
        }

        // The window may have kept the focus. Only on Windows does the game's clock run while the machine is asleep.
        bool wasMachineAsleep = Clock.UtcNow - machineDateWhenNtpBasedDateWasChanged > minCorrection;
        if (wasMachineAsleep)
        {
            OnResumed();
            // The player may have continued on another machine.
            SyncManager.Instance.Synchronize(force: false);
        }

        AdvanceTo(advancedDate);
        RaiseDateChanged();
    }

    bool IsForcedRequestDue(DateTime advancedDate, TimeSpan elapsed) =>
        ntpBasedDate < DateWhenForceRequestDate
        && advancedDate >= DateWhenForceRequestDate
        // When the game resumes after a longer pause, it requests a newer date anyway.
        && elapsed < TimeSpan.FromSeconds(1)
        // The date may have gone back since the last one, so only the distance counts.
        && (advancedDate - lastForceRequestDateDate).Duration() >= minForcedRequestInterval;

    void OnNetworkDate(DateTime date)
    {
        CorrectDate(date);
        if (!IsDatePaused)
            RaiseDateChanged();
    }

    /// <summary>
    /// Accepts a new date, even an earlier one, because this machine's clock may have been a year ahead when the game started. A date that
    /// the time server has confirmed is never set back by the fallback.
    /// </summary>
    void CorrectDate(DateTime date)
    {
        bool isFromServer = !NTP.Instance.IsFromFallback;
        bool canGoBack = isFromServer || !IsDateConfirmed;
        // A date that the fallback has moved ahead isn't confirmed any more: this machine's clock may only be ahead for a while.
        bool isAhead = date - ntpBasedDate > minCorrection;
        if (isFromServer || isAhead)
            IsDateConfirmed = isFromServer;

        if (canGoBack && ntpBasedDate - date > minCorrection)
        {
            Log.Info($"ConfigAndDateLoader, the date was wrong by {ntpBasedDate - date}");
            // Set this in one step, because services read the date on other threads.
            ntpBasedDate = date;
        }

        // If the date is only slightly earlier, the current one stays.
        AdvanceTo(date);
    }

    void RaiseDateChanged()
    {
        DeltaTime = ntpBasedDate > prevRaisedDate ? ntpBasedDate - prevRaisedDate : TimeSpan.Zero;
        Log.SafeInvoke(NTPDateChanged, ntpBasedDate);
        prevRaisedDate = ntpBasedDate;
    }
}
