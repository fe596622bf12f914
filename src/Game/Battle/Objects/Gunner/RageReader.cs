namespace Skelmoor;

/// <summary>The numbers of the Rescue Run, the one event in which the gunner throws grenades.</summary>
public sealed class RageReader(ConfigValues rage)
{
    public static readonly SingleValuesReader<RageReader> Reader = new("weeklyEvent_rage_", rage => new RageReader(rage));

    public static RageReader Instance => Reader.Values;

    /// <summary>In rage.</summary>
    public int GrenadeCost { get; } = rage.Whole("grenadeCost", 0, min: 0);
    public int GrenadeCooldown { get; } = rage.Whole("grenadeCooldown", 0, min: 0);
    public int GrenadeDamage { get; } = rage.Whole("grenadeDamage", 0, min: 0);
}
