namespace Skelmoor;

/// <summary>One kind of area: its size, its duration and its effects.</summary>
/// <param name="HalfSize">half its width along the road, and half its depth</param>
/// <param name="LifeTime">in seconds, or <see cref="UntilRemoved"/></param>
/// <param name="IsTrackingUnits">whether the area looks for units inside once per second</param>
/// <param name="Effects">in the order in which they are notified</param>
public sealed record AoeTemplate(Vector2 HalfSize, float LifeTime, bool IsTrackingUnits, IReadOnlyList<AoeEffectEvents> Effects)
{
    public const float TargetsUpdateDelay = 1;

    /// <summary>A life time for areas that last until their owner removes them.</summary>
    public const float UntilRemoved = 0;

    /// <summary>How long the area's mark on the road is fully visible, and then how long it fades, in seconds.</summary>
    public float VisualLifeTime { get; init; }
    public float VisualFadeTime { get; init; }

    public bool IsHaveEffect<TEffect>() where TEffect : AoeEffectEvents => Effects.OfType<TEffect>().Any();
}

/// <summary>An effect of an area. One object serves all areas of a battle, so it must not store anything about them.</summary>
public abstract class AoeEffectEvents
{
    public virtual void OnInit(AoeObject aoe) { }

    /// <summary>Called for each unit or corpse that has entered the area since the last update.</summary>
    /// <param name="firstTime">whether it has never been in the area before</param>
    public virtual void OnTargetAppeared(AoeObject aoe, IBounds target, bool firstTime) { }

    /// <summary>Called once per second, after the area has found the units and corpses inside it.</summary>
    /// <param name="firstTime">whether this is the first update</param>
    public virtual void OnTargetsUpdated(AoeObject aoe, bool firstTime) { }

    public virtual void OnEventRaised(AoeObject aoe, Aoe.Event eventType) { }

    public virtual void OnDestroy(AoeObject aoe) { }
}
