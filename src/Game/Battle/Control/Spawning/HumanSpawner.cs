using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Spawns people through the door of the player's bus. They are paid for when they are hired, and get off when the door opens.
/// </summary>
public sealed class HumanSpawner : CarsDoorSpawner<CommonCar>
{
    public sealed class HumanSpawnerInitOptions : CarDoorInitOptions
    {
        public required WaterManager WaterManager { get; init; }
    }

    /// <summary>Distance from the bus to the line of <see cref="XPosUnderShooterFire"/>.</summary>
    const float FireLineOffset = 156;

    /// <summary>The area where people get off: how far it begins behind the door, its width, and its depths on the road.</summary>
    const float ExitAreaStart = 13, ExitAreaWidth = 30, ExitAreaMinZ = 52, ExitAreaMaxZ = 64;

    /// <summary>Where a person who hops down from the doorway lands, relative to the door.</summary>
    const float LandingOffset = -2;

    AudioSource doorAudio = null!;

    /// <summary>Whether the door must stay open the next time it opens.</summary>
    bool isDoorHoldRequested;

    public WaterManager WaterManager { get; private set; } = null!;
    public override float XPosUnderShooterFire => Object.WorldPosition.X + FireLineOffset;

    public void InitHumanSpawner(HumanSpawnerInitOptions options)
    {
        WaterManager = options.WaterManager;
        doorAudio = Object.Add(new AudioSource { Group = SoundManager.BattleSoundGroup });
        InitDoorSpawner(options);
    }

    /// <summary>Takes the unit's price and queues it at the door. The caller has checked that there is enough water or rage.</summary>
    public void SpawnFromDoorAndPay(CreatureType unitId)
    {
        SpendResources(unitId);
        SpawnQueue.Enqueue(unitId);
    }

    /// <summary>Takes the price, in water or rage, and drops an item or a parachutist at this place.</summary>
    public SceneObject? SpawnActionForWater(CreatureType unitId, Vector3 position)
    {
        SpendResources(unitId);
        return SpawnAction(unitId, position);
    }

    public void SpendResources(CreatureType unitId) =>
        WaterManager.SpendResources(GameController.Instance.GetTeam(Team).CostManager.GetCost(unitId));

    protected override void PlayDoorAnimator()
    {
        if (CarController.Door is not { } door)
            return;

        door.Restart();
        SoundManager.TryPlayOn<SoundsCommon>(it => it.PlayBusDoors(doorAudio, areDoorsOpen: true));
    }

    /// <summary>Opens the door for the driver. It closes by itself.</summary>
    public void OpenDoorForDriver()
    {
        // The driver also gets out after the fight, when its sounds fade out.
        if (!GameController.Instance.IsInProgress)
            SoundManager.SetMasterMixerGroupToSource(doorAudio);

        PlayDoorAnimator();
    }

    /// <summary>Whether the door is held open for people who get on.</summary>
    public bool IsDoorHeldOpen { get; private set; }

    /// <summary>Holds the door open until <see cref="CloseDoor"/>. Call it in each step: a closing door finishes first.</summary>
    public void HoldDoorOpen()
    {
        isDoorHoldRequested = true;
        // The sounds of the fight fade out now, but this one mustn't.
        SoundManager.SetMasterMixerGroupToSource(doorAudio);

        bool isDoorIdle = CarController.Door is { } door && (!door.Playing || door.Ended);
        if (isDoorIdle && !IsDoorHeldOpen)
            PlayDoorAnimator();
    }

    public void CloseDoor()
    {
        isDoorHoldRequested = false;
        if (!IsDoorHeldOpen)
            return;

        IsDoorHeldOpen = false;
        CarController.Door!.Playing = true;
        PlayDoorCloseSound();
    }

    protected override void ResetDoorAnimator() => CarController.Door?.Reset();

    protected override bool IsDoorClipEnded() => CarController.Door?.Ended ?? true;

    protected override void SubscribeOnDoorAnimationEvent()
    {
        if (CarController.Door is { } door)
            door.Event += OnDoorOpened;
    }

    void OnDoorOpened()
    {
        if (isDoorHoldRequested)
        {
            IsDoorHeldOpen = true;
            CarController.Door!.Playing = false;
            return;
        }

        // The rest of the clip closes the door again.
        PlayDoorCloseSound();
        DoorTriggered();
    }

    void PlayDoorCloseSound() => SoundManager.TryPlayOn<SoundsCommon>(it => it.PlayBusDoors(doorAudio, areDoorsOpen: false));

    protected override void StartStateControlRoutine() => this.RunRoutineOnSceneObject(CoMain(), Segment.FixedStep);

    /// <summary>Spawns the unit. It is drawn in the doorway at first, and catches up with its real position in its first steps.</summary>
    protected override CommonUnitBehaviour? SpawnFromDoor(CreatureType unit)
    {
        var person = base.SpawnFromDoor(unit);
        if (person == null || CarController.Door == null)
            return person;

        if (BattleEffects.IsShown)
            person.Object.Add(new DoorwayMask { DoorX = CarController.DoorX, Person = person.BattleUnit });

        float landingX = CarController.DoorX + LandingOffset * TeamToDir(Team);
        person.BattleUnit.VisualOffset = new Vector2(landingX - person.XZ.X, 0);
        return person;
    }

    protected override Vector2 GetDoorSpawnXZ()
    {
        if (CarController.Door == null)
            return new Vector2(Object.WorldPosition.X, Object.WorldPosition.Z);

        var dice = GameController.Instance.Dice;
        int direction = TeamToDir(Team);
        float x = CarController.DoorX - ExitAreaStart * direction + dice.Range(0, ExitAreaWidth) * direction;
        return new Vector2(x, dice.Range(ExitAreaMinZ, ExitAreaMaxZ));
    }
}
