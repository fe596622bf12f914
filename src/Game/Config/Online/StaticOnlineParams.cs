namespace Skelmoor;

/// <summary>A value that the publisher can change without a new build, and its default.</summary>
public readonly record struct TessikOnlineParam(string Key, string DefaultValue);

/// <summary>The online parameters that the game uses. Their values are in <see cref="TessikUtils"/>.</summary>
public static class StaticOnlineParams
{
    /// <summary>Seconds after a purchase with play money until the next one is possible.</summary>
    public static readonly TessikOnlineParam Countdown = new("Countdown", "0");

    /// <summary>Seconds from the start of a mission to its final wave.</summary>
    public static readonly TessikOnlineParam LevelTime = new("missionTime", "180");

    /// <summary>Whether this machine's clock must be right. "off" overrides the settings.</summary>
    public static readonly TessikOnlineParam TimeOffset = new("TimeOffset", "on");

    /// <summary>Whether an advert between two scenes is announced.</summary>
    public static readonly TessikOnlineParam InterTip = new("InterTip", "off");

    // The numbers of adverts that make the player a regular viewer: in total, on the first day, and videos on the first day.
    public static readonly TessikOnlineParam Advrecovery = new("Advrecovery", "7");
    public static readonly TessikOnlineParam InterAndVideo24 = new("InterAndVideo24", "10");
    public static readonly TessikOnlineParam Video24 = new("Video24", "10");
}
