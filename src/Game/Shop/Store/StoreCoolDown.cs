using System.Globalization;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Play money never runs out, so after each purchase the till is closed for a while.</summary>
public static class StoreCoolDown
{
    const string StartItem = "m_coldCount";

    public static int Seconds => Math.Max(0, TessikUtils.OnlineParametersIntByTessikSDK(StaticOnlineParams.Countdown));

    static long Now => TimeUtils.ConvertToUnixTimestamp(ConfigAndDateLoader.TrustedDate);

    public static TimeSpan Remaining
    {
        get
        {
            if (!long.TryParse(Preferences.GetString(StartItem), CultureInfo.InvariantCulture, out long start))
                return TimeSpan.Zero;
            // A date that was wrong costs one pause at most.
            if (start > Now)
                Start();
            return TimeSpan.FromSeconds(Math.Clamp(start + Seconds - Now, 0, Seconds));
        }
    }

    public static bool IsRunning => Remaining > TimeSpan.Zero;

    /// <summary>Once the player has the product: a game that ends before has cost him nothing.</summary>
    public static void Start()
    {
        Preferences.Set(StartItem, Now.ToString(CultureInfo.InvariantCulture));
        Preferences.Save();
    }
}
