namespace Skelmoor;

/// <summary>The Xmas event: in each wave, the player's units fight those of another player, with zombies between them.</summary>
public sealed class XmasReader(ConfigValues values) : EventReader(values)
{
    /// <param name="Wave">corpses on the road that rise during the fight</param>
    /// <param name="WaveStanding">zombies standing between the vans</param>
    /// <param name="Gifts">gifts for a win</param>
    /// <param name="RageItems">item cards for a win</param>
    public sealed record XmasWave(string Wave, string WaveStanding, int Gifts, int RageItems);

    public int MaxGiftsPerDay { get; } = values.GetInt("maxGiftsPerDay", 99, min: 1, max: 100);

    /// <summary>The contents of a gift.</summary>
    public string GiftReward { get; } = values.GetString("giftReward", "", TextKinds.Reward);

    public int CarHealth { get; } = values.GetInt("carHealth", 2, min: 1, max: 10_000);
    public int StartingWater { get; } = values.GetInt("startWater", 66, min: 1, max: WaterManager.MaxWater);
    public int StartingRage { get; } = values.GetInt("startRage", 66, min: 0, max: WaterManager.MaxRage);

    // Distances from the middle of the road: zombies stand up to ZombieMaxX, the two teams from UnitMinX to UnitMaxX.
    public int ZombieMaxX { get; } = values.GetInt("zombie_max_x", 10, min: 1);
    public int UnitMinX { get; } = values.GetInt("unit_min_x", 30, min: 0, max: values.GetValueAsLimit("unit_max_x"));
    public int UnitMaxX { get; } = values.GetInt("unit_max_x", 60, min: 0);
    public float CorpseDelayMin { get; } =
        values.GetFloat("zombieStandDelay_min", 10, min: 0, max: values.GetValueAsLimit("zombieStandDelay_max"));
    public float CorpseDelayMax { get; } = values.GetSeconds("zombieStandDelay_max", 100);

    /// <summary>Seconds without an attack after which the wave is aborted and repeated.</summary>
    public int BattleEndDelay { get; } = values.GetInt("battleEndDelay", 1, min: 1, max: 600);

    public IReadOnlyList<XmasWave> Waves { get; } = WaveData.ReadRows(values, "wave_", row => new XmasWave(
        row.GetString("Wave", kind: TextKinds.Wave), row.GetString("WaveStand", kind: TextKinds.Wave),
        row.GetInt("Gifts", min: 0, max: 9), row.GetInt("RageItems", min: 0, max: 9)));
}
