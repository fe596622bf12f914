namespace Skelmoor;

/// <summary>Gets up again as often as his row says, each time with half his health less.</summary>
[BehaviourOf(CreatureType.z_soldier)]
public sealed class SoldierBehaviour : UndeadBehaviour
{
    protected override float DeathDebuff => 0.5f;
}
