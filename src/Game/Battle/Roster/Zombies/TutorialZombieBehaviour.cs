namespace Skelmoor;

/// <summary>A zombie for practice, which neither walks nor attacks.</summary>
[BehaviourOf(CreatureType.z_freehugs)]
public sealed class TutorialZombieBehaviour : ZombieBehaviour
{
    protected override void InitCommonZombie(Spawner.SpawnInfo spawnInfo)
    {
        base.InitCommonZombie(spawnInfo);
        Creature.Agility = 0;
        Creature.Aggression = 0;
    }
}
