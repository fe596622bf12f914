namespace Skelmoor;

/// <summary>Bursts slightly when he dies, because another zombie climbs out of him at once.</summary>
[BehaviourOf(CreatureType.z_prisoner)]
public sealed class PrisonerBehaviour : ZombieBehaviour
{
    protected override void Die()
    {
        GameController.Instance.BattleEffects.SpawnSmallDeathExploson(XYZ);
        base.Die();
    }
}
