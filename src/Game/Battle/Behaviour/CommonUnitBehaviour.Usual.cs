namespace Skelmoor;

/// <summary>What is so for almost everybody. A class whose creature is an exception overrides it.</summary>
public abstract partial class CommonUnitBehaviour
{
    /// <summary>Strong hits throw him back.</summary>
    public virtual bool CanBePushed => true;

    /// <summary>His own hits of that type throw others back, if his row says that they push at all.</summary>
    public virtual bool CanPushWith(DamageType damageType) => true;

    /// <summary>His hits can set somebody on fire.</summary>
    public virtual bool CanIgnite => true;

    /// <summary>If he freezes, then with every hit, and not only with a critical one.</summary>
    public virtual bool FreezesWithEveryHit => false;

    /// <summary>He hits a base wherever he stands, so the hit shows on it and not on him.</summary>
    public virtual bool HitsFromAnywhere => false;

    /// <summary>How far from his place he is always drawn; none leaves that to the crowd around him.</summary>
    public virtual Vector2? FixedPictureShift => null;
}
