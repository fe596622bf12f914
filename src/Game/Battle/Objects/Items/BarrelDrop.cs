namespace Skelmoor;

/// <summary>A barrel that falls from the roof rack: it crushes whoever stands there, and then it stands there itself.</summary>
public sealed class BarrelDrop : Component
{
    /// <summary>So that the road feels it.</summary>
    const float ShakeSeconds = 0.3f, ShakeStrength = 0.6f;

    Spawner.SpawnInfo spawnInfo = null!;
    int eventCount;

    public CreatureType Type { get; private set; }

    public void InitSpawnable(Spawner.SpawnInfo info, CreatureType type)
    {
        (spawnInfo, Type) = (info, type);
        var animator = ThingBody.AddTo(Object, type);
        animator.Event += OnAnimationEvent;
        animator.Play(ClipData.HashSpawn, ClipData.StartTime);
    }

    void OnAnimationEvent()
    {
        eventCount++;
        if (eventCount == 1)
            OnBehindGround();
        else if (eventCount == 2)
            OnHitGround();
    }

    void OnBehindGround()
    {
        var at = Object.WorldPosition;
        var spawner = spawnInfo.Spawner!;
        SoundManager.TryPlayOn<SoundsBattle>(static it => it.BarrelHit());
        var effects = GameController.Instance.BattleEffects;
        effects.SpawnDust(at);
        effects.Shaker?.ShakeOnGroundHit(ShakeSeconds, ShakeStrength);
        float damage = spawner.UnitUpgradesProvider.GetItemParameterValue(Type, BattleItemUpgradeManager.UpgradeType.Damage, spawnInfo);
        int layer = spawner.Team == UnitTeam.Left ? BattleLayers.LeftTeamAttacker : BattleLayers.RightTeamAttacker;
        BoxColliderExplosion.Make(at, layer).Init(Type, (int)damage, overrideColliderSize: null, raiseZombieKilledByBarrel: true);
    }

    void OnHitGround()
    {
        var place = new SceneObject(Type.ToString()) { Position = Object.WorldPosition, Layer = Spawner.LayerOf(spawnInfo.Spawner!.Team) };
        place.Add(MakeThing()).Init(new Spawner.SpawnInfo
        {
            Spawner = spawnInfo.Spawner,
            SpawnedByUnit = spawnInfo.SpawnedByUnit,
            Options = spawnInfo.Options,
        });
        Object.Destroy();
    }

    BarrelBehaviour MakeThing() => Type switch
    {
        CreatureType.item_red_barrel => new RedBarrelBehaviour(),
        CreatureType.item_nitrogen => new NitrogenBehaviour(),
        _ => new BarrelBehaviour(),
    };
}
