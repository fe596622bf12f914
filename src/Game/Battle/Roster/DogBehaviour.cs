namespace Skelmoor;

/// <summary>Runs in zigzags across the road.</summary>
public sealed class DogBehaviour : ZombieBehaviour
{
    /// <summary>Sideways, as a share of the way forward.</summary>
    const float Slant = 0.25f;

    /// <summary>1 is away from the player, -1 towards him.</summary>
    int moveDirZ = 1;

    protected override void CustomZombieInit()
    {
        DenyFireDisintegration = true;
        moveDirZ = GameController.Instance.Dice.Direction();
    }

    protected override void WalkStep()
    {
        if (IsFrozen)
            return;
        float way = Creature!.Speed.MoverSpeed * Clock.Step;
        var at = XZ;
        XZ = at + new Vector2(way * MoveDirectionX, MathF.Abs(way) * moveDirZ * Slant);
        if (at.Y > GameController.RoadMaxZ)
            moveDirZ = -1;
        else if (at.Y < GameController.RoadMinZ)
            moveDirZ = 1;
    }

    protected override void PlayDeathSound() => SoundManager.TryPlayOn<SoundsBattle>(static it => it.DogZombieDeath());
}
