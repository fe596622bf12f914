namespace Skelmoor;

/// <summary>Shows adverts, and keeps the game quiet meanwhile. Who only wants to know whether one paid asks <see cref="TKRewardAd"/>.</summary>
public sealed class TessikAdManager(ITessikAdInterface tessikAds)
{
    /// <summary>Whose sounds wait for the end of an advert.</summary>
    SoundManager? suspended;

    public static TessikAdManager Instance { get; } = new(new LocalAdNetwork());

    /// <param name="callback">hears each status once at most, and only one of SUCCESS and CANCEL</param>
    public void ShowVideo(Action<TessikVideoStatus> callback, TessikVideoPlace videoPlace)
    {
        TessikAnalyticsManager.DesignEvent("Ad", "Click", videoPlace.ClickPlace);
        if (!tessikAds.IsReadyVideo())
        {
            callback(TessikVideoStatus.NOREADY);
            return;
        }
        HashSet<TessikVideoStatus> told = [];
        tessikAds.ShowVideo(videoPlace.ShowPlace, status =>
        {
            if (!told.Add(status == TessikVideoStatus.CANCEL ? TessikVideoStatus.SUCCESS : status))
            {
                Log.Warning($"TessikVideo:禁止多次回调！{status}");
                return;
            }
            if (status == TessikVideoStatus.SHOW)
            {
                TessikAnalyticsManager.DesignEvent("Ad", "Show", videoPlace.ClickPlace);
                SuspendAudio();
            }
            else if (status is TessikVideoStatus.CLOSE or TessikVideoStatus.FAIL)
                ResumeAudio();
            callback(status);
        });
    }

    public void ShowInterstitial(Action<TessikIntersitialStatus>? callback, string interId, string position)
    {
        Log.Line($"Tessik: Show Interstitial interId={interId} at {position}");
        tessikAds.ShowIntersitial(callback ?? delegate { }, interId);
    }

    void SuspendAudio()
    {
        AudioPlayer.Instance.PauseMusic();
        suspended = SoundManager.Instance;
        suspended?.IncreaseSuspendSoundsCounter();
    }

    void ResumeAudio()
    {
        suspended?.DecreaseSuspendSoundsCounter();
        suspended = null;
        AudioPlayer.Instance.ResumeMusic();
    }
}
