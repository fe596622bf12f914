/*
 * Keeps two stored counters, one for videos and one for adverts between scenes, and logs a token
 * for each showing. Both public methods go through Count, which saves the new number before
 * comparing the sum of both counters with its thresholds. ReportOnce stores a flag under the
 * threshold's own key, so that later counts stay silent.
 */
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Counts adverts, and reports each threshold once when the count reaches it.</summary>
public static class TKADEvent
{
    const string VideosKey = "Tessik_VideoShowCount", InterstitialsKey = "Tessik_IntersitialShowCount";

    /// <summary>Counts a video that is being shown.</summary>
    public static void ShowVideoEvent()
    {
        Count(VideosKey, EventTokens.VideoShown);
        // Count has already stored this video, so the number read here includes it.
        if (TKTimeManager.Time24)
            ReportOnce(StaticOnlineParams.Video24, CryptoPrefs.GetInt(VideosKey), EventTokens.ManyVideosOnFirstDay);
    }

    /// <summary>Counts an advert that is being shown between two scenes.</summary>
    public static void ShowInterstitialEvent() => Count(InterstitialsKey, EventTokens.InterstitialShown);

    static void Count(string key, string token)
    {
        TessikAnalyticsManager.Instance.LogEventToken(token);
        CryptoPrefs.SetInt(key, CryptoPrefs.GetInt(key) + 1);

        int total = CryptoPrefs.GetInt(VideosKey) + CryptoPrefs.GetInt(InterstitialsKey);
        ReportOnce(StaticOnlineParams.Advrecovery, total, EventTokens.ManyAdverts);

        if (TKTimeManager.Time24)
            ReportOnce(StaticOnlineParams.InterAndVideo24, total, EventTokens.ManyAdvertsOnFirstDay);
    }

    static void ReportOnce(TessikOnlineParam threshold, int count, string token)
    {
        // With a threshold of 3, counts 1 and 2 return, 3 reports, and 4 stops at the flag.
        bool wasReported = CryptoPrefs.GetInt(threshold.Key) != 0;
        if (wasReported || count < TessikUtils.OnlineParametersIntByTessikSDK(threshold))
            return;

        TessikAnalyticsManager.Instance.LogEventToken(token);
        CryptoPrefs.SetInt(threshold.Key, 1);
    }
}
