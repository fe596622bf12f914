namespace Skelmoor;

/// <summary>The details of one hit. Each hit has its own, so that a hit within a hit leaves the outer one alone.</summary>
public sealed class AttackOptions
{
    public bool Critical { get; set; }

    /// <summary>Factor on the damage of a critical hit.</summary>
    public float CritMultiplier { get; set; } = 2;
    public bool PlaySound { get; set; } = true;

    /// <summary>Where a hit on a base shows; null leaves that to the base.</summary>
    public SceneObject? TransformPosition { get; set; }

    /// <summary>Whether the usual blood, sparks and recoil are left out.</summary>
    public bool DenySpawnDamageEffect { get; set; }

    /// <summary>Whether damage beyond the shield goes on to the health.</summary>
    public bool DamagePastShield { get; set; }

    /// <summary>The attacker's kind, for hits that may land after the attacker has gone.</summary>
    public CreatureType DealerUnitId { get; set; }

    /// <summary>The kind of unit or thing behind a hit without a dealer, such as a blast. Only statistics read it.</summary>
    public CreatureType CausedBy { get; set; }

    /// <summary>How far the hit pushes, in units; 0 is as far as the attacker's own row says.</summary>
    public int ForcePush { get; set; }
    public UnitTeam DealerTeam { get; set; }
}
