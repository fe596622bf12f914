using System.Globalization;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Remembers when and how often the game was started.</summary>
public static class TKTimeManager
{
    const string LaunchesKey = "Tessik_LAUNCH_COUNT", DaysKey = "Tessik_Login_Count", FirstTimeKey = "Tessik_Fist_Time_Value";
    const int MaxCountedLaunches = 4;

    /// <summary>Whether the game was started for the first time less than a day ago.</summary>
    public static bool Time24 =>
        long.TryParse(CryptoPrefs.GetString(FirstTimeKey), CultureInfo.InvariantCulture, out long first)
        && TimeUtils.ConvertToUnixTimestamp(Clock.UtcNow) - first < TimeSpan.SecondsPerDay;

    /// <param name="now">by this machine's clock, because the trusted date isn't known yet</param>
    public static void CountLaunch(DateTime now)
    {
        CryptoPrefs.SetInt(LaunchesKey, Math.Min(CryptoPrefs.GetInt(LaunchesKey) + 1, MaxCountedLaunches));
        CountDay(DateOnly.FromDateTime(now.ToLocalTime()).DayNumber);
        if (!CryptoPrefs.HasKey(FirstTimeKey))
            CryptoPrefs.SetString(FirstTimeKey, TimeUtils.ConvertToUnixTimestamp(now).ToString(CultureInfo.InvariantCulture));
    }

    static void CountDay(int today)
    {
        // Only the last day is stored, so that the items don't pile up.
        const string lastDayKey = "Tessik_Login_Day";
        int lastDay = CryptoPrefs.GetInt(lastDayKey);
        if (lastDay >= today)
            return;

        int days = CryptoPrefs.GetInt(DaysKey);
        if (days == 1 && lastDay == today - 1)
            TessikAnalyticsManager.Instance.LogEventToken(EventTokens.SecondDay);

        CryptoPrefs.SetInt(lastDayKey, today);
        CryptoPrefs.SetInt(DaysKey, days + 1);
    }
}
