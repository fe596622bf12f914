namespace Skelmoor;

/// <summary>The Halloween event: the player places a team before each wave of zombies, and collects pumpkins.</summary>
public sealed class HalloweenReader(ConfigValues values) : EventReader(values)
{
    public sealed class HalloweenWave(ConfigValues row)
    {
        const string RangeKind = "range \"1-3\"";

        public string Wave { get; } = row.GetString("Wave", kind: TextKinds.Wave);

        /// <summary>How many zombies carry pumpkins. Max is exclusive, unless it equals Min: "0-2" means one at most.</summary>
        public (int Min, int Max) PumpkinZombies { get; } = row.Optional.GetParsed("PumpkinZombies", ParseRange, "", RangeKind);

        /// <summary>How many pumpkins are on the road. Max is inclusive.</summary>
        public (int Min, int Max) PumpkinsOnRoad { get; } = row.Optional.GetParsed("PumpkinsOnRoad", ParseRange, "", RangeKind);

        /// <summary>Water that the player gets after the wave.</summary>
        public int Water { get; } = row.Optional.GetInt("Water", 0, min: 0, max: WaterManager.MaxWater);
    }

    readonly List<HalloweenWave> waves = WaveData.ReadRows(values, "wave", row => new HalloweenWave(row));

    public int StartingRage { get; } = values.GetInt("startRage", 50, min: 0, max: WaterManager.MaxRage);
    public int StartingWater { get; } = values.GetInt("startWater", 50, min: 1, max: WaterManager.MaxWater);
    public int PumpkinDailyCap { get; } = values.GetInt("pumpkinDailyCap", 0, min: 1, max: 500);

    /// <summary>Probability from 0 to 1 that a dying zombie drops water.</summary>
    public float WaterChance { get; } = values.GetFloat("waterChance", 1, min: 0, max: 1);
    public int MinivanHealth { get; } = values.GetInt("minivanHealth", 1, min: 1, max: 10_000);
    public int MinivanShield { get; } = values.GetInt("minivanShield", 1, min: 0, max: 100);

    /// <summary>The damage of an exploding pumpkin.</summary>
    public int PumpkinDamage { get; } = values.GetInt("pumpkinDamage", 1, min: 1);

    /// <summary>The damage that the minivan itself takes for each unit that it runs over.</summary>
    public int DamageFromRunningOver { get; } = values.GetInt("damageFromRunningOver", 100, min: 1);

    /// <param name="wave">from 0; waves beyond the last row use the last row</param>
    public HalloweenWave GetWave(int wave) => waves[Math.Min(wave, waves.Count - 1)];

    static (int, int) ParseRange(string text)
    {
        int[] bounds = [.. text.Split('-', StringSplitOptions.RemoveEmptyEntries).Select(ContentNumber.ParseInt)];
        return bounds switch
        {
            [] => (0, 0),
            [var min, var max] when min <= max => (min, max),
            _ => throw new FormatException("Two values expected for describing Halloween pumpkins " + text),
        };
    }
}
