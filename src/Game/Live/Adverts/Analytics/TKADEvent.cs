using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Counts adverts, and reports each threshold once when the count reaches it.</summary>
public static class TKADEvent
{
    const string VideosKey = "Tessik_VideoShowCount", InterstitialsKey = "Tessik_IntersitialShowCount";

    public static void ShowVideoEvent()
    {
        Count(VideosKey, EventTokens.VideoShown);
        if (TKTimeManager.Time24)
            ReportOnce(StaticOnlineParams.Video24, CryptoPrefs.GetInt(VideosKey), EventTokens.ManyVideosOnFirstDay);
    }

    public static void ShowInterstitialEvent() => Count(InterstitialsKey, EventTokens.InterstitialShown);

    static void Count(string item, string token)
    {
        TessikAnalyticsManager.Instance.LogEventToken(token);
        CryptoPrefs.SetInt(item, CryptoPrefs.GetInt(item) + 1);
        int all = CryptoPrefs.GetInt(VideosKey) + CryptoPrefs.GetInt(InterstitialsKey);
        ReportOnce(StaticOnlineParams.Advrecovery, all, EventTokens.ManyAdverts);
        if (TKTimeManager.Time24)
            ReportOnce(StaticOnlineParams.InterAndVideo24, all, EventTokens.ManyAdvertsOnFirstDay);
    }

    static void ReportOnce(TessikOnlineParam mark, int count, string token)
    {
        if (CryptoPrefs.GetInt(mark.Key) != 0 || count < TessikUtils.OnlineParametersIntByTessikSDK(mark))
            return;
        TessikAnalyticsManager.Instance.LogEventToken(token);
        CryptoPrefs.SetInt(mark.Key, 1);
    }
}
