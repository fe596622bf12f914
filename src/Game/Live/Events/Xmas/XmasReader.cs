namespace Skelmoor;

/// <summary>The numbers of Carol Night.</summary>
public sealed class XmasReader(ConfigValues xmas)
{
    /// <param name="Wave">they lie on the road, and get up during the fight</param>
    /// <param name="WaveStanding">they stand between the vans</param>
    /// <param name="RageItems">cards for things that a win brings</param>
    public sealed record XmasWave(List<DeckItem> Wave, List<DeckItem> WaveStanding, int Gifts, int RageItems);

    public static readonly SingleValuesReader<XmasReader> Reader = new("weeklyEvent_xmas_", static xmas => new XmasReader(xmas));

    public static XmasReader Instance => Reader.Values;

    public int CarHealth { get; } = xmas.Whole("carHealth", 2, min: 1);
    public int StartingWater { get; } = xmas.Whole("startWater", 66, min: 0);
    public int StartingRage { get; } = xmas.Whole("startRage", 66, min: 0);
    public int ZombieMaxX { get; } = xmas.Whole("zombie_max_x", 10, min: 1);
    public int UnitMinX { get; } = xmas.Whole("unit_min_x", 30, min: 0);
    public int UnitMaxX { get; } = xmas.Whole("unit_max_x", 60, min: 0);
    public float CorpseDelayMin { get; } = xmas.Number("zombieStandDelay_min", 10, min: 0);
    public float CorpseDelayMax { get; } = xmas.Number("zombieStandDelay_max", 100, min: 0);

    /// <summary>Seconds without a death after which a wave is given up.</summary>
    public int BattleEndDelay { get; } = xmas.Whole("battleEndDelay", 1, min: 1);

    public IReadOnlyList<XmasWave> Waves { get; } = WaveData.ReadRows(xmas, "wave_", static row =>
        new XmasWave(ReadDeck(row, "Wave"), ReadDeck(row, "WaveStand"), row.Whole("Gifts", min: 0), row.Whole("RageItems", min: 0)));

    static List<DeckItem> ReadDeck(ConfigValues row, string name) => row.Parsed(name, Spawner.ParseDeckFromString, kind: TextKinds.Wave);
}
