namespace Skelmoor;

/// <summary>
/// What the configuration says about one kind of creature. It never changes: a unit on the road has copies of its numbers, and its level
/// changes those.
/// </summary>
public sealed partial class CreatureTemplate
{
    TimeSpan? ownCooldown;

    public required CreatureType UnitId { get; init; }

    public required CreatureNature Nature { get; init; }

    // how the player gets and pays the unit

    public required CreatureCost Cost { get; init; }

    /// <summary>
    /// How long the card rests after each hire. Unless the row gives a time, the price decides, so that no card can take all water.
    /// </summary>
    public TimeSpan Cooldown => ownCooldown ?? BattleParams.Instance.GetRestFor(Cost.Amount);

    /// <summary>Returns how long the card rests in a battle.</summary>
    /// <param name="restShare">the share of the usual time, for people; cards of things always rest for all of it</param>
    public double GetCooldownSeconds(float restShare) => Cooldown.TotalSeconds * (UnitsManager.IsHumanItem(UnitId) ? 1 : restShare);

    public int PresentationOrderId { get; init; }

    /// <summary>How the unit is bought; null if it can't be had for a currency.</summary>
    public UnitBuyCondition? BuyCondition { get; init; }

    /// <summary>The player's rank that unlocks the unit; 0 if none does.</summary>
    public int PlayerRank { get; init; }

    public CreatureUpgradeCategory UpgradeCategory { get; init; }
    public CreatureRarity Rarity { get; init; }
    public int RandomWeight { get; init; }
    public CreatureFightCategory FightCategory { get; init; }
    public bool AvailableInPVP { get; init; }

    // how the unit fights

    public int MaxHP { get; init; }
    public int MaxShield { get; init; }
    public required DamageResist DamageResistConfig { get; init; }
    public required Damage MeleeDamage { get; init; }
    public required Damage PoisonDamage { get; init; }

    /// <summary>The unit's gun; null for units that only strike.</summary>
    public Weapon? Weapon { get; init; }

    public required PushInfo PushInfoTemplate { get; init; }
    public FreezeConfig? FreezeConfig { get; init; }

    /// <summary>The chance of the kind's trick, in percent.</summary>
    public int SpecialActionProbability { get; init; }

    /// <summary>Radius of the unit's blows along the road; 0 if they hit one target.</summary>
    public float AoeRadius { get; init; }

    /// <summary>How far these blows reach across the road, to each side.</summary>
    public float AoeHalfRadiusZ { get; init; }

    // movement and morale

    /// <summary>The speed as cards print it. While the unit moves, it is five times that in units a second.</summary>
    public int MoveSpeedVisual { get; init; }

    /// <summary>The same over whole steps: lower for a kind that stands still in a part of each.</summary>
    public int AverageSpeed => (int)MathF.Round(MoveSpeedVisual * Nature.MovingShare);

    public float SpawnShift { get; init; }
    public int Agility { get; init; }

    /// <summary>The chance that the unit strikes without hesitating, in percent.</summary>
    public int Aggression { get; init; }

    /// <summary>How long the unit hesitates, in turns of its idle clip.</summary>
    public int IdleCount { get; init; }

    public MoraleV2Params MoraleV2 { get; init; }
    public int Noise { get; init; }
    public required UnitTargetingInfo Targeting { get; init; }

    public bool IsRanged => Weapon != null;
    public bool IsMeleeUnit => Weapon == null;

    /// <summary>The luck that the player reads, made up of agility and the chance of critical blows.</summary>
    public int Fortune => (int)((MeleeDamage.CritChance * 10 + Agility) * 0.5f + 0.5f);

    /// <summary>Returns a stat without what levels add.</summary>
    public int GetUpgradeableValue(UnitUpgradeManager.UpgradeType stat) => stat switch
    {
        UnitUpgradeManager.UpgradeType.Health => MaxHP,
        UnitUpgradeManager.UpgradeType.Melee => MeleeDamage.Value,
        UnitUpgradeManager.UpgradeType.Ranged => Weapon?.Damage.Value ?? 0,
        UnitUpgradeManager.UpgradeType.Speed => MoveSpeedVisual,
        UnitUpgradeManager.UpgradeType.Fortune => Fortune,
        _ => throw new ArgumentOutOfRangeException(nameof(stat), stat, null),
    };

    /// <param name="InitialMoral">the unit's own morale</param>
    /// <param name="BDMoral">what the unit gives to those around it</param>
    /// <param name="AggressionPenalty">the share of the unit's aggression that broken morale takes</param>
    /// <param name="AgilityPenalty">the same of its agility</param>
    public readonly record struct MoraleV2Params(
        int InitialMoral, int BDMoral, int MoralDistanceForward, int MoralDistanceBack, float AggressionPenalty, float AgilityPenalty);

    /// <summary>What the unit costs once, in one currency.</summary>
    public sealed record UnitBuyCondition(QuestReward Cost);
}
