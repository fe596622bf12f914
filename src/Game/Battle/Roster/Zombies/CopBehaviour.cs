namespace Skelmoor;

/// <summary>Always falls on his face, whichever side the blow came from.</summary>
[BehaviourOf(CreatureType.z_cop)]
public sealed class CopBehaviour : ZombieBehaviour
{
    public override Vector2 GetDieAnimationScaleX() => new(MoveDirectionX, 1);
}
