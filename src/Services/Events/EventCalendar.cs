namespace Skelmoor.Services;

/// <summary>One event, or one day of an event that has a list for each. Times are seconds since 1970.</summary>
/// <param name="Inactive">when play closes; the results show until the end</param>
/// <param name="Day">from 1; 0, like the number of days, unless it goes by days</param>
public sealed record EventRecord(int ID, int Start, int Inactive, int End, int Day, int MaxDay, EventTypes EventType)
{
    public bool IsOpenAt(int now) => now >= Start && now < Inactive;
}

/// <summary>All kinds of events, one after the other, round and round.</summary>
/// <param name="firstDay">counted from 1970</param>
/// <param name="first">begins on that day</param>
public sealed class EventCalendar(int firstDay, EventTypes first = EventTypes.CornFarm)
{
    public const int Hour = 3600, Day = 24 * Hour;

    /// <summary>
    /// An id is the day on which the record starts, and then one digit for its kind. So ids rise even if the calendar begins anew.
    /// </summary>
    const int IdsPerDay = 10;

    /// <summary>Returns the event that is on at that time, or its present day if it goes by days.</summary>
    public EventRecord At(int time)
    {
        var (kind, began) = RunningAt(time);
        if (!kind.IsDaily)
            return Make(kind, began);
        int today = time / Day;
        return Make(kind, today) with { Day = today - began + 1, MaxDay = kind.Days };
    }

    /// <summary>Returns what is on, and the day on which it began: from there another calendar can go on.</summary>
    public (EventKind Kind, int FirstDay) RunningAt(int time)
    {
        var kinds = EventKind.All;
        int today = time / Day;
        int daysIn = (today - firstDay) % kinds.Sum(static it => it.Days);
        // a kind that this version doesn't know gives way to the first
        int place = kinds.Index().FirstOrDefault(it => it.Item.Type == first).Index;
        while (daysIn >= kinds[place].Days)
        {
            daysIn -= kinds[place].Days;
            place = (place + 1) % kinds.Count;
        }
        return (kinds[place], today - daysIn);
    }

    /// <summary>
    /// Returns the event of this id, without the number of its day; null if this version doesn't know the kind. Works without a calendar,
    /// which may have had another order then.
    /// </summary>
    public static EventRecord? Find(int id) =>
        EventKind.Of((EventTypes)(id % IdsPerDay)) is { } kind ? Make(kind, id / IdsPerDay) : null;

    static EventRecord Make(EventKind kind, int startDay)
    {
        int end = (startDay + (kind.IsDaily ? 1 : kind.Days)) * Day;
        int inactive = end - (kind.IsDaily ? 1 : 4) * Hour;
        return new EventRecord(startDay * IdsPerDay + (int)kind.Type, startDay * Day, inactive, end, Day: 0, MaxDay: 0, kind.Type);
    }
}
