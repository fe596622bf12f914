namespace Skelmoor;

/// <summary>Defaults for almost all units. Classes of exceptional creatures override them.</summary>
public abstract partial class CommonUnitBehaviour
{
    /// <summary>Whether strong hits throw the unit back.</summary>
    public virtual bool CanBePushed => true;

    /// <summary>Whether the unit's hits of this type throw others back, if its row configures a push at all.</summary>
    public virtual bool IsPushableDamageTypeForCreature(DamageType damageType) => true;

    /// <summary>Whether a unit that freezes its targets does so with every hit, not only with critical ones.</summary>
    public virtual bool FreezesWithEveryHit => false;

    /// <summary>Whether the unit hits a base from any distance, so that the hit shows on the base and not beside the unit.</summary>
    public virtual bool HitsFromAnywhere => false;

    /// <summary>Fixed offset at which the unit is drawn; null if it depends on the crowd.</summary>
    public virtual Vector2? FixedVisualOffset => null;
}
