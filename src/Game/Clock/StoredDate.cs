namespace Skelmoor;

/// <summary>
/// Dates that were stored to be waited for. The clock may have been a year ahead when one was written, or be behind now. Code that waits
/// asks here what the date means today: what can't have happened yet counts from when the clock went back, so that no wait is longer than
/// one of its own periods. A date is mended for good if the clock was ahead; if it is only behind for a while, the date will hold again.
/// </summary>
public static class StoredDate
{
    /// <summary>When a wait began, or something was last had.</summary>
    public static DateTime Begin(ref DateTime stored, DateTime now)
    {
        if (stored <= now)
            return stored;
        var calendar = TimeManager.Ordinary;
        var begin = stored - now <= TimeManager.SmallCorrection ? now : calendar.GetLastSetBack(now);
        if (calendar.WasAhead)
            stored = begin;
        return begin;
    }

    /// <param name="period">from the beginning of such a wait to its end</param>
    public static DateTime End(ref DateTime stored, TimeSpan period, DateTime now)
    {
        if (stored - now <= period)
            return stored;
        var begin = stored - period;
        var end = Begin(ref begin, now) + period;
        stored = begin + period;
        return end;
    }

    /// <summary>What a stored beginning of a short wait means today, in seconds since 1970.</summary>
    public static int BeginSeconds(int stored, int now)
    {
        var date = TimeUtils.ConvertToDateTime(stored);
        return TimeUtils.ConvertToUnixTimestamp(Begin(ref date, TimeUtils.ConvertToDateTime(now)));
    }
}
