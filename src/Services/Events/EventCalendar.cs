namespace Skelmoor.Services;

/// <summary>Numbered as the game numbers them.</summary>
public enum EventKind { CornFarm = 1, WallMart, Halloween, Xmas, Rage }

/// <summary>One event, or one day of an event that has a list for each. Times are seconds since 1970.</summary>
/// <param name="Inactive">play closes; the results show until the end</param>
/// <param name="Day">from 1; 0, like the number of days, unless it goes by days</param>
public sealed record EventRecord(int ID, int Start, int Inactive, int End, int Day, int MaxDay, EventKind EventType)
{
    public bool IsOpenAt(int now) => now >= Start && now < Inactive;
}

/// <summary>The five events, one after the other, round and round.</summary>
/// <param name="firstDay">counted from 1970</param>
public sealed class EventCalendar(int firstDay)
{
    public const int Hour = 3600, Day = 24 * Hour;

    /// <summary>
    /// An id is the day on which the record starts, and then one digit for its kind. So ids rise even if the calendar begins anew.
    /// </summary>
    const int IdsPerDay = 10;

    static readonly (EventKind Kind, int Days, bool IsDaily)[] cycle =
    [
        (EventKind.CornFarm, 7, false),
        (EventKind.WallMart, 7, false),
        (EventKind.Halloween, 4, true),
        (EventKind.Xmas, 3, true),
        (EventKind.Rage, 7, false),
    ];

    public EventRecord At(int time)
    {
        int today = time / Day;
        int daysIn = (today - firstDay) % cycle.Sum(static it => it.Days);
        int place = 0;
        while (daysIn >= cycle[place].Days)
            daysIn -= cycle[place++].Days;
        var (kind, days, isDaily) = cycle[place];
        int startDay = isDaily ? today : today - daysIn;
        int end = (startDay + (isDaily ? 1 : days)) * Day;
        var record = new EventRecord(startDay * IdsPerDay + (int)kind, startDay * Day, end - 4 * Hour, end, Day: 0, MaxDay: 0, kind);
        return isDaily ? record with { Inactive = end - Hour, Day = daysIn + 1, MaxDay = days } : record;
    }

    /// <summary>None if no such record has begun by that time.</summary>
    public EventRecord? Find(int id, int now)
    {
        int day = id / IdsPerDay;
        return day >= firstDay && day <= now / Day && At(day * Day) is var record && record.ID == id ? record : null;
    }
}
