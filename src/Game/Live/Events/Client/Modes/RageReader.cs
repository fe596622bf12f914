namespace Skelmoor;

/// <summary>The rage event is the only one in which the gunner throws grenades.</summary>
public sealed class RageReader(ConfigValues values) : EventReader(values)
{
    /// <summary>The people who run for the bus. This wave repeats forever.</summary>
    public string HumanWaves { get; } = WaveData.ReadRequired(values, "humanWaves", TextKinds.LoopingPeopleWave);
    public string StartWave { get; } = WaveData.ReadRequired(values, "startWave", TextKinds.Wave);
    public int StartRageValue { get; } = values.GetInt("startRageValue", min: 1, max: WaterManager.MaxRage);

    /// <summary>Seconds between two grenades.</summary>
    public int GrenadeCooldown { get; } = values.GetInt("grenadeCooldown", min: 1, max: 60);

    /// <summary>The price of a grenade, in rage. The rage at the start is enough for at least four.</summary>
    public int GrenadeCost { get; } = values.GetInt("grenadeCost", min: 0, max: values.GetValueAsLimit("startRageValue") / 4);
    public int GrenadeDamage { get; } = values.GetInt("grenadeDamage", min: 1);
    public IReadOnlyList<WaveData> Waves { get; } = WaveData.ReadAll(values, "wave_");
}
