namespace Skelmoor;

/// <summary>A short impact on a part of the road, as when something heavy lands. It hits everybody who is there or enters.</summary>
public sealed class BoxColliderExplosion : Component, IFixedStepHandler
{
    /// <summary>Seconds for which the impact can hit.</summary>
    const float ExplosionTime = 0.1f;

    /// <summary>The ground that a barrel hits, along the road and across it.</summary>
    static readonly Vector2 defaultSize = new(52, 32);

    CreatureType itemId;
    int damageValue;
    bool raiseZombieKilledByBarrel;
    double end;

    /// <param name="layer">decides which units can be hit</param>
    public static BoxColliderExplosion Create(Vector3 position, int layer) =>
        new SceneObject("collider explosion") { Position = position, Layer = layer }.Add<BoxColliderExplosion>();

    /// <param name="itemId">credited with the damage</param>
    /// <param name="overrideColliderSize">the ground that is hit; null for the size of a barrel's</param>
    /// <param name="raiseZombieKilledByBarrel">whether quests count the zombies that it kills</param>
    public void Init(CreatureType itemId, int damage, Vector2? overrideColliderSize, bool raiseZombieKilledByBarrel)
    {
        this.itemId = itemId;
        damageValue = damage;
        this.raiseZombieKilledByBarrel = raiseZombieKilledByBarrel;
        end = Clock.Fixed + ExplosionTime;
        Object.Add(new Footprint { Size = overrideColliderSize ?? defaultSize }).Entered += OnEntered;

        var effects = GameController.Instance.BattleEffects.EffectsParent;
        BattleDebugEffects.ShowForDropArea(Object.WorldPosition, effects, autoKill: true, Color.FromHex("00ff00"));
    }

    public void OnFixedStep()
    {
        if (Clock.HasReached(end))
            Object.Destroy();
    }

    void OnEntered(Footprint other)
    {
        if (other.Object.GetInParents<CommonBehaviour>() is not { } target)
            return;

        int direction = target.XYZ.X > Object.WorldPosition.X ? 1 : -1;
        bool isKill = AttackManager.DoAttack(
            dealer: null, target, damageValue, DamageType.Melee, direction, it => it.DealerUnitId = itemId);
        if (isKill && raiseZombieKilledByBarrel && UnitsManager.IsZombie(target.CreatureType))
            Events.Instance.RaiseZombieKilledByBarrel();
    }
}
