using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Counts adverts, and reports each threshold once when the count reaches it.</summary>
public static class TKADEvent
{
    const string VideosItem = "Tessik_VideoShowCount", InterstitialsItem = "Tessik_IntersitialShowCount";

    public static void ShowVideoEvent()
    {
        Count(VideosItem, EventTokens.VideoShown);
        if (TKTimeManager.Time24)
            ReportOnce(StaticOnlineParams.Video24, CryptoPrefs.GetInt(VideosItem), EventTokens.ManyVideosOnFirstDay);
    }

    public static void ShowInterstitialEvent() => Count(InterstitialsItem, EventTokens.InterstitialShown);

    static void Count(string item, string token)
    {
        TessikAnalyticsManager.Instance.LogEventToken(token);
        CryptoPrefs.SetInt(item, CryptoPrefs.GetInt(item) + 1);
        int all = CryptoPrefs.GetInt(VideosItem) + CryptoPrefs.GetInt(InterstitialsItem);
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
