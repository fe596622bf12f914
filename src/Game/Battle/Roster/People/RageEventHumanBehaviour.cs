using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// A survivor who runs for the bus from the far end of the road and fights nobody. At the door he is safe, and is removed.
/// </summary>
[BehaviourOf(CreatureType.h_toadstool)]
public sealed class RageEventHumanBehaviour : CommonHumanBehaviour
{
    /// <summary>Distance of the survivor from the middle of the bus on the middle of the road, where he may speak.</summary>
    const float TalkDistance = 350;

    /// <summary>Distance of the survivor from the middle of the bus when the door opens, and when he is inside.</summary>
    const float DoorOpenDistance = 150, DoorDistance = 100;

    bool hasPassedMiddle, isDoorOpened;

    public event Action<RageEventHumanBehaviour> HumanAchievesBusDoor = delegate { };

    protected override bool IgnoresOrders => true;

    protected override void InitHuman(Spawner.SpawnInfo info)
    {
        base.InitHuman(info);
        Targeter.MoveDirectionX = -1;
        Targeter.FreeMoveDirectionX = -1;
        this.RunRoutineOnSceneObject(CoMain(), Segment.FixedStep);
    }

    protected override float CoNextAction()
    {
        var bus = GameController.Instance.LeftTeam.BattleBus;
        if (bus?.CarBehaviour is not { IsDead: false } busBase)
            return CoIdleForOneFixedStep();

        float distance = XZ.X - busBase.XZ.X;
        if (!hasPassedMiddle && distance < TalkDistance)
        {
            hasPassedMiddle = true;
            SpawnBalloon(UnitReplics.ReplicType.Rescue);
        }

        if (!isDoorOpened && distance < DoorOpenDistance)
        {
            isDoorOpened = true;
            // Opens the door and closes it again.
            bus.Door?.Restart();
        }

        if (distance > DoorDistance)
            return CoMoveToTarget(busBase);

        HumanAchievesBusDoor(this);
        Destroy();
        return Timing.WaitForFrame;
    }
}
