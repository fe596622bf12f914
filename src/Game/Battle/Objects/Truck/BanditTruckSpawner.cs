/*
 * Lets bandits out of the truck's door and hurts those whom the truck rams. The spawner connects
 * the door logic of its base class to the truck's door animation, whose event plays the sound and
 * triggers the door. The bumper works apart from it, through the footprint that CoAttackRun
 * enables for the drive forward.
 */
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The door of the bandits' truck. The <see cref="BanditSpawner"/> decides who gets off.</summary>
public sealed class BanditTruckSpawner : CarsDoorSpawner<BanditTruckController>
{
    AudioSource doorAudioSource = null!;

    public override float XPosUnderShooterFire => Object.WorldPosition.X;

    public void InitTruckSpawner(UnitTeam team, BanditTruckController truck)
    {
        doorAudioSource = Object.Add(new AudioSource { Group = SoundManager.BattleSoundGroup });
        InitDoorSpawner(new CarDoorInitOptions { Team = team, Car = truck, UnitUpgradesProvider = CreatureUpgradesProvider.Zero });
    }

    protected override void ResetDoorAnimator() => CarController.Door.Reset();

    protected override void PlayDoorAnimator() => CarController.Door.Restart();

    protected override bool IsDoorClipEnded() => CarController.Door.Ended;

    protected override void SubscribeOnDoorAnimationEvent() => CarController.Door.Event += DoorEvent;

    protected override void StartStateControlRoutine() => this.RunRoutineOnSceneObject(CoMain(), Segment.FixedStep);

    /// <summary>
    /// With the truck at depth 64, this gives a depth from about 29 to 36, and a place within about
    /// 3 of the door sideways.
    /// </summary>
    protected override Vector2 GetDoorSpawnXZ() => CarController.GetDoorXZ();

    void DoorEvent()
    {
        SoundManager.TryPlayOn<SoundsCommon>(it => it.PlayBusDoors(doorAudioSource, areDoorsOpen: false));
        DoorTriggered();
    }

    protected override CommonUnitBehaviour? SpawnFromDoor(CreatureType unit)
    {
        CarController.ShakeCarcassOnHit();
        return base.SpawnFromDoor(unit);
    }
}

/// <summary>Hits everybody whom the bandits' truck rams, with damage based on their remaining health and shield.</summary>
public sealed class BanditTruckBumper : Component
{
    protected override void OnCreate() => Object.Require<Footprint>().Entered += other =>
        Ram(other.Object.GetInParents<CommonBehaviour>());

    static void Ram(CommonBehaviour? target)
    {
        // What enters the footprint may have no unit above it, hence the null check; bases and the
        // dead are left alone.
        if (target is null or { Type: UnitType.Base } or { IsDead: true })
            return;

        // Nobody is named as the dealer. The blow points left, the way the truck drives when it
        // rams.
        AttackManager.DoAttack(dealer: null, target, CarBumper.GetDamageForTarget(target), DamageType.Melee, dmgDirX: -1, it =>
        {
            it.Critical = true;
            it.DamagePastShield = true;
        });
    }
}
