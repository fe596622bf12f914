namespace Skelmoor;

/// <summary>A dodging shooter who only rolls over, almost on the spot.</summary>
[BehaviourOf(CreatureType.h_hero)]
public sealed class HeroBehaviour : DodgeableBehaviour
{
    protected override float LeapDistance => 16;
}
