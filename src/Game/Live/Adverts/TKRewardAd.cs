namespace Skelmoor;

/// <summary>The one call by which a screen offers something for an advert.</summary>
public sealed class TKRewardAd
{
    public static TKRewardAd Instance { get; } = new();

    /// <param name="position">the name by which this offer is counted</param>
    /// <param name="success">the player has heard it out</param>
    /// <param name="notSuccess">there was none, or he broke it off</param>
    public void ShowRV(string position, Action success, Action? notSuccess = null) =>
        TessikAdManager.Instance.ShowVideo(status =>
        {
            Log.Line($"TessikAdManager TKRewardAd {status}");
            if (status == TessikVideoStatus.SUCCESS)
                success();
            else if (status is not (TessikVideoStatus.SHOW or TessikVideoStatus.CLOSE))
                notSuccess?.Invoke();
        }, new TessikVideoPlace(position, position, position));
}
