using System.Globalization;
using System.Text;

namespace Skelmoor;

/// <summary>Converts dates and durations to numbers and countdown texts, and parses those in the configuration.</summary>
public static class TimeUtils
{
    static readonly StringBuilder builder = new();
    static Language? lastLanguage;
    static string shortDay = "";
    static string shortHour = "";
    static string shortMinute = "";
    static string shortSecond = "";

    /// <summary>How far this machine's local time is ahead of UTC.</summary>
    public static TimeSpan TimezoneOffset => TimeZoneInfo.Local.GetUtcOffset(Clock.UtcNow);

    public static DateTime ConvertToDateTime(int unixTimestamp) => DateTime.UnixEpoch.AddSeconds(unixTimestamp);

    /// <summary>Returns the seconds from 1970 to the date, ignoring its time zone.</summary>
    public static int ConvertToUnixTimestamp(DateTime date) => (int)((date.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerSecond);

    /// <summary>Parses a duration: "4:00:00" is four hours, "1.00:00:00" a day. Hours go up to 23.</summary>
    public static TimeSpan ParseInvariant(string s) => TimeSpan.ParseExact(s.Trim(), "c", CultureInfo.InvariantCulture);

    /// <summary>
    /// Formats a duration in its largest unit, such as "1d", or also in the next one: "1d 2h". A second unit of zero is left out, except
    /// for seconds: "5m 0s".
    /// </summary>
    /// <param name="componentsCount">the number of units, at most two</param>
    public static string GetDurationText(TimeSpan duration, int componentsCount = 2)
    {
        if (componentsCount > 2)
            throw new InvalidOperationException("componentsCount > 2 is not implemented");
        if (componentsCount < 1)
            return "";

        UpdateTranslations();
        builder.Clear();

        int unitsLeft = componentsCount;
        var remaining = duration;
        // Smaller units are only written while the text isn't complete.
        if (AppendUnit(ref remaining, TimeSpan.TicksPerDay, shortDay, ref unitsLeft)
            && AppendUnit(ref remaining, TimeSpan.TicksPerHour, shortHour, ref unitsLeft)
            && AppendUnit(ref remaining, TimeSpan.TicksPerMinute, shortMinute, ref unitsLeft))
            Write(remaining.Ticks / TimeSpan.TicksPerSecond, shortSecond);

        return builder.ToString();
    }

    /// <summary>Formats a duration that isn't a countdown: "5m", not "5m 0s".</summary>
    public static string GetShortDurationText(TimeSpan span)
    {
        bool isWholeMinutes = span is { Seconds: 0, TotalHours: < 1 };
        return GetDurationText(span, componentsCount: isWholeMinutes ? 1 : 2);
    }

    /// <summary>Writes one unit of the duration unless it is zero. Returns false when the text is complete.</summary>
    static bool AppendUnit(ref TimeSpan remaining, long unit, string name, ref int unitsLeft)
    {
        long count = remaining.Ticks / unit;
        if (count > 0)
        {
            Write(count, name);
            remaining -= TimeSpan.FromTicks(count * unit);
        }

        // Units before the first one written don't count.
        if (builder.Length == 0)
            return true;

        unitsLeft--;
        return unitsLeft > 0;
    }

    static void Write(long count, string unit)
    {
        if (builder.Length > 0)
            builder.Append(' ');

        builder.Append(CultureInfo.InvariantCulture, $"{count}{unit}");
    }

    /// <summary>Formats the time left on a running timer: "01:05", or "75:03" if it is more than an hour.</summary>
    public static string GetFormatTimerTextMS(TimeSpan remainingTime) =>
        string.Create(CultureInfo.InvariantCulture, $"{(int)remainingTime.TotalMinutes:00}:{remainingTime.Seconds:00}");

    /// <summary>Formats a duration in seconds only, such as "90s".</summary>
    public static string GetDurationTextTotalSeconds(TimeSpan duration)
    {
        UpdateTranslations();
        return string.Create(CultureInfo.InvariantCulture, $"{Math.Round(duration.TotalSeconds)}{shortSecond}");
    }

    // Caches the names of the units, because countdowns are updated all the time.
    static void UpdateTranslations()
    {
        var texts = LocalizationManager.Instance;
        if (lastLanguage == texts.CurrentLanguage)
            return;

        lastLanguage = texts.CurrentLanguage;
        shortDay = texts.Get("date.day");
        shortHour = texts.Get("date.hour");
        shortMinute = texts.Get("date.minute");
        shortSecond = texts.Get("date.second");
    }
}
