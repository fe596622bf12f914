namespace Skelmoor;

/// <summary>How somebody is hurt.</summary>
public enum DamageType
{
    Melee, Range, Explosion, Fire,

    /// <summary>What a boss makes of a hit while nothing can hurt him.</summary>
    ImmortalBoss,
    Poison,
}
