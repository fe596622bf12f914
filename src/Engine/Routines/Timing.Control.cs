using Skelmoor.Engine;

namespace Skelmoor.Skedra;

/// <summary>Delayed and repeated calls, and pausing of routines.</summary>
public static partial class Timing
{
    /// <param name="cancelWith">the action doesn't run if this object is destroyed or inactive by then</param>
    public static RoutineHandle CallDelayed(float delay, Action? action, SceneObject? cancelWith = null, Segment segment = Segment.Frame)
    {
        return RunRoutine(action == null ? null : CoDelay(delay, action), segment, cancelWith);
    }

    static IEnumerator<float> CoDelay(float delay, Action action)
    {
        yield return WaitForSeconds(delay);
        action();
    }

    /// <summary>Runs the action at every step of the segment until the time frame is over.</summary>
    public static RoutineHandle CallContinuously(float timeframe, Action? action, Segment segment = Segment.Frame,
        SceneObject? sceneObject = null, Action? onDone = null) =>
            CallPeriodically(timeframe, period: 0, action, segment, sceneObject, onDone);

    /// <summary>
    /// Runs the action once per period during the time frame. The first call comes after one period, the last one up to a period after the
    /// time frame.
    /// </summary>
    public static RoutineHandle CallPeriodically(float timeframe, float period, Action? action, Segment segment = Segment.Frame,
        SceneObject? sceneObject = null, Action? onDone = null)
    {
        return RunRoutine(action == null ? null : CoRepeat(timeframe, period, action, onDone), segment, sceneObject);
    }

    static IEnumerator<float> CoRepeat(float timeframe, float period, Action action, Action? onDone)
    {
        double end = ExactTime + timeframe + Clock.Tolerance;
        while (ExactTime <= end)
        {
            yield return WaitForSeconds(period);
            action();
        }

        onDone?.Invoke();
    }

    /// <summary>Pauses a routine until it is resumed. The pause doesn't count towards its wait.</summary>
    public static bool PauseRoutines(RoutineHandle handle) => handle.Routine?.SetPause(true) ?? false;

    public static bool ResumeRoutines(RoutineHandle handle) => handle.Routine?.SetPause(false) ?? false;

    /// <returns>number of routines that weren't paused before</returns>
    public static int PauseRoutines() => ChangeAll(routine => routine.SetPause(true));

    public static int ResumeRoutines() => ChangeAll(routine => routine.SetPause(false));

    /// <summary>Holds a running routine until every key that locked it has been unlocked.</summary>
    public static bool LockRoutine(RoutineHandle handle, object key) => handle.Routine?.Lock(key) ?? false;

    public static bool UnlockRoutine(RoutineHandle handle, object key) => handle.Routine?.Unlock(key) ?? false;
}
