using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Spawns people through the door of a car, one each time it opens. The others wait inside.</summary>
public abstract class CarsDoorSpawner<T> : Spawner where T : CommonCar
{
    public class CarDoorInitOptions : InitOptions
    {
        public required CommonCar Car { get; init; }
    }

    public T CarController { get; private set; } = null!;

    /// <summary>The units that wait inside. Only their types are stored, because they get level and skin from their side.</summary>
    public Queue<CreatureType> SpawnQueue { get; } = [];

    /// <summary>Whether the car has arrived and people may get off.</summary>
    public bool DoorActive { get; private set; }

    protected void InitDoorSpawner(CarDoorInitOptions options)
    {
        Init(options);
        CarController = (T)options.Car;
        if (!CarController.HasSpawner)
            return;

        this.RunRoutineOnSceneObject(CoDoor(), Segment.FixedStep);
        // plays the waves, if this door has any
        StartStateControlRoutine();
        SubscribeOnDoorAnimationEvent();
    }

    /// <summary>Returns the door's clip to its start, which shuts the door at once. Not called at present.</summary>
    protected abstract void ResetDoorAnimator();
    protected abstract void PlayDoorAnimator();
    protected abstract bool IsDoorClipEnded();

    /// <summary>Makes the door's clip call <see cref="DoorTriggered"/> at the moment when the door is open.</summary>
    protected abstract void SubscribeOnDoorAnimationEvent();

    /// <summary>Starts <see cref="Spawner.CoMain"/>, which plays the waves, if this door has any.</summary>
    protected abstract void StartStateControlRoutine();
    protected abstract Vector2 GetDoorSpawnXZ();

    IEnumerator<float> CoDoor()
    {
        while (true)
        {
            if (!DoorActive || SpawnQueue.Count == 0)
            {
                yield return Timing.WaitForFrame;
                continue;
            }

            PlayDoorAnimator();
            do
                yield return Timing.WaitForFrame;
            while (!IsDoorClipEnded());
        }
    }

    // The visual type is enough, because the real one follows from it.
    protected override void AutoSpawn(Options options) => SpawnQueue.Enqueue(options.VisualType);

    /// <summary>Spawns the next unit. Called when the door is open.</summary>
    protected void DoorTriggered()
    {
        if (DoorActive && SpawnQueue.TryDequeue(out var unit))
            SpawnFromDoor(unit);
    }

    protected virtual CommonUnitBehaviour? SpawnFromDoor(CreatureType unit)
    {
        var position = GetDoorSpawnXZ();
        return SpawnUnit(new Options(unit, position.X, position.Y, Options.UnsetLevel) { FromDoor = true });
    }

    /// <summary>Lets units leave through the door from now on.</summary>
    public void Activate()
    {
        if (DoorActive)
            Log.Warning("DoorSpawner already activated");

        DoorActive = true;
    }

    /// <summary>Locks the door at once; units inside stay there.</summary>
    public virtual void LockDoorNow() => DoorActive = false;

    /// <summary>Stops the waves, and discards the units that wait inside.</summary>
    public override void Stop()
    {
        base.Stop();
        SpawnQueue.Clear();
    }

    public override void Restart()
    {
        // Discards the units of the last wave that are still inside.
        Stop();
        base.Restart();
    }
}
