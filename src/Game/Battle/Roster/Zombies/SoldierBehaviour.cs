namespace Skelmoor;

/// <summary>Rises again as often as configured. Each time costs half his health.</summary>
[BehaviourOf(CreatureType.z_soldier)]
public sealed class SoldierBehaviour : UndeadBehaviour
{
    protected override float DeathDebuff => 0.5f;
}
