using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>The game's own content without a window, and a count of what goes wrong from then on.</summary>
sealed class GameContent
{
    const int LastMission = 899;

    readonly ConfigValues table;

    public int Errors { get; private set; }

    GameContent(ConfigValues table) => this.table = table;

    public static GameContent Load()
    {
        Assets.Load();
        LocalizationManager.Instance.Init();
        var table = ConfigValues.Read(Assets.ReadBytes("config/primarydata.json"), new ConfigReport());
        WebConfigLoader.Readers.Apply(table);
        var content = new GameContent(table);
        Log.Received += content.Note;
        return content;
    }

    void Note(LogType type, string text, Exception? error)
    {
        if (type == LogType.Log)
            return;
        if (type != LogType.Warning)
            Errors++;
        Console.WriteLine($"{type}: {error?.ToString() ?? text}");
    }

    /// <summary>All missions of the campaign. One more only lends its place to others.</summary>
    public IReadOnlyList<MissionInfo> Missions =>
        [.. Enumerable.Range(1, LastMission).Select(FindMission).OfType<MissionInfo>().Where(static it => it.ZombieMainWave != "")];

    public MissionInfo? FindMission(int id)
    {
        string key = string.Create(CultureInfo.InvariantCulture, $"mission_{id}");
        return CommonReader.GetValues(table, key, warn: false) is { } row ? MissionInfo.Read(id, row) : null;
    }
}
