namespace Skelmoor;

/// <summary>
/// A date that was stored to be waited for. The clock may have been a year ahead then. Whoever waits for it, or counts from it, asks here
/// first: so nobody waits longer than one of his own periods, seen from now, and what was taken under the wrong date isn't open at once.
/// </summary>
public static class StoredDate
{
    /// <param name="period">from now to the latest end that there can be; none for a date that lies behind</param>
    public static DateTime Bound(DateTime stored, DateTime now, TimeSpan period = default) =>
        stored - now > period ? now + period : stored;
}
