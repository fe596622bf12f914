using System.Globalization;
using System.Text;
using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>Returns this machine's date in whole seconds since 1970. Used when no time server answers.</summary>
static class TimeFunction
{
    public static void Start() => CloudFunctions.Register("KORV-NTP", _ => Encoding.UTF8.GetBytes(Now()));

    static string Now()
    {
        long seconds = (long)(Clock.UtcNow - DateTime.UnixEpoch).TotalSeconds;
        return seconds.ToString(CultureInfo.InvariantCulture);
    }
}
