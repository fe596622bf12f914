using UpgradeType = Skelmoor.BattleItemUpgradeManager.UpgradeType;

namespace Skelmoor;

/// <summary>
/// An item from the roof rack that has health and can be attacked: a <see cref="BarrelBehaviour"/> or a <see cref="MachineBehaviour"/>.
/// </summary>
public abstract class DestructibleItem : CommonBaseBehaviour
{
    protected Animator Animator { get; private set; } = null!;
    protected Footprint Footprint { get; private set; } = null!;

    protected virtual float BarHeight => 44;

    protected virtual float MaxHealth => GetUpgradeValue(UpgradeType.HitPoints);

    protected override void OnCreate()
    {
        Animator = ItemBody.AddTo(Object, CreatureType);
        Footprint = Object.Add(new Footprint { Radius = Animator.Figure.Radius });
        BlinkMasks.Add(Animator.Object.Require<Renderer>());
    }

    /// <summary>Sets the item's side and health, and gives it a bar.</summary>
    public override void Init(Spawner.SpawnInfo spawnInfo)
    {
        base.Init(spawnInfo);
        Spawner.SetLayerByTeam(Team, Object);
        Creature = new CreatureInstance(UnitsManager.GetTemplate(CreatureType), spawnInfo);
        HealthPoints = new HealthPoints((int)MaxHealth, shieldMax: 0);

        var barPosition = new Vector3(0, BarHeight + ApplySpriteOffsetY.Get(Object.WorldDepth), 0);
        HealthBar = GameController.Instance.BattleEffects.CreateBaseBar(Object, barPosition, isEnemy: Team == UnitTeam.Right);
        HealthBar?.Init(HealthPoints, big: false);

        Type = UnitType.Support;
        GameController.Instance.UnitRegister.RegisterUnit(this);
    }

    /// <summary>Returns this upgrade's value at the item's level, which depends on its side.</summary>
    protected float GetUpgradeValue(UpgradeType type) =>
        SpawnInfo.Spawner.UnitUpgradesProvider.GetItemParameterValue(CreatureType, type, SpawnInfo);
}
