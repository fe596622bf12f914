namespace Skelmoor;

public sealed class WallMartReader(ConfigValues hall) : EventReader(hall)
{
    /// <summary>The chance, in percent, that a unit which gets past the zombies sends back coins.</summary>
    public int OnHumanRunAwayCoinsDropChance { get; } = hall.GetInt("onHumanRunAwayCoinsDropChance", min: 0, max: 100);
    public int OnHumanRunAwayCoinsCount { get; } = hall.GetInt("onHumanRunAwayCoinsCount", min: 0, max: 100);
    public string StartWave { get; } = WaveData.ReadRequired(hall, "startWave", TextKinds.Wave);

    /// <summary>The last wave, which repeats forever.</summary>
    public string FinalWave { get; } = WaveData.ReadRequired(hall, "finalWave", TextKinds.LoopingWave);
    public IReadOnlyList<WaveData> Waves { get; } = WaveData.ReadAll(hall, "wave_");
}
