namespace Skelmoor;

/// <summary>Notes how the items of the last mission were drawn. The victory screen shows the notes to developers.</summary>
public static class VictoryMenuDebugRewards
{
    public static string TextToLog { get; private set; } = "";

    public static bool IsWanted => !Game.IsProduction && Settings.Instance.LocalSave.VictoryMenuDebugRewards;

    public static void Clear() => TextToLog = "";

    public static void Log(string text) => TextToLog += text + "\n";
}
