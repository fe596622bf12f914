namespace Skelmoor.Services;

/// <summary>The date as the local services know it. What a request says of the time counts for nothing.</summary>
public static class ServiceClock
{
    /// <summary>The game puts its trusted date here, so that both agree on when something ends.</summary>
    public static Func<DateTime> Source { get; set; } = static () => DateTime.UtcNow;

    /// <summary>Whole seconds since 1970.</summary>
    public static int Now => (int)(Source() - DateTime.UnixEpoch).TotalSeconds;
}
