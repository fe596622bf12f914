namespace Skelmoor;

/// <summary>The local date as shifted by a developer. It never goes back within a run, and isn't saved in the profile.</summary>
public sealed class TimeManagerDebug(Func<DateTime> getTrustedDate) : TimeManager.ITimeManager
{
    public DateTime CalculatedLocalDate =>
        getTrustedDate() + Settings.Instance.LocalSave.DebugLocalTimeOffset + Settings.Instance.LocalSave.DebugTimeZoneOffset;

    public DateTime LocalDate => field = new DateTime(Math.Max(field.Ticks, CalculatedLocalDate.Ticks));

    public TimeSpan GetTimeRemainingUntil(DateTime futureLocalDate) => new(Math.Max(0, (futureLocalDate - CalculatedLocalDate).Ticks));
}
