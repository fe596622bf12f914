namespace Skelmoor;

/// <summary>The local date as shifted by a developer. It never goes back within a run, and isn't saved in the profile.</summary>
public sealed class TimeManagerDebug(Func<DateTime> getTrustedDate) : TimeManager.ITimeManager
{
    public DateTime CalculatedLocalDate =>
        getTrustedDate() + Settings.Instance.LocalSave.DebugLocalTimeOffset + Settings.Instance.LocalSave.DebugTimeZoneOffset;

    public DateTime LocalDate
    {
        get
        {
            if (CalculatedLocalDate > field)
                field = CalculatedLocalDate;

            return field;
        }
    }

    public TimeSpan GetTimeRemainingUntil(DateTime futureLocalDate)
    {
        var remaining = futureLocalDate - CalculatedLocalDate;
        return remaining > TimeSpan.Zero ? remaining : TimeSpan.Zero;
    }
}
