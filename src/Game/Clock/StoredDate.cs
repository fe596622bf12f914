namespace Skelmoor;

/// <summary>
/// Reads stored dates at which a wait begins or ends. The clock may have been a year ahead when a date was stored, or may be behind now. A
/// beginning in the future is replaced by the time at which the clock went back, so no wait takes longer than its period. The stored date
/// is only corrected if the clock was ahead, not if it is temporarily behind.
/// </summary>
public static class StoredDate
{
    /// <summary>Returns the stored beginning of a wait. If it is in the future, returns when the clock went back.</summary>
    public static DateTime CorrectFutureStart(ref DateTime storedDate, DateTime now)
    {
        if (storedDate <= now)
            return storedDate;

        var timeManager = TimeManager.Default;
        // The clock is corrected by seconds all the time, which doesn't count as going back.
        bool isSmallCorrection = storedDate - now <= TimeManager.MinCorrection;
        var start = isSmallCorrection ? now : timeManager.GetLastRollback(now);
        if (timeManager.WasClockAhead)
            storedDate = start;

        return start;
    }

    /// <summary>Returns the stored end of a wait, but at most a whole period from now.</summary>
    /// <param name="period">the length of the wait</param>
    public static DateTime CorrectDistantEnd(ref DateTime storedDate, TimeSpan period, DateTime now)
    {
        if (storedDate - now <= period)
            return storedDate;

        // Correcting the beginning only changes start, and with it the stored date, if the clock was ahead.
        var start = storedDate - period;
        var end = CorrectFutureStart(ref start, now) + period;
        storedDate = start + period;
        return end;
    }

    /// <summary>Like <see cref="CorrectFutureStart"/>, but in seconds since 1970. The stored number isn't corrected.</summary>
    public static int CorrectFutureStartSeconds(int storedSeconds, int now)
    {
        var date = TimeUtils.ConvertToDateTime(storedSeconds);
        return TimeUtils.ConvertToUnixTimestamp(CorrectFutureStart(ref date, TimeUtils.ConvertToDateTime(now)));
    }
}
