using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>The date as the local services know it. What a request says of the time counts for nothing.</summary>
public static class ServiceClock
{
    /// <summary>Returns the date. The game puts its trusted one here, so that both agree on when something ends.</summary>
    public static Func<DateTime> Source { get; set; } = static () => Clock.MachineDate;

    /// <summary>The last time at which the services work. Their numbers end in January 2038, and they reckon weeks ahead.</summary>
    public const int LastSecond = int.MaxValue - 50 * 24 * 3600;

    /// <summary>Whole seconds since 1970. After the last they begin again at 0, which counts as a clock that is behind.</summary>
    public static int Now => (int)((Source() - DateTime.UnixEpoch).TotalSeconds % LastSecond);
}
