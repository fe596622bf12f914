namespace Skelmoor;

public sealed class HalloweenReader(ConfigValues night) : EventReader(night)
{
    public sealed class HalloweenWave(ConfigValues row)
    {
        const string RangeKind = "range \"1-3\"";

        public string Wave { get; } = row.GetString("Wave", kind: TextKinds.Wave);

        /// <summary>How many zombies carry pumpkins. Max is exclusive, unless it equals Min.</summary>
        public (int Min, int Max) PumpkinZombies { get; } = row.Optional.GetParsed("PumpkinZombies", ParseRange, "", RangeKind);

        /// <summary>How many pumpkins are on the road. Max is inclusive.</summary>
        public (int Min, int Max) PumpkinsOnRoad { get; } = row.Optional.GetParsed("PumpkinsOnRoad", ParseRange, "", RangeKind);

        /// <summary>Water that the player gets after the wave.</summary>
        public int Water { get; } = row.Optional.GetInt("Water", 0, min: 0, max: WaterManager.MaxWater);
    }

    readonly List<HalloweenWave> waves = WaveData.ReadRows(night, "wave", static row => new HalloweenWave(row));

    public int StartingRage { get; } = night.GetInt("startRage", 50, min: 0, max: WaterManager.MaxRage);
    public int StartingWater { get; } = night.GetInt("startWater", 50, min: 1, max: WaterManager.MaxWater);
    public int PumpkinDailyCap { get; } = night.GetInt("pumpkinDailyCap", 0, min: 1, max: 500);

    /// <summary>Probability from 0 to 1 that a dying zombie drops water.</summary>
    public float WaterChance { get; } = night.GetFloat("waterChance", 1, min: 0, max: 1);
    public int MinivanHealth { get; } = night.GetInt("minivanHealth", 1, min: 1, max: 10_000);
    public int MinivanShield { get; } = night.GetInt("minivanShield", 1, min: 0, max: 100);
    public int PumpkinDamage { get; } = night.GetInt("pumpkinDamage", 1, min: 1);
    public int DamageFromRunningOver { get; } = night.GetInt("damageFromRunningOver", 100, min: 1);

    /// <param name="wave">from 0; waves beyond the last row use the last row</param>
    public HalloweenWave GetWave(int wave) => waves[Math.Min(wave, waves.Count - 1)];

    static (int, int) ParseRange(string text)
    {
        int[] ends = [.. text.Split('-', StringSplitOptions.RemoveEmptyEntries).Select(ContentNumber.ParseInt)];
        return ends switch
        {
            [] => (0, 0),
            [var min, var max] when min <= max => (min, max),
            _ => throw new FormatException("expected two numbers, the smaller one first"),
        };
    }
}
