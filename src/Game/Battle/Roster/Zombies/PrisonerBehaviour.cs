namespace Skelmoor;

/// <summary>Bursts a little when he dies, because another zombie gets up out of him at once.</summary>
[BehaviourOf(CreatureType.z_prisoner)]
public sealed class PrisonerBehaviour : ZombieBehaviour
{
    protected override void Die()
    {
        GameController.Instance.BattleEffects.SpawnSmallDeathExploson(XYZ);
        base.Die();
    }
}
