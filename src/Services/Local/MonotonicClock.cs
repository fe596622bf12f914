namespace Skelmoor.Services;

/// <summary>
/// A service's own clock, which never goes back. When the machine's clock is set back, the service's is ahead of it from then on. For how
/// long depends on which of the machine's two times was wrong:
/// <code>
/// the machine's clock says    correct is    the service's clock
/// 2031, and then 2030         2030          stays a year ahead
/// 2030, and then 1970         2030          is 60 years ahead until the machine's clock is correct again
/// </code>
/// </summary>
/// <param name="Time">the time of the last request by this clock, in seconds since 1970; 0 before the first</param>
/// <param name="Lead">seconds by which this clock is ahead of the machine's</param>
/// <param name="MachineTime">the time of the last request by the machine's clock; 0 if unknown</param>
/// <param name="PauseStart">when the last long pause between two requests began, by the machine's clock</param>
/// <param name="KeepsLead">whether the machine's clock was ahead before and is correct now</param>
readonly record struct MonotonicClock(int Time, int Lead, int MachineTime, int PauseStart, bool KeepsLead)
{
    /// <summary>
    /// Seconds by which the machine's clock may go back without counting as wrong. The service's clock stops until it has caught up.
    /// </summary>
    const int Tolerance = 60;

    const int MinPauseSeconds = 30 * 60;

    /// <summary>Returns this clock at the time of a new request.</summary>
    public MonotonicClock Advance(int newMachineTime)
    {
        int lastMachineTime = GetLastMachineTime(newMachineTime);
        bool hasGoneBack = newMachineTime < lastMachineTime - Tolerance;
        var next = hasGoneBack ? SetBack(newMachineTime) : Continue(lastMachineTime, newMachineTime);

        int risingTime = Math.Max(Time, newMachineTime + next.Lead);
        return next with { MachineTime = newMachineTime, Time = Math.Min(risingTime, ServiceClock.LastSecond) };
    }

    int GetLastMachineTime(int newMachineTime)
    {
        if (MachineTime != 0)
            return MachineTime;

        // Files of an older version only contain the service's time, and a new service has neither.
        return Time != 0 ? Time : newMachineTime;
    }

    MonotonicClock SetBack(int newMachineTime)
    {
        // The last long pause certainly began in the past. If the machine's clock shows an earlier time, it is behind now. Otherwise it was
        // ahead before, and its jump ahead looked like a pause.
        bool isMachineBehind = newMachineTime < PauseStart - Tolerance;
        return this with { Lead = Time - newMachineTime, KeepsLead = !isMachineBehind };
    }

    MonotonicClock Continue(int lastMachineTime, int newMachineTime)
    {
        bool isMachineStillBehind = newMachineTime < Time - Tolerance;
        // The time before the first request counts as a pause, so that an earlier time is recognised as wrong.
        bool isFirstRequest = Time == 0;
        bool hasPaused = isFirstRequest || newMachineTime > lastMachineTime + MinPauseSeconds;
        return this with
        {
            Lead = KeepsLead || isMachineStillBehind ? Lead : 0,
            PauseStart = hasPaused ? lastMachineTime : PauseStart,
        };
    }
}
