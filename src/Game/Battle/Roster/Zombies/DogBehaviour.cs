namespace Skelmoor;

/// <summary>Runs in zigzags across the road.</summary>
[BehaviourOf(CreatureType.z_dog)]
public sealed class DogBehaviour : ZombieBehaviour
{
    /// <summary>Sideways movement, as a share of the forward movement.</summary>
    const float Slant = 0.25f;

    /// <summary>1 is away from the player, -1 towards him.</summary>
    int moveDirZ = 1;

    protected override void CustomZombieInit()
    {
        DenyFireDisintegration = true;
        ChooseRandomDir();
    }

    void ChooseRandomDir() => moveDirZ = GameController.Instance.Dice.Direction();

    protected override void WalkStep() => MoveForwardOffsetY(moveDirZ);

    /// <summary>Takes a step ahead and sideways. Beyond the kerb the dog turns, starting with the next step.</summary>
    void MoveForwardOffsetY(int dirZ)
    {
        if (IsFrozen)
            return;

        CheckDir();
        float distance = Creature.Speed.MoverSpeed * Clock.Step;
        XZ += new Vector2(distance * MoveDirectionX, MathF.Abs(distance) * dirZ * Slant);
    }

    void CheckDir()
    {
        if (XZ.Y > GameController.RoadMaxZ)
            moveDirZ = -1;
        else if (XZ.Y < GameController.RoadMinZ)
            moveDirZ = 1;
    }

    protected override void PlayDeathSound() => SoundManager.TryPlayAt<SoundsBattle>(XYZ, it => it.DogZombieDeath());
}
