namespace Skelmoor;

/// <summary>Strikes so hard that the road smokes.</summary>
[BehaviourOf(CreatureType.z_chopper)]
public sealed class ChopperBehaviour : ZombieBehaviour
{
    const float DustAhead = 35;

    protected override void OnAttackTriggered()
    {
        base.OnAttackTriggered();
        GameController.Instance.BattleEffects.SpawnDust(XYZ + new Vector3(DustAhead * MoveDirectionX, 0, 0));
    }
}
