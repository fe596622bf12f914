namespace Skelmoor;

/// <summary>What a rewarded video reports. Once started, it reports SHOW, then CLOSE, then SUCCESS or CANCEL.</summary>
public enum TessikVideoStatus { NONET, NOREADY, SUCCESS, FAIL, CANCEL, SHOW, CLOSE }

/// <summary>What an advert between two scenes reports. The game continues on FAIL or CLOSE.</summary>
public enum TessikIntersitialStatus { SHOW, FAIL, CLOSE }

/// <summary>Where in the game a video was requested, by its analytics names.</summary>
public readonly record struct TessikVideoPlace(string ClickPlace, string ShowPlace, string RewardPlace)
{
    /// <summary>Uses the same name for all three.</summary>
    public TessikVideoPlace(string place) : this(place, place, place) { }
}

/// <summary>A source of adverts for the <see cref="TessikAdManager"/>.</summary>
public interface ITessikAdInterface
{
    /// <summary>Whether the source has the connection that it needs.</summary>
    bool IsReachable => true;

    bool IsReadyVideo();

    bool IsReadyIntersitial(string interId) => false;

    void ShowVideo(string eventPosition, Action<TessikVideoStatus> callback);

    void ShowIntersitial(Action<TessikIntersitialStatus> callback, string interId);
}

/// <summary>The publisher's names for this game.</summary>
public static class ConstStringKey
{
    public const string InterstitialId = "between-stops";
}
