namespace Skelmoor;

/// <summary>Rises again as often as his row says, each time with half the health.</summary>
[BehaviourOf(CreatureType.z_soldier)]
public sealed class SoldierBehaviour : UndeadBehaviour
{
    protected override float DeathDebuff => 0.5f;
}
