namespace Skelmoor;

/// <summary>Falls on his face, wherever the blow came from.</summary>
[BehaviourOf(CreatureType.z_cop)]
public sealed class CopBehaviour : ZombieBehaviour
{
    public override Vector2 GetDieAnimationScaleX() => new(MoveDirectionX, 1);
}
