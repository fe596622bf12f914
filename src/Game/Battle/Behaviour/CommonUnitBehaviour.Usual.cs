namespace Skelmoor;

/// <summary>What holds for almost all units. A class whose creature is an exception overrides it.</summary>
public abstract partial class CommonUnitBehaviour
{
    /// <summary>Whether strong hits throw the unit back.</summary>
    public virtual bool CanBePushed => true;

    /// <summary>Whether the unit's hits of this type throw others back, if its row says that they push at all.</summary>
    public virtual bool CanPushWith(DamageType damageType) => true;

    /// <summary>Whether the unit's hits can set others on fire.</summary>
    public virtual bool CanIgnite => true;

    /// <summary>Whether a unit that freezes its targets does so with every hit, and not only with a critical one.</summary>
    public virtual bool FreezesWithEveryHit => false;

    /// <summary>Whether the unit hits a base from any distance, so that the hit shows on the base and not beside the unit.</summary>
    public virtual bool HitsFromAnywhere => false;

    /// <summary>How far from its place the unit is always drawn; null leaves that to the crowd around it.</summary>
    public virtual Vector2? FixedPictureShift => null;
}
