using Skelmoor.Engine;

namespace Skelmoor.Skedra;

public static class TimingBehaviourExtensions
{
    /// <summary>Starts a routine that ends with the component's scene object, or when that is switched off.</summary>
    public static RoutineHandle RunRoutineOnSceneObject(
        this Component behaviour, IEnumerator<float>? routine, Segment segment = Segment.Frame) =>
            Timing.RunRoutine(routine, segment, behaviour.Object);
}
