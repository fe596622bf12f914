namespace Skelmoor;

/// <summary>Every car that takes part in a battle.</summary>
public abstract class CommonCar : Component
{
    public enum State { Moving = 1, Waiting, Slows, MoveBack }

    public event Action CarSlowsFinished = delegate { };

    public virtual State CarState { get; set; } = State.Waiting;

    /// <summary>The base that it is.</summary>
    public abstract CommonBaseBehaviour CarBehaviour { get; }

    /// <summary>None if people don't leave by a door that is seen.</summary>
    public virtual FrameAnimation? Door => null;

    /// <summary>People leave by its door.</summary>
    public virtual bool HasSpawner => true;

    public void RaiseCarSlowsFinished() => CarSlowsFinished();

    public virtual bool IsInsideBus(float x, float z) => false;
}
