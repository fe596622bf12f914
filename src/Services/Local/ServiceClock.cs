using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>The date used by the local services. They ignore any time in a request.</summary>
public static class ServiceClock
{
    /// <summary>Returns the date. The game sets its trusted date here, so that both agree on when something ends.</summary>
    public static Func<DateTime> Source { get; set; } = () => Clock.UtcNow;

    /// <summary>The last time that the services can handle. Their 32-bit seconds end in January 2038, and they plan weeks ahead.</summary>
    public const int LastSecond = int.MaxValue - 50 * 24 * 3600;

    /// <summary>Whole seconds since 1970. They wrap around to 0 after the last one, which looks like a clock that is behind.</summary>
    public static int Now => (int)((Source() - DateTime.UnixEpoch).TotalSeconds % LastSecond);
}
