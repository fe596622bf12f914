/*
 * Holds the constant tokens that callers hand to TessikAnalyticsManager.LogEventToken, which
 * writes them to the log unchanged and skips an empty one.
 */
namespace Skelmoor;

/// <summary>The publisher's names for milestones.</summary>
public static class EventTokens
{
    public const string MissionEntered = "q7vk3m", EnterGame = "h2wd8n", SecondDay = "t5rb1e";
    public const string FirstMapView = "q3wr7k", FirstWin = "h5tz8r", FirstAd = "m9xc4a";
    public const string VideoShown = "v3ks6p", InterstitialShown = "j8fn2u";
    public const string ManyAdverts = "d6zq7r", ManyAdvertsOnFirstDay = "b4yl9s", ManyVideosOnFirstDay = "g1ph5w";
}
