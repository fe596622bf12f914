namespace Skelmoor;

/// <summary>The stats that levels raise, and what the points are worth in battle.</summary>
public sealed partial class UnitUpgradeManager
{
    public enum UpgradeType : byte { Health, Melee, Ranged, Speed, Fortune, Count }

    public const int UpgradeSlotCount = 3;

    /// <summary>The health for one point from items. A single one wouldn't be noticeable in battle.</summary>
    const int HealthPerPoint = 3;

    /// <summary>Returns how much points from items add to a stat.</summary>
    public static int GetStatBonus(UpgradeType type, int points) => type == UpgradeType.Health ? HealthPerPoint * points : points;

    /// <summary>Returns the stat of a person's slot: health, melee or weapon damage, or luck.</summary>
    public static UpgradeType GetUpgradeTypeForSlot(int slotIndex, CreatureTemplate creature) => slotIndex switch
    {
        0 => UpgradeType.Health,
        1 => GetAttackStat(creature),
        2 => UpgradeType.Fortune,
        _ => throw new ArgumentOutOfRangeException(nameof(slotIndex), "slotIndex is " + slotIndex),
    };

    static UpgradeType GetAttackStat(CreatureTemplate creature) => creature.IsRanged ? UpgradeType.Ranged : UpgradeType.Melee;

    /// <summary>Whether the unit's levels raise this stat.</summary>
    public static bool IsUpgradeTypeUpgradeable(UpgradeType type, CreatureTemplate creature) =>
        type is UpgradeType.Health or UpgradeType.Fortune || type == GetAttackStat(creature);

    public static string GetUpgradeIconSpriteName(UpgradeType type) => type switch
    {
        UpgradeType.Health => "icon_health",
        UpgradeType.Melee => "icon_melee",
        UpgradeType.Ranged => "icon_ranged",
        UpgradeType.Speed => "icon_speed",
        UpgradeType.Fortune => "icon_fortune",
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
    };

    /// <summary>The total points that items add to each stat.</summary>
    public sealed class BonusTotal
    {
        readonly int[] values = new int[(int)UpgradeType.Count];

        public int GetValue(UpgradeType type) => values[(int)type];

        public void SetValue(UpgradeType type, int value) => values[(int)type] = value;

        public void AddItemBonus(CollectableItem item)
        {
            for (var type = UpgradeType.Health; type < UpgradeType.Count; type++)
                values[(int)type] += item.GetValue(type);
        }
    }

    /// <summary>What a unit's level adds to its template in battle.</summary>
    public sealed record BonusBattle
    {
        const int AgilityPerFortune = 3;
        const float CritChancePerFortune = 0.01f;

        public static readonly BonusBattle EmptyBonusBattle = new();

        public int Health { get; init; }
        public int MeleeDamage { get; init; }
        public int RangedDamage { get; init; }

        /// <summary>Added to the speed as shown on cards.</summary>
        public int MoveSpeedVisual { get; init; }

        public int Agility { get; init; }
        public float MeleeDamageCritChance { get; init; }

        /// <summary>Returns the total bonus of all of a person's levels.</summary>
        public static BonusBattle FromUpgradeRecord(UnitUpgradeRecord record)
        {
            int fortune = record.GetTotalUpgrade(UpgradeType.Fortune);
            return new BonusBattle
            {
                Health = GetStatBonus(UpgradeType.Health, record.GetTotalUpgrade(UpgradeType.Health)),
                MeleeDamage = record.GetTotalUpgrade(UpgradeType.Melee),
                RangedDamage = record.GetTotalUpgrade(UpgradeType.Ranged),
                MoveSpeedVisual = record.GetTotalUpgrade(UpgradeType.Speed),
                Agility = AgilityPerFortune * fortune,
                MeleeDamageCritChance = CritChancePerFortune * fortune,
            };
        }

        /// <summary>Returns an enemy's bonus: each level adds a share of its stats.</summary>
        public static BonusBattle FromEnemy(CreatureTemplate template, int level)
        {
            if (level <= 0)
                return EmptyBonusBattle;

            var battle = BattleParams.Instance;
            return new BonusBattle
            {
                Health = (int)MathF.Floor(battle.ZombieHealthPerLevelIncrease * (level * template.MaxHP)),
                MeleeDamage = (int)MathF.Floor(battle.ZombieDamagePerLevelIncrease * (level * template.MeleeDamage.Value)),
            };
        }
    }
}
