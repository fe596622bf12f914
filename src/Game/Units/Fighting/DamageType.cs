namespace Skelmoor;

public enum DamageType
{
    Melee, Range, Explosion, Fire,

    /// <summary>A hit on a boss that is invulnerable now.</summary>
    ImmortalBoss,
    Poison,
}
