using System.Globalization;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Play money never runs out, so after each purchase the till is closed for a while.</summary>
public static class StoreCoolDown
{
    const string StartItem = "m_coldCount";

    public static int Seconds => Math.Max(0, TessikUtils.OnlineParametersIntByTessikSDK(StaticOnlineParams.Countdown));

    static int Now => TimeUtils.ConvertToUnixTimestamp(ConfigAndDateLoader.TrustedDate);

    public static TimeSpan Remaining => int.TryParse(Preferences.GetString(StartItem), CultureInfo.InvariantCulture, out int start)
        ? TimeSpan.FromSeconds(Math.Clamp(StoredDate.BeginSeconds(start, Now) + Seconds - Now, 0, Seconds))
        : TimeSpan.Zero;

    public static bool IsRunning => Remaining > TimeSpan.Zero;

    /// <summary>Once the player has the product: a game that ends before has cost him nothing.</summary>
    public static void Start()
    {
        Preferences.Set(StartItem, Now.ToString(CultureInfo.InvariantCulture));
        Preferences.Save();
    }
}
