namespace Skelmoor.Plugins;

/// <summary>What only a telephone's system knows or does.</summary>
public static class IOSSystem
{
    /// <summary>The program ends with its window; see <see cref="Game.DoQuit"/>.</summary>
    public static void Exit() => Log.Line("IOSSystem.Exit");
}

public static class IOSAdSupport
{
    /// <summary>The number by which advertisers would know the player again: there is none.</summary>
    public static string? IDFA => null;
}

public static class IOSVersion
{
    public static int VersionMajor => 0;
}
