namespace Skelmoor;

/// <summary>A value that the publisher may change without a new build, with its default.</summary>
public readonly record struct TessikOnlineParam(string Key, string DefaultValue);

/// <summary>The online parameters that the game reads. <see cref="TessikUtils"/> has their values.</summary>
public static class StaticOnlineParams
{
    /// <summary>Seconds after a purchase in which nothing else can be bought.</summary>
    public static readonly TessikOnlineParam Countdown = new("Countdown", "0");

    /// <summary>Seconds of a mission until the final wave.</summary>
    public static readonly TessikOnlineParam LevelTime = new("missionTime", "180");

    /// <summary>Whether this machine's clock must be right. Off allows a wrong one, whatever the settings say.</summary>
    public static readonly TessikOnlineParam TimeOffset = new("TimeOffset", "on");

    /// <summary>Whether an advert between two scenes is announced.</summary>
    public static readonly TessikOnlineParam InterTip = new("InterTip", "off");

    // How many adverts make the player a regular viewer: of both kinds, of both on his first day, and those that he asked for on that day.
    public static readonly TessikOnlineParam Advrecovery = new("Advrecovery", "7");
    public static readonly TessikOnlineParam InterAndVideo24 = new("InterAndVideo24", "10");
    public static readonly TessikOnlineParam Video24 = new("Video24", "10");
}
