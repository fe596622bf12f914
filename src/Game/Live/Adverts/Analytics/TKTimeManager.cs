using System.Globalization;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Remembers when and how often the game was started.</summary>
public static class TKTimeManager
{
    const string LaunchesItem = "Tessik_LAUNCH_COUNT", DaysItem = "Tessik_Login_Count", FirstTimeItem = "Tessik_Fist_Time_Value";
    const int MostLaunchesCounted = 4;

    /// <summary>Whether the game was started for the first time less than a day ago.</summary>
    public static bool Time24 =>
        long.TryParse(CryptoPrefs.GetString(FirstTimeItem), CultureInfo.InvariantCulture, out long first)
        && TimeUtils.ConvertToUnixTimestamp(Clock.MachineDate) - first < TimeSpan.SecondsPerDay;

    /// <param name="now">by this machine's clock, because the trusted date isn't known yet</param>
    public static void CountLaunch(DateTime now)
    {
        CryptoPrefs.SetInt(LaunchesItem, Math.Min(CryptoPrefs.GetInt(LaunchesItem) + 1, MostLaunchesCounted));
        CountDay(DateOnly.FromDateTime(now.ToLocalTime()).DayNumber);
        if (!CryptoPrefs.HasKey(FirstTimeItem))
            CryptoPrefs.SetString(FirstTimeItem, TimeUtils.ConvertToUnixTimestamp(now).ToString(CultureInfo.InvariantCulture));
    }

    static void CountDay(int today)
    {
        // Only the last day is stored, so that the items don't pile up.
        const string lastDayItem = "Tessik_Login_Day";
        int lastDay = CryptoPrefs.GetInt(lastDayItem);
        if (lastDay >= today)
            return;
        int days = CryptoPrefs.GetInt(DaysItem);
        if (days == 1 && lastDay == today - 1)
            TessikAnalyticsManager.Instance.LogEventToken(EventTokens.SecondDay);
        CryptoPrefs.SetInt(lastDayItem, today);
        CryptoPrefs.SetInt(DaysItem, days + 1);
    }
}
