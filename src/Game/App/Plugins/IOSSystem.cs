namespace Skelmoor.Plugins;

/// <summary>System functions of a phone, which do nothing here.</summary>
public static class IOSSystem
{
    /// <summary>Only writes to the log. To quit, use <see cref="Game.DoQuit"/>.</summary>
    public static void Exit() => Log.Info("IOSSystem.Exit");
}

public static class IOSAdSupport
{
    /// <summary>The advertising id of a phone; null on a desktop.</summary>
    public static string? IDFA => null;
}

public static class IOSVersion
{
    public static int VersionMajor => 0;
}
