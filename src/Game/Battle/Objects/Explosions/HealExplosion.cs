namespace Skelmoor;

/// <summary>Heals each unit of one side that is on a part of the road, or enters it before the object is removed.</summary>
public sealed class HealExplosion : Component
{
    /// <summary>Half the depth of the ground that is healed.</summary>
    const float ColliderRadius = 20;

    const float ColliderLength = 130;

    /// <summary>Depth of the flat pictures: beneath all units, but over the stains on the road.</summary>
    const float GroundDepth = 198;

    Animator animator = null!;
    Action? onExploded;
    UnitTeam teamForHealing;
    int healValue;
    bool inited;

    /// <summary>Creates the pulse of a medkit, as its child. Call <see cref="Init"/> and <see cref="Explode"/> right afterwards.</summary>
    public static HealExplosion CreateUnder(SceneObject medkit) =>
        new SceneObject("heal explosion", medkit) { Position = new Vector3(0, 0, -0.01f), Layer = BattleLayers.AllAttacker }
            .Add<HealExplosion>();

    /// <summary>Creates a parent for a flat picture around an object on the road.</summary>
    internal static SceneObject CreateGroundObject(string name, SceneObject around) =>
        new(name, around) { Position = new Vector3(0, ApplySpriteOffsetY.Get(around.WorldDepth), GroundDepth - around.WorldDepth) };

    protected override void OnCreate()
    {
        var capsule = new Footprint { Size = new Vector2(ColliderLength - 2 * ColliderRadius, 0), Radius = ColliderRadius };
        Object.Add(capsule).Entered += OnEntered;

        var ring = CreateGroundObject("ring", Object);
        animator = ring.Add(new Animator { Figure = Figures.Get("fxHealPulse"), UpdateMode = UpdateMode.FixedStep });
        ring.Add<FigureRenderer>();
        animator.Play(ClipData.HashAction, ClipData.StartTime);
    }

    public void Init(UnitTeam teamForHealing, int healValue)
    {
        this.teamForHealing = teamForHealing;
        this.healValue = healValue;
        inited = true;
        HealMinivan();
    }

    /// <summary>Repairs the side's minivan if it stands here. A waiting car has no footprint that this one could touch.</summary>
    void HealMinivan()
    {
        float x = Object.WorldPosition.X;
        if (GameController.Instance.GetTeam(teamForHealing).Base is not MinivanBehaviour minivan)
            return;

        if (minivan.Left < x + ColliderLength / 2 && minivan.Right > x - ColliderLength / 2)
            minivan.Heal(healValue);
    }

    /// <param name="onExploded">
    /// called at the end of the ring's clip; it has to remove the object, which would otherwise keep healing
    /// </param>
    public void Explode(Action? onExploded)
    {
        EnsureInitialized();
        this.onExploded = onExploded;
        SoundManager.TryPlayAt<SoundsBattle>(Object.WorldPosition, it => it.UseMedkit());
        animator.Event += OnAnimationExplosionFinish;
    }

    void OnAnimationExplosionFinish()
    {
        animator.Event -= OnAnimationExplosionFinish;
        onExploded?.Invoke();
    }

    void OnEntered(Footprint other)
    {
        EnsureInitialized();
        if (other.Object.GetInParents<CommonBehaviour>() is { } unit && unit.Team == teamForHealing)
            unit.Heal(healValue);
    }

    void EnsureInitialized()
    {
        if (!inited)
            throw new InvalidOperationException("!inited");
    }
}
