namespace Skelmoor;

/// <summary>A value that the publisher may change without a new build, with its default.</summary>
public readonly record struct TessikOnlineParam(string Key, string DefaultValue);

/// <summary>The online parameters that anything reads. <see cref="TessikUtils"/> has their values.</summary>
public static class StaticOnlineParams
{
    /// <summary>Seconds for which the till is closed after a purchase.</summary>
    public static readonly TessikOnlineParam Countdown = new("Countdown", "0");

    /// <summary>Seconds of a mission until the final wave.</summary>
    public static readonly TessikOnlineParam LevelTime = new("missionTime", "180");

    /// <summary>Off lets a wrong clock pass, whatever the settings ask for.</summary>
    public static readonly TessikOnlineParam TimeOffset = new("TimeOffset", "on");

    /// <summary>An advert between two scenes is announced.</summary>
    public static readonly TessikOnlineParam InterTip = new("InterTip", "off");

    // Adverts after which the player counts as a regular: of both kinds, of both on his first day, and asked for on his first day.
    public static readonly TessikOnlineParam Advrecovery = new("Advrecovery", "7");
    public static readonly TessikOnlineParam InterAndVideo24 = new("InterAndVideo24", "10");
    public static readonly TessikOnlineParam Video24 = new("Video24", "10");
}
