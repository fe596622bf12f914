using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>
/// The date on the player's own calendar, for what comes once a day: the trusted date, shifted to his time zone. It never
/// goes back, not between two runs of the game either.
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

    internal const string LocalDateItem = "TimeManager.LocalDate";

    static readonly TimeManagerDebug shifted = new(() => ConfigAndDateLoader.Instance.NTPBasedDate);

    readonly Func<DateTime> getTrustedDate;
    readonly Func<bool> isDateKnown;
    bool isLoaded;
    DateTime localDate;

    internal TimeManager(Func<DateTime> getTrustedDate, Func<bool> isDateKnown)
    {
        this.getTrustedDate = getTrustedDate;
        this.isDateKnown = isDateKnown;
    }

    /// <summary>The one that is saved.</summary>
    public static TimeManager Ordinary { get; } = new(
        () => ConfigAndDateLoader.Instance.NTPBasedDate, () => ConfigAndDateLoader.Instance.IsDateLoadedOnce);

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

    public TimeSpan GetTimeRemainingUntil(DateTime futureLocalDate)
    {
        var remaining = futureLocalDate - UpdateLocalDate();
        return remaining > TimeSpan.Zero ? remaining : TimeSpan.Zero;
    }

    /// <summary>Two dates of one calendar day have the same.</summary>
    public static int DayIndexByDate(DateTime dateTime) => (int)(dateTime.Ticks / TimeSpan.TicksPerDay);

    public void OnSave(ISaver saverLocal, ISaver saverServer) => saverServer.SaveItem(LocalDateItem, localDate);

    public void CleanupBeforeOnLoad() { }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        // Tools load profiles without asking for the date.
        if (!loaderServer.LoadItem(LocalDateItem, out localDate, DateTime.MinValue) && isDateKnown())
            UpdateLocalDate();
        isLoaded = true;
    }

    DateTime UpdateLocalDate()
    {
        var date = getTrustedDate() + TimeUtils.TimezoneOffset;
        if (date > localDate)
            localDate = date;
        return date;
    }
}
