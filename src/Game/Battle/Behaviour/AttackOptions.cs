namespace Skelmoor;

/// <summary>Options of one hit. Each hit has its own instance, so that nested hits don't affect each other.</summary>
public sealed class AttackOptions
{
    public bool Critical { get; set; }

    public float CritMultiplier { get; set; } = 2;
    public bool PlaySound { get; set; } = true;

    /// <summary>Where a hit on a base is shown; null lets the base decide.</summary>
    public SceneObject? TransformPosition { get; set; }

    /// <summary>Whether to skip the usual reaction, blood and sparks.</summary>
    public bool DenySpawnDamageEffect { get; set; }

    /// <summary>Whether damage that exceeds the shield also reduces health.</summary>
    public bool DamagePastShield { get; set; }

    /// <summary>The attacker's kind, for hits that may land after the attacker has gone.</summary>
    public CreatureType DealerUnitId { get; set; }

    /// <summary>The kind of unit or item behind a hit without a dealer, such as an explosion. Used only for statistics.</summary>
    public CreatureType CausedBy { get; set; }

    /// <summary>How far the hit pushes, in units; 0 uses the attacker's configured value.</summary>
    public int ForcePush { get; set; }

    /// <summary>The attacker's side, for hits that may land after the attacker has gone.</summary>
    public UnitTeam DealerTeam { get; set; }
}
