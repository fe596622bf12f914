namespace Skelmoor.Services;

/// <summary>One event, or one day of a daily event. Times are in seconds since 1970.</summary>
/// <param name="Inactive">when the event closes; the results are shown until the end</param>
/// <param name="Day">from 1; 0 if the event isn't daily</param>
/// <param name="MaxDay">the number of days; 0 if the event isn't daily</param>
public sealed record EventRecord(int ID, int Start, int Inactive, int End, int Day, int MaxDay, EventTypes EventType)
{
    public bool IsOpenAt(int now) => now >= Start && now < Inactive;
}

/// <summary>Repeats all kinds of events in turn.</summary>
/// <param name="firstDay">in days since 1970</param>
/// <param name="first">the event that begins on that day</param>
public sealed class EventCalendar(int firstDay, EventTypes first = EventTypes.CornFarm)
{
    public const int Hour = 3600, Day = 24 * Hour;

    /// <summary>An id is the start day followed by one digit for the kind, so ids rise even if the calendar starts over.</summary>
    const int IdsPerDay = 10;

    /// <summary>Returns the event at that time, or its current day if it is daily.</summary>
    public EventRecord GetEvent(int time)
    {
        var (kind, startDay) = GetRunningKind(time);
        if (!kind.IsDaily)
            return CreateRecord(kind, startDay);

        int today = time / Day;
        return CreateRecord(kind, today) with { Day = today - startDay + 1, MaxDay = kind.Days };
    }

    /// <summary>Returns the current kind of event and its first day, from which another calendar can continue.</summary>
    public (EventKind Kind, int FirstDay) GetRunningKind(int time)
    {
        List<EventKind> kinds = [.. EventKind.All];
        int today = time / Day;
        int daysElapsed = (today - firstDay) % kinds.Sum(it => it.Days);
        // If this version doesn't know the kind, the calendar starts with the first one.
        int index = Math.Max(0, kinds.FindIndex(it => it.Type == first));
        while (daysElapsed >= kinds[index].Days)
        {
            daysElapsed -= kinds[index].Days;
            index = (index + 1) % kinds.Count;
        }

        return (kinds[index], today - daysElapsed);
    }

    /// <summary>
    /// Returns the event with this id, without its day; null if this version doesn't know the kind. Doesn't depend on the order of the
    /// calendar, which may have changed.
    /// </summary>
    public static EventRecord? Find(int id) =>
        EventKind.Find((EventTypes)(id % IdsPerDay)) is { } kind ? CreateRecord(kind, id / IdsPerDay) : null;

    static EventRecord CreateRecord(EventKind kind, int startDay)
    {
        int days = kind.IsDaily ? 1 : kind.Days;
        int resultHours = kind.IsDaily ? 1 : 4;
        int end = (startDay + days) * Day;
        int inactive = end - resultHours * Hour;
        return new EventRecord(startDay * IdsPerDay + (int)kind.Type, startDay * Day, inactive, end, Day: 0, MaxDay: 0, kind.Type);
    }
}
