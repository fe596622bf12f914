namespace Skelmoor;

/// <summary>One mission, as its row tells it.</summary>
public sealed class MissionInfo
{
    const int LastBossMission = 808;

    public required int Id { get; init; }
    public int SetId { get; init; }

    /// <summary>Of the barricade.</summary>
    public uint HP { get; init; }
    public string ZombieStartWave { get; init; } = "";
    public string ZombieMainWave { get; init; } = "";
    public string ZombieFinalWave { get; init; } = "";
    public string SpawnUnderTheRoad { get; init; } = "";

    /// <summary>Until the final wave.</summary>
    public int MissionTimeSeconds { get; init; } = 180;

    public bool MainWaveHasBandits => DeckText.Parse(ZombieMainWave).Exists(static it => UnitsManager.IsBandit(it.CreatureType));
    public bool IsCephalopodaMission => Id == LastBossMission;
}
