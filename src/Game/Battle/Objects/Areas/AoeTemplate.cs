namespace Skelmoor;

/// <summary>One kind of area: how large it is, how long it lasts, and what happens to units that stand in it.</summary>
/// <param name="HalfSize">half its width along the road, and half its depth</param>
/// <param name="LifeTime">in seconds; 0 lasts until the area is removed by its owner</param>
/// <param name="IsTrackingUnits">whether the area looks for units inside, once a second</param>
/// <param name="Effects">in the order in which they are told</param>
public sealed record AoeTemplate(Vector2 HalfSize, float LifeTime, bool IsTrackingUnits, IReadOnlyList<AoeEffectEvents> Effects)
{
    public const float TargetsUpdateDelay = 1;

    /// <summary>Seconds for which the area's mark on the road is seen in full, and then for which it fades.</summary>
    public float VisualLifeTime { get; init; }
    public float VisualFadeTime { get; init; }

    public bool IsHaveEffect<TEffect>() where TEffect : AoeEffectEvents => Effects.OfType<TEffect>().Any();
}

/// <summary>Something that an area does. One object serves all areas of a battle, so it keeps nothing about any of them.</summary>
public abstract class AoeEffectEvents
{
    public virtual void OnInit(AoeObject aoe) { }

    /// <summary>Called for each unit or corpse that has come into the area since the last look.</summary>
    /// <param name="firstTime">whether it has never been there before</param>
    public virtual void OnTargetAppeared(AoeObject aoe, IBounds target, bool firstTime) { }

    /// <param name="firstTime">whether this is the first look</param>
    public virtual void OnTargetsUpdated(AoeObject aoe, bool firstTime) { }

    public virtual void OnEventRaised(AoeObject aoe, Aoe.Event eventType) { }

    public virtual void OnDestroy(AoeObject aoe) { }
}
