namespace Skelmoor.Plugins;

/// <summary>Functions of a phone's system, which do nothing here.</summary>
public static class IOSSystem
{
    /// <summary>Only writes to the log. The program ends with its window; see <see cref="Game.DoQuit"/>.</summary>
    public static void Exit() => Log.Line("IOSSystem.Exit");
}

public static class IOSAdSupport
{
    /// <summary>The number by which advertisers would recognise the player. There is none.</summary>
    public static string? IDFA => null;
}

public static class IOSVersion
{
    public static int VersionMajor => 0;
}
