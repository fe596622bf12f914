namespace Skelmoor;

/// <summary>One of the Sodden.</summary>
public class ZombieBehaviour : CommonUnitBehaviour
{
    public override bool Debuffable => false;

    public override void SpawnerInitialization(Spawner.SpawnInfo info)
    {
        base.SpawnerInitialization(info);
        Init(info);
        Creature = new CreatureInstance(UnitsManager.Instance.GetCreature(info.Options.RealType)!, info);
        Type = UnitType.Zombie;
        Randomizer = new UnitRandomizer();
        Mover.Init(this, Targeter, null);
        Mover.LookAtDirection(info.Options.SpawnLookDirectionX > 0);
        BattleUnit.TrackSpeed(Creature.Speed);
        ClipIdle = BattleUnit.GetClip(ClipData.HashIdle);
        InitAnimationClips();
        GameController.Instance.UnitRegister.RegisterUnit(this);
        CreateHealthBar();
    }
}
