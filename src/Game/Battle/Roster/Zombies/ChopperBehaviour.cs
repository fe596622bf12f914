namespace Skelmoor;

/// <summary>Raises dust from the road with each blow.</summary>
[BehaviourOf(CreatureType.z_chopper)]
public sealed class ChopperBehaviour : ZombieBehaviour
{
    const float DustOffsetX = 35;

    protected override void OnAttackTriggered()
    {
        base.OnAttackTriggered();
        GameController.Instance.BattleEffects.SpawnDust(XYZ + new Vector3(DustOffsetX * MoveDirectionX, 0, 0));
    }
}
