using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// A part of the road that affects units: an explosion, burning ground, frost. Once per second it finds the units inside and notifies its
/// effects.
/// </summary>
public sealed class AoeObject : Component, IBounds
{
    /// <summary>Everybody who has ever been found in the area, except those who have died since.</summary>
    readonly HashSet<IBounds> visitors = [];
    List<IBounds> targetsInArea = [];

    /// <summary>The units and corpses found at the update before the last.</summary>
    List<IBounds> previousTargets = [];

    public AoeTemplate Template { get; private set; } = null!;

    /// <summary>How the unit or item that caused the area was spawned.</summary>
    public Spawner.SpawnInfo SpawnInfo { get; private set; } = null!;

    /// <summary>How long the area lasts, in seconds.</summary>
    public float LifeTime { get; private set; }

    /// <summary>Whether the area doesn't look for units yet, because the object that causes it is still in the air.</summary>
    public bool TargetsUpdaterStartDelayed { get; set; }

    /// <summary>The units and corpses found at the last update.</summary>
    public IReadOnlyList<IBounds> TargetsInArea => targetsInArea;

    public Vector3 XYZ => Object.WorldPosition;
    public Vector2 HalfSize => Template.HalfSize;
    public float Left => XYZ.X - HalfSize.X;
    public float Right => XYZ.X + HalfSize.X;
    public float Front => XYZ.Z - HalfSize.Y;
    public float Back => XYZ.Z + HalfSize.Y;

    /// <summary>Starts the area. Units inside are hurt within this call, unless <see cref="TargetsUpdaterStartDelayed"/> is set.</summary>
    public void Init(AoeTemplate template, Spawner.SpawnInfo spawnInfo)
    {
        if (Template != null)
            throw new InvalidOperationException("AoeObject template already not null");

        Template = template;
        SpawnInfo = spawnInfo;
        LifeTime = template.LifeTime;
        if (template.IsHaveEffect<AoeEffect_zoneFireDamage>() && RainEffect.Active)
            LifeTime = MathF.Min(LifeTime, RainEffect.TimeToStopBurning);
        if (LifeTime > 0)
            Object.DestroyAfter(LifeTime);

        foreach (var effect in template.Effects)
            effect.OnInit(this);

        GameController.Instance.UnitRegister.UnitDied += OnUnitDied;
        if (template.IsTrackingUnits)
            this.RunRoutineOnSceneObject(TargetsUpdater(), Segment.FixedStep);
    }

    protected override void OnDestroy()
    {
        if (GameController.Instance.Exists())
            GameController.Instance.UnitRegister.UnitDied -= OnUnitDied;

        foreach (var effect in Template.Effects)
            effect.OnDestroy(this);
    }

    void OnUnitDied(ICommonBehaviour unit)
    {
        // If the unit rises from its corpse, it counts as new.
        visitors.Remove(unit);
    }

    public void RaiseEvent(Aoe.Event eventType)
    {
        foreach (var effect in Template.Effects)
            effect.OnEventRaised(this, eventType);
    }

    /// <summary>Whether a unit or item touches the area.</summary>
    public bool IsObjectInZone(IBounds it) => it.Left <= Right && it.Right >= Left && IsObjectInVerticalMeleeZone(it);

    /// <summary>Whether a unit or item overlaps the area in depth, regardless of its position along the road.</summary>
    public bool IsObjectInVerticalMeleeZone(IBounds it) => it.Front <= Back && it.Back >= Front;

    IEnumerator<float> TargetsUpdater()
    {
        while (TargetsUpdaterStartDelayed)
            yield return Timing.WaitForFrame;

        bool firstTime = true;
        while (true)
        {
            UpdateTargets();
            foreach (var effect in Template.Effects)
                effect.OnTargetsUpdated(this, firstTime);

            firstTime = false;
            ReportNewTargets();
            yield return Timing.WaitForSeconds(AoeTemplate.TargetsUpdateDelay);
        }
    }

    void UpdateTargets()
    {
        // Swapping the lists avoids a new one for each update.
        (targetsInArea, previousTargets) = (previousTargets, targetsInArea);
        targetsInArea.Clear();
        targetsInArea.AddRange(GameController.Instance.UnitRegister.Units.Where(IsObjectInZone));
        targetsInArea.AddRange(GameController.Instance.CorpseManager.Corpses.Where(IsObjectInZone));
    }

    void ReportNewTargets()
    {
        foreach (var target in targetsInArea)
        {
            if (previousTargets.Contains(target))
                continue;

            bool isFirstVisit = visitors.Add(target);
            foreach (var effect in Template.Effects)
                effect.OnTargetAppeared(this, target, isFirstVisit);
        }
    }
}
