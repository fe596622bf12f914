namespace Skelmoor;

/// <summary>One mission, as its row tells it.</summary>
public sealed class MissionInfo
{
    const int LastBossMission = 808;
    const int UsualTimeSeconds = 180;

    public int Id { get; private init; }
    public int SetId { get; private init; }

    /// <summary>Of the barricade, or of the boss who stands in its place.</summary>
    public uint HP { get; private init; }
    public string ZombieStartWave { get; private init; } = "";
    public string ZombieMainWave { get; private init; } = "";
    public string ZombieFinalWave { get; private init; } = "";
    public string SpawnUnderTheRoad { get; private init; } = "";

    /// <summary>Until the final wave.</summary>
    public int MissionTimeSeconds => UsualTimeSeconds;
    public bool MainWaveHasBandits { get; private init; }
    public bool IsCephalopodaMission => Id == LastBossMission;

    internal static MissionInfo Read(int id, ConfigValues row) => new()
    {
        Id = id,
        SetId = row.Whole("set", min: 1),
        HP = (uint)row.Whole("zombieBaseHp", min: 1),
        ZombieStartWave = row.Text("startWave"),
        ZombieMainWave = row.Text("mainWave"),
        ZombieFinalWave = row.Text("finalWave"),
        SpawnUnderTheRoad = row.Text("spawnUnderTheRoad", ""),
        MainWaveHasBandits = DeckText.Parse(row.Text("mainWave")).Exists(static it => UnitsManager.IsBandit(it.CreatureType)),
    };
}
