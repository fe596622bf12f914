namespace Skelmoor;

/// <summary>What else there is to say about one hit. Made for each, so that a hit within a hit leaves the outer one alone.</summary>
public sealed class AttackOptions
{
    public bool Critical { get; set; }

    /// <summary>By how much a critical hit is harder than another.</summary>
    public float CritMultiplier { get; set; } = 2;
    public bool PlaySound { get; set; } = true;

    /// <summary>Where a hit on a base shows; none lets the dealer's place decide.</summary>
    public SceneObject? TransformPosition { get; set; }

    /// <summary>Neither blood nor sparks.</summary>
    public bool DenySpawnDamageEffect { get; set; }

    /// <summary>What the shield can't take goes on to the health.</summary>
    public bool DamagePastShield { get; set; }

    /// <summary>The attacker's kind, for hits that may land after the attacker has gone.</summary>
    public CreatureType DealerUnitId { get; set; }

    /// <summary>The unit that set off a blast. It changes nothing in the fight; the workbench credits the damage to this kind.</summary>
    public CreatureType CausedBy { get; set; }

    /// <summary>How hard the blow pushes; 0 is as hard as the attacker's own row says.</summary>
    public int ForcePush { get; set; }
    public UnitTeam DealerTeam { get; set; }
}
