namespace Skelmoor;

/// <summary>What else there is to say about one hit. Made for each, so that a hit within a hit leaves the outer one alone.</summary>
public sealed class AttackOptions
{
    public bool Critical { get; set; }

    /// <summary>Of a critical hit.</summary>
    public float CritMultiplier { get; set; } = 2;
    public bool PlaySound { get; set; } = true;

    /// <summary>Where a hit on a base shows; none lets the dealer's place decide.</summary>
    public SceneObject? TransformPosition { get; set; }

    /// <summary>Neither blood nor sparks.</summary>
    public bool DenySpawnDamageEffect { get; set; }

    /// <summary>What the shield can't take goes on to the health.</summary>
    public bool DamagePastShield { get; set; }

    /// <summary>Who dealt it, if he may be gone by now.</summary>
    public CreatureType DealerUnitId { get; set; }

    /// <summary>Who set off a blast. It changes nothing; the workbench gives him the credit.</summary>
    public CreatureType CausedBy { get; set; }

    /// <summary>0 leaves the push to the dealer's own strength.</summary>
    public int ForcePush { get; set; }
    public UnitTeam DealerTeam { get; set; }
}
