namespace Skelmoor;

/// <summary>
/// Reads stored dates from which or until which the game waits. The clock may have been a year ahead when a date was stored, or be behind
/// now. A beginning in the future counts as the moment at which the clock went back, so no wait takes longer than its period. The stored
/// date is corrected only if the clock was ahead, not if it is behind for a while.
/// </summary>
public static class StoredDate
{
    /// <summary>Returns the stored beginning of a wait. If it lies in the future, returns when the clock went back.</summary>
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

    /// <summary>Returns the stored end of a wait, but no later than a whole period from now.</summary>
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

    /// <summary>
    /// Returns the beginning of a wait, as <see cref="Begin"/> does, in seconds since 1970. The stored number isn't corrected.
    /// </summary>
    public static int BeginSeconds(int stored, int now)
    {
        var date = TimeUtils.ConvertToDateTime(stored);
        return TimeUtils.ConvertToUnixTimestamp(Begin(ref date, TimeUtils.ConvertToDateTime(now)));
    }
}
