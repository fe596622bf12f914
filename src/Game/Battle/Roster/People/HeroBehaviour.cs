namespace Skelmoor;

/// <summary>A dodging shooter who only turns over, almost on the spot.</summary>
[BehaviourOf(CreatureType.h_hero)]
public sealed class HeroBehaviour : DodgeableBehaviour
{
    protected override float LeapLength => 16;
}
