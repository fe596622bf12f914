using Skelmoor.Engine;

namespace Skelmoor.Skedra;

public static class TimingBehaviourExtensions
{
    /// <summary>Starts a routine that ends when the component's scene object is destroyed or inactive.</summary>
    public static RoutineHandle RunRoutineOnSceneObject(
        this Component behaviour, IEnumerator<float>? routine, Segment segment = Segment.Frame) =>
            Timing.RunRoutine(routine, segment, behaviour.Object);
}
