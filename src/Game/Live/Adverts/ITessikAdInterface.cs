namespace Skelmoor;

/// <summary>What a rewarded video reports. One that begins reports SHOW, then CLOSE, then SUCCESS or CANCEL.</summary>
public enum TessikVideoStatus { NONET, NOREADY, SUCCESS, FAIL, CANCEL, SHOW, CLOSE }

/// <summary>What an advert between two scenes reports. The game goes on at FAIL or CLOSE.</summary>
public enum TessikIntersitialStatus { SHOW, FAIL, CLOSE }

/// <summary>Where in the game a video was asked for, under the names by which it is counted.</summary>
public readonly record struct TessikVideoPlace(string ClickPlace, string ShowPlace, string RewardPlace);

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

/// <summary>The names under which the publisher knows this game.</summary>
public static class ConstStringKey
{
    public const string TESSIK_SDK_INTERID = "between-stops";
}
