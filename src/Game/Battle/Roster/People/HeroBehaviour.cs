namespace Skelmoor;

/// <summary>Leaps aside as the landlady does, but turns over on the spot.</summary>
[BehaviourOf(CreatureType.h_hero)]
public sealed class HeroBehaviour : DodgeableBehaviour
{
    protected override float LeapLength => 16;
}
