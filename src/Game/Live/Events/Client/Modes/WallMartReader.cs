namespace Skelmoor;

/// <summary>The WallMart event: an endless stream of zombies.</summary>
public sealed class WallMartReader(ConfigValues values) : EventReader(values)
{
    /// <summary>The chance, in percent, that a unit which gets past the zombies sends back coins.</summary>
    public int OnHumanRunAwayCoinsDropChance { get; } = values.GetInt("onHumanRunAwayCoinsDropChance", min: 0, max: 100);

    /// <summary>How many coins such a unit sends back.</summary>
    public int OnHumanRunAwayCoinsCount { get; } = values.GetInt("onHumanRunAwayCoinsCount", min: 0, max: 100);
    public string StartWave { get; } = WaveData.ReadRequired(values, "startWave", TextKinds.Wave);

    /// <summary>The last wave, which repeats forever.</summary>
    public string FinalWave { get; } = WaveData.ReadRequired(values, "finalWave", TextKinds.LoopingWave);
    public IReadOnlyList<WaveData> Waves { get; } = WaveData.ReadAll(values, "wave_");
}
