using System.Globalization;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>A pause after each purchase with play money, which has no other limit.</summary>
public static class StoreCoolDown
{
    const string StartItem = "m_coldCount";

    public static int Seconds => Math.Max(0, TessikUtils.OnlineParametersIntByTessikSDK(StaticOnlineParams.Countdown));

    static int Now => TimeUtils.ConvertToUnixTimestamp(ConfigAndDateLoader.TrustedDate);

    public static TimeSpan Remaining
    {
        get
        {
            if (!int.TryParse(Preferences.GetString(StartItem), CultureInfo.InvariantCulture, out int start))
                return TimeSpan.Zero;
            int left = StoredDate.BeginSeconds(start, Now) + Seconds - Now;
            return TimeSpan.FromSeconds(Math.Clamp(left, 0, Seconds));
        }
    }

    public static bool IsRunning => Remaining > TimeSpan.Zero;

    /// <summary>Begins the pause. To be called when the player has the product, because the game may end in between.</summary>
    public static void Start()
    {
        Preferences.Set(StartItem, Now.ToString(CultureInfo.InvariantCulture));
        Preferences.Save();
    }
}
