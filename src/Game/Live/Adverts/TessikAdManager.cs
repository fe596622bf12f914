using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Shows adverts, and mutes the game during them. For rewarded adverts use <see cref="TKRewardAd"/>.</summary>
public sealed partial class TessikAdManager(ITessikAdInterface tessikAds)
{
    /// <summary>The preference that counts the adverts between scenes. Nothing in this build reads it.</summary>
    const string InterstitialsPreference = "showInterCount";

    readonly AdvertMuter muter = new();

    public static TessikAdManager Instance { get; } = new(new LocalAdNetwork());

    /// <summary>Whether a player who has bought anything gets rewards without watching adverts. Nothing in this build sets this.</summary>
    public static bool NoAdsAndNoRewardVideo { get; set; }

    /// <summary>Whether to skip the next advert between two scenes. Nothing in this build sets this.</summary>
    public static bool SkipsNextInterstitial { get; set; }

    public bool SkipsRewardVideos => NoAdsAndNoRewardVideo && TessikUtils.IfRemoveAds();

    /// <param name="timeSurvived">the player's total playing time</param>
    public void Init(Func<TimeSpan> timeSurvived)
    {
        getPlayTime = timeSurvived;
        TKTimeManager.CountLaunch(Clock.UtcNow);
        TessikAnalyticsManager.DesignEvent("Basic", "Pre_start", "Pre_start");
    }

    /// <param name="callback">receives each status at most once, and only one of SUCCESS and CANCEL</param>
    public void ShowVideo(Action<TessikVideoStatus> callback, TessikVideoPlace videoPlace)
    {
        if (SkipsRewardVideos)
        {
            Log.Info("tessik: vip give success ");
            callback(TessikVideoStatus.SUCCESS);
            return;
        }

        TessikAnalyticsManager.DesignEvent("Ad", "Click", videoPlace.ClickPlace);

        if (!tessikAds.IsReadyVideo())
        {
            callback(tessikAds.IsReachable ? TessikVideoStatus.NOREADY : TessikVideoStatus.NONET);
            return;
        }

        HashSet<TessikVideoStatus> reportedStatuses = [];
        tessikAds.ShowVideo(videoPlace.ShowPlace, status =>
        {
            // SUCCESS and CANCEL count as the same, because a video has only one outcome.
            var normalizedStatus = status == TessikVideoStatus.CANCEL ? TessikVideoStatus.SUCCESS : status;
            if (!reportedStatuses.Add(normalizedStatus))
            {
                // "No repeated callbacks!"
                Log.Warning($"TessikVideo:禁止多次回调！{status}");
                return;
            }

            if (status == TessikVideoStatus.SHOW)
            {
                TessikAnalyticsManager.DesignEvent("Ad", "Show", videoPlace.ClickPlace);
                muter.Begin();
                TKADEvent.ShowVideoEvent();
            }
            else if (status is TessikVideoStatus.CLOSE or TessikVideoStatus.FAIL)
                muter.End();

            callback(status);
        });
    }

    /// <param name="callback">receives FAIL at once if no advert is shown</param>
    public void ShowInterstitial(Action<TessikIntersitialStatus>? callback, string interId, string position)
    {
        callback ??= delegate { };
        if (TrySkipInterstitial() || !tessikAds.IsReadyIntersitial(interId))
        {
            callback(TessikIntersitialStatus.FAIL);
            return;
        }

        Log.Info("Tessik: Show Interstitial interId=" + interId);
        Preferences.Set(InterstitialsPreference, Preferences.GetInt(InterstitialsPreference) + 1);

        if (TessikUtils.On(StaticOnlineParams.InterTip))
            PopupView.Show(() => PlayInterstitial(callback, interId, position), Texts.Get("AD/TIP"));
        else
            PlayInterstitial(callback, interId, position);
    }

    /// <summary>Returns whether to skip this advert, and clears <see cref="SkipsNextInterstitial"/>, which only counts once.</summary>
    static bool TrySkipInterstitial()
    {
        if (TessikUtils.IfRemoveAds())
        {
            Log.Info("Tessik: VIP don't show interstitial");
            return true;
        }

        bool skipsOnce = SkipsNextInterstitial;
        SkipsNextInterstitial = false;
        return skipsOnce;
    }

    void PlayInterstitial(Action<TessikIntersitialStatus> callback, string interId, string position)
    {
        HashSet<TessikIntersitialStatus> reportedStatuses = [];
        tessikAds.ShowIntersitial(status =>
        {
            if (!reportedStatuses.Add(status))
                return;

            if (status == TessikIntersitialStatus.SHOW)
            {
                TessikAnalyticsManager.DesignEvent("Ad", "InterShow", position);
                muter.Begin();
                TKADEvent.ShowInterstitialEvent();
            }
            else
                muter.End();

            callback(status);
        }, interId);
    }
}
