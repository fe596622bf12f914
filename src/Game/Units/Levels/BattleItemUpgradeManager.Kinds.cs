namespace Skelmoor;

public sealed partial class BattleItemUpgradeManager
{
    /// <summary>What a battle item's levels can change.</summary>
    public enum UpgradeType : byte
    {
        HitPoints, Healing,

        /// <summary>Seconds that a generator waits before it starts on the next drop of water.</summary>
        SpawnSpeed,
        Damage, Explosive, FireDamage, Duration, LifeTime,

        /// <summary>The number of shots before it reloads.</summary>
        FireDuration,
    }

    /// <summary>Whether the value is in seconds. All others are whole points.</summary>
    public static bool IsInSeconds(UpgradeType type) =>
        type is UpgradeType.SpawnSpeed or UpgradeType.Duration or UpgradeType.LifeTime or UpgradeType.FireDuration;

    public static bool UpgradeTypeBiggerIsBetter(UpgradeType type) => type != UpgradeType.SpawnSpeed;

    public static string GetUpgradeIconSpriteName(UpgradeType type) => type switch
    {
        UpgradeType.HitPoints or UpgradeType.Healing => "icon_health",
        UpgradeType.Damage => "icon_damage",
        UpgradeType.Explosive => "icon_explosive",
        UpgradeType.FireDamage => "icon_firedamage",
        _ when IsInSeconds(type) => "icon_preparetime",
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
    };
}
