using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>A zombie that falls apart when it dies and releases three others.</summary>
[BehaviourOf(CreatureType.z_putrid)]
public sealed class PutridBehaviour : BurstingBehaviour
{
    const int ChildsSpawnOnDie = 3;
    const float SpawnIntervalSeconds = 0.2f;

    static readonly Vector2 spawnAreaHalfSize = new(35, 25);

    protected override void Die()
    {
        BattleUnit.ColorController.InstantHide();
        base.Die();
        // This zombie may be gone before the last of the three is out.
        GameController.Instance.RunRoutineOnSceneObject(CoExplodeAndSpawnChildren(), Segment.FixedStep);
    }

    /// <summary>Does nothing, because there is an explosion with each of the three zombies instead.</summary>
    protected override void OnDieAnimEvent() { }

    IEnumerator<float> CoExplodeAndSpawnChildren()
    {
        var children = new List<CommonBehaviour>();
        for (int strength = 1; strength <= ChildsSpawnOnDie; strength++)
        {
            SpawnExplosion(strength, ignoredTargets: children);
            if (SpawnOne() is { } child)
                children.Add(child);

            yield return Timing.WaitForSeconds(SpawnIntervalSeconds);
        }
    }

    CommonUnitBehaviour? SpawnOne()
    {
        var battle = GameController.Instance;
        var min = XZ - spawnAreaHalfSize;
        var max = XZ + spawnAreaHalfSize;
        var position = ZombieSpawner.ClampToRoadXZ(battle.Dice.Range(min.X, max.X), battle.Dice.Range(min.Y, max.Y));
        battle.BattleEffects.SpawnSmallDeathExploson(position);

        return SpawnInfo.Spawner.SpawnUnit(
            new Spawner.Options(CreatureType.z_rotten, position.X, position.Z, SpawnInfo.Options.Level)
            {
                ResurrectFrom = new CorpseManager.ResurrectFromInfo(new SkinnedCreature(CreatureType.z_putrid, Skin: 0)),
            });
    }
}
