namespace Skelmoor;

/// <summary>
/// The configuration of one kind of creature. It is immutable: each unit on the road has its own copy of the numbers, which its level
/// changes.
/// </summary>
public sealed partial class CreatureTemplate
{
    /// <summary>The configured cooldown; null for the default.</summary>
    TimeSpan? cooldownOverride;

    public required CreatureType UnitId { get; init; }

    public required CreatureTraits Traits { get; init; }

    // how the player gets and pays for the unit

    /// <summary>What the unit costs in battle, in water or rage.</summary>
    public required CreatureCost Cost { get; init; }

    /// <summary>
    /// The card's cooldown after each hire. By default it depends on the price, so that no card can use up all the water.
    /// </summary>
    public TimeSpan Cooldown => cooldownOverride ?? BattleParams.Instance.GetCooldown(Cost.Amount);

    /// <summary>Returns the card's cooldown in a battle.</summary>
    /// <param name="cooldownFactor">the share of the full cooldown for people; battle items always have the full one</param>
    public double GetCooldownSeconds(float cooldownFactor) =>
        Cooldown.TotalSeconds * (UnitsManager.IsHumanItem(UnitId) ? 1 : cooldownFactor);

    /// <summary>The unit's place in lists.</summary>
    public int PresentationOrderId { get; init; }

    /// <summary>The price of the unit; null if it isn't sold for a currency.</summary>
    public UnitBuyCondition? BuyCondition { get; init; }

    /// <summary>The player's rank that unlocks the unit; 0 for none.</summary>
    public int PlayerRank { get; init; }

    public CreatureUpgradeCategory UpgradeCategory { get; init; }
    public CreatureRarity Rarity { get; init; }

    /// <summary>The weight in random draws of units; 0 excludes the unit.</summary>
    public int RandomWeight { get; init; }

    public CreatureFightCategory FightCategory { get; init; }
    public bool AvailableInPVP { get; init; }

    // how the unit fights

    public int MaxHP { get; init; }
    public int MaxShield { get; init; }
    public required DamageResist DamageResistConfig { get; init; }
    public required Damage MeleeDamage { get; init; }
    public required Damage PoisonDamage { get; init; }

    /// <summary>The unit's gun; null for melee units.</summary>
    public Weapon? Weapon { get; init; }

    public required PushInfo PushInfoTemplate { get; init; }
    public FreezeConfig? FreezeConfig { get; init; }

    /// <summary>The chance of the unit's special action, in percent.</summary>
    public int SpecialActionProbability { get; init; }

    /// <summary>Radius of the unit's blows along the road; 0 if they hit one target.</summary>
    public float AoeRadius { get; init; }

    /// <summary>The reach of these blows across the road, to each side.</summary>
    public float AoeHalfRadiusZ { get; init; }

    // movement and morale

    /// <summary>The speed as shown on cards. A moving unit covers five times as many units per second.</summary>
    public int MoveSpeedVisual { get; init; }

    /// <summary>The speed including pauses, for creatures that stop during each step.</summary>
    public int AverageSpeed => (int)MathF.Round(MoveSpeedVisual * Traits.MovingFraction);

    /// <summary>How far the figure is beside the unit's position after the clip in which it rises.</summary>
    public float SpawnShift { get; init; }

    /// <summary>The chance that the unit goes on without a pause, in percent.</summary>
    public int Agility { get; init; }

    /// <summary>The chance that the unit strikes without hesitating, in percent.</summary>
    public int Aggression { get; init; }

    /// <summary>How long the unit hesitates, in loops of its idle clip.</summary>
    public int IdleCount { get; init; }

    public MoraleV2Params MoraleV2 { get; init; }

    /// <summary>The noise of a blow, or of a barrel's explosion. Guns have their own.</summary>
    public int Noise { get; init; }

    public required UnitTargetingInfo Targeting { get; init; }

    public bool IsRanged => Weapon != null;
    public bool IsMeleeUnit => Weapon == null;

    /// <summary>The luck shown to the player: the rounded average of agility and the critical chance in tenths.</summary>
    public int Fortune => (int)((MeleeDamage.CritChance * 10 + Agility) * 0.5f + 0.5f);

    /// <summary>Returns a stat without level bonuses.</summary>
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
    /// <param name="BDMoral">the morale that the unit gives to others nearby</param>
    /// <param name="MoralDistanceForward">how far ahead of the unit its morale reaches others</param>
    /// <param name="AggressionPenalty">the share of aggression lost with broken morale</param>
    /// <param name="AgilityPenalty">the share of agility lost with broken morale</param>
    public readonly record struct MoraleV2Params(
        int InitialMoral, int BDMoral, int MoralDistanceForward, int MoralDistanceBack, float AggressionPenalty, float AgilityPenalty);

    /// <summary>The one-time price of a unit, in one currency.</summary>
    public sealed record UnitBuyCondition(QuestReward Cost);
}
