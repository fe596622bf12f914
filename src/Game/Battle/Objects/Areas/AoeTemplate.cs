namespace Skelmoor;

/// <summary>One kind of area: how large it is, how long it lasts, and what happens to units that stand in it.</summary>
/// <param name="HalfSize">half its width along the road, and half its depth</param>
/// <param name="LifeTime">in seconds; 0 lasts until the area is removed by its owner</param>
/// <param name="IsTrackingUnits">it looks for units inside, once a second</param>
/// <param name="Effects">in the order in which they are told</param>
public sealed record AoeTemplate(Vector2 HalfSize, float LifeTime, bool IsTrackingUnits, IReadOnlyList<AoeEffectEvents> Effects)
{
    public const float TargetsUpdateDelay = 1;

    /// <summary>For so many seconds what it leaves on the road is seen in full, and for how many it fades.</summary>
    public float VisualLifeTime { get; init; }
    public float VisualFadeTime { get; init; }

    public bool IsHaveEffect<TEffect>() where TEffect : AoeEffectEvents => Effects.OfType<TEffect>().Any();
}

/// <summary>Something that an area does. One serves all areas of a battle, so it remembers nothing of any.</summary>
public abstract class AoeEffectEvents
{
    public virtual void OnInit(AoeObject aoe) { }

    /// <param name="target">wasn't there at the last look</param>
    /// <param name="firstTime">has never been there</param>
    public virtual void OnTargetAppeared(AoeObject aoe, IBounds target, bool firstTime) { }

    /// <param name="firstTime">at the first look</param>
    public virtual void OnTargetsUpdated(AoeObject aoe, bool firstTime) { }

    public virtual void OnEventRaised(AoeObject aoe, Aoe.Event eventType) { }

    public virtual void OnDestroy(AoeObject aoe) { }
}
