namespace Skelmoor;

/// <summary>How a unit is hurt.</summary>
public enum DamageType
{
    Melee, Range, Explosion, Fire,

    /// <summary>A hit on a boss that can't be hurt just now.</summary>
    ImmortalBoss,
    Poison,
}
