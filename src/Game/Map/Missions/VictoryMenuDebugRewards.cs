namespace Skelmoor;

/// <summary>Records how the last mission's items were chosen, for developers to see on the victory screen.</summary>
public static class VictoryMenuDebugRewards
{
    /// <summary>The lines recorded so far.</summary>
    public static string TextToLog { get; private set; } = "";

    public static bool IsEnabled => !Game.IsProduction && Settings.Instance.LocalSave.VictoryMenuDebugRewards;

    public static void Clear() => TextToLog = "";

    public static void Log(string text) => TextToLog += text + "\n";
}
