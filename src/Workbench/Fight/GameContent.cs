using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Loads the game's content without a window, and counts errors from then on.</summary>
sealed class GameContent
{
    public int ErrorCount { get; private set; }

    GameContent() => Log.Received += OnLog;

    public static GameContent Load()
    {
        Assets.Load();
        LocalizationManager.Instance.Init();
        FreshStart.LoadConfig();
        return new GameContent();
    }

    void OnLog(LogType type, string text, Exception? error)
    {
        if (type == LogType.Log)
            return;

        // Warnings are only printed, because fire and frost on one unit cause some. Others might mean that a player loses something.
        if (type != LogType.Warning)
            ErrorCount++;

        Console.WriteLine($"{type}: {error?.ToString() ?? text}");
    }

    /// <summary>All missions with waves, and therefore a fight.</summary>
    public static IReadOnlyList<MissionInfo> Missions =>
        [.. MissionsStorage.Instance.Missions.Values.Where(it => it.ZombieMainWave != "")];
}
