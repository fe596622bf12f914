using System.Globalization;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>The pause after each purchase with play money, which is otherwise unlimited.</summary>
public static class StoreCoolDown
{
    const string StartKey = "m_coldCount";

    /// <summary>Length of the pause, which the publisher sets; 0 for none.</summary>
    public static int Seconds => Math.Max(0, TessikUtils.OnlineParametersIntByTessikSDK(StaticOnlineParams.Countdown));

    static int Now => TimeUtils.ConvertToUnixTimestamp(ConfigAndDateLoader.BestKnownDate);

    public static TimeSpan Remaining
    {
        get
        {
            if (!int.TryParse(Preferences.GetString(StartKey), CultureInfo.InvariantCulture, out int start))
                return TimeSpan.Zero;

            int secondsLeft = StoredDate.CorrectFutureStartSeconds(start, Now) + Seconds - Now;
            return TimeSpan.FromSeconds(Math.Clamp(secondsLeft, 0, Seconds));
        }
    }

    public static bool IsRunning => Remaining > TimeSpan.Zero;

    /// <summary>Starts the pause. Call this after the player has received the product, because the game may quit in between.</summary>
    public static void Start()
    {
        Preferences.Set(StartKey, Now.ToString(CultureInfo.InvariantCulture));
        Preferences.Save();
    }
}
