namespace Skelmoor;

/// <summary>A barrel that falls from the roof rack, crushes the units beneath it, and stays there as a barrel.</summary>
public sealed class BarrelDrop : Component, ISpawnable
{
    /// <summary>Creates the barrel that stays on the road after the fall.</summary>
    readonly Func<BarrelBehaviour> barrelInstance;

    Spawner.SpawnInfo spawnInfo = null!;

    /// <summary>How many events the falling clip has raised: the first at the impact, the second when the barrel lies still.</summary>
    int eventCount;

    BarrelDrop(CreatureType type, Func<BarrelBehaviour> barrelInstance)
    {
        Type = type;
        this.barrelInstance = barrelInstance;
    }

    public CreatureType Type { get; }

    /// <inheritdoc cref="BarrelBehaviour.IsBuffObject"/>
    public bool IsBuffObject { get; set; }

    public static BarrelDrop Create<TBarrel>(CreatureType type) where TBarrel : BarrelBehaviour, new() =>
        new(type, () => new TBarrel { Kind = type });

    protected override void OnCreate()
    {
        var animator = ItemBody.AddTo(Object, Type);
        animator.Event += OnAnimationEvent;
        animator.Play(ClipData.HashSpawn, ClipData.StartTime);
    }

    public void InitSpawnable(Spawner.SpawnInfo spawnInfo) => this.spawnInfo = spawnInfo;

    void OnAnimationEvent()
    {
        eventCount++;
        if (eventCount == 1)
            OnBehindGround();
        else if (eventCount == 2)
            OnHitGround();
    }

    /// <summary>Shows the landing, and hurts the units beneath the barrel.</summary>
    void OnBehindGround()
    {
        var position = Object.WorldPosition;
        var spawner = spawnInfo.Spawner;
        ItemBody.ShowLanding(position);

        float damage = spawner.UnitUpgradesProvider.GetItemParameterValue(Type, BattleItemUpgradeManager.UpgradeType.Damage, spawnInfo);
        int layer = spawner.Team == UnitTeam.Left ? BattleLayers.LeftTeamAttacker : BattleLayers.RightTeamAttacker;
        BoxColliderExplosion.Create(position, layer).Init(Type, (int)damage, overrideColliderSize: null, raiseZombieKilledByBarrel: true);
    }

    /// <summary>Replaces the falling barrel with one that can be attacked.</summary>
    void OnHitGround()
    {
        var barrel = new SceneObject(Type.ToString()) { Position = Object.WorldPosition }.Add(barrelInstance());
        barrel.IsBuffObject = IsBuffObject;
        // The price isn't passed on, because only people's prices are needed later.
        barrel.Init(
            new Spawner.SpawnInfo { Spawner = spawnInfo.Spawner, SpawnedByUnit = spawnInfo.SpawnedByUnit, Options = spawnInfo.Options });
        Object.Destroy();
    }
}
