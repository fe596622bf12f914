namespace Skelmoor;

/// <summary>What all living have in common, those of the bus and the Toll.</summary>
public abstract class CommonHumanBehaviour : CommonUnitBehaviour
{
    public bool IsMoraleLow { get; private set; }

    public override void SpawnerInitialization(Spawner.SpawnInfo info)
    {
        base.SpawnerInitialization(info);
        InitHuman(info);
    }

    protected virtual void InitHuman(Spawner.SpawnInfo info)
    {
        Init(info);
        Creature = new CreatureInstance(UnitsManager.Instance.GetCreature(info.Options.RealType)!, info);
        Type = UnitType.Human;
        Randomizer = new UnitRandomizer();
        Mover.Init(this, Targeter, GameController.Instance.FireZonesTracker);
        Mover.LookAtDirection(info.Options.SpawnLookDirectionX > 0);
        BattleUnit.TrackSpeed(Creature.Speed);
        ClipIdle = BattleUnit.GetClip(ClipData.HashIdle);
        InitAnimationClips();
        GameController.Instance.UnitRegister.RegisterUnit(this);
        CreateHealthBar();
    }

    /// <summary>The battle is won and the bus wants to pass.</summary>
    public void MoveAwayFromBusWay() { }
}
