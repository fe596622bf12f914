namespace Skelmoor;

/// <summary>
/// Corrects stored dates from which or until which the game waits. The clock may have been a year ahead when one was stored, or be behind
/// now. Code that waits asks here what the date means today. What can't have happened yet counts from when the clock went back, so that no
/// wait is longer than one of its own periods. If the clock was ahead, the stored date is corrected, too; if the clock is only behind for a
/// while, it is kept.
/// </summary>
public static class StoredDate
{
    /// <summary>Returns what a stored date in the past means today, such as the beginning of a wait.</summary>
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

    /// <summary>Returns what the stored end of a wait means today.</summary>
    /// <param name="period">how long such a wait takes</param>
    public static DateTime End(ref DateTime stored, TimeSpan period, DateTime now)
    {
        if (stored - now <= period)
            return stored;
        var begin = stored - period;
        var end = Begin(ref begin, now) + period;
        stored = begin + period;
        return end;
    }

    /// <summary>Returns what a stored beginning means today, both in seconds since 1970. The stored number isn't corrected.</summary>
    public static int BeginSeconds(int stored, int now)
    {
        var date = TimeUtils.ConvertToDateTime(stored);
        return TimeUtils.ConvertToUnixTimestamp(Begin(ref date, TimeUtils.ConvertToDateTime(now)));
    }
}
