using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The Parish Pump: every now and then there is a bucket of water beside it, and each costs it a little of its health.</summary>
public sealed class GeneratorBehaviour : MachineBehaviour
{
    const int WaterPerDrop = 25;

    public override CreatureType CreatureType => CreatureType.item_generator;

    public override void Init(Spawner.SpawnInfo spawnInfo)
    {
        base.Init(spawnInfo);
        this.RunRoutineOnSceneObject(CoStates(), Segment.FixedStep);
    }

    IEnumerator<float> CoStates()
    {
        float interval = Parameter(BattleItemUpgradeManager.UpgradeType.SpawnSpeed);
        while (!IsDead)
        {
            yield return Timing.WaitForSeconds(interval);
            if (!IsDead && GameController.Instance.BattleState == GameController.BattleStateEnum.InProgress)
                Pump();
        }
    }

    void Pump()
    {
        var dice = GameController.Instance.Dice;
        FxLoot.Make(Object.WorldPosition + new Vector3(dice.Range(-8, 8), 0, dice.Range(-9, -1)), BattleLoot.InBattleItemType.Water, WaterPerDrop);
        WearOut(BattleParams.Instance.GeneratorOnSpawnDamage);
    }
}
