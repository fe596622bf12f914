using Skelmoor.Engine;

namespace Skelmoor.Skedra;

/// <summary>
/// Runs routines: methods that run in steps and yield the time at which the next one is due. The first step runs within the call that
/// starts the routine. Main thread only.
/// </summary>
public static partial class Timing
{
    /// <summary>Real seconds between two steps of <see cref="Segment.Slow"/>.</summary>
    public const double TimeBetweenSlowSteps = 1 / 7.0;

    /// <summary>
    /// The current step: its routine, and the time on its segment's clock. Floats become too coarse after a day of play, so the last
    /// yielded time is also stored exactly.
    /// </summary>
    record struct Moment(Routine? Routine, double Time, float Delta, float LastYield, double ExactYield);

    static Lane[] lanes = MakeLanes();
    static Moment moment;

    static Lane[] MakeLanes() => [.. Enum.GetValues<Segment>().Where(it => it >= 0).Order().Select(it => new Lane(it))];

    /// <summary>The time on the running routine's segment.</summary>
    public static float LocalTime => (float)moment.Time;

    internal static double ExactTime => moment.Time;

    public static float DeltaTime => moment.Delta;

    public static RoutineHandle CurrentRoutine => new(moment.Routine);

    public static RoutineHandle RunRoutine(IEnumerator<float>? routine, SceneObject? sceneObject = null) =>
        RunRoutine(routine, Segment.Frame, sceneObject);

    /// <summary>Starts a routine and runs its first step. Does nothing if the routine is null.</summary>
    /// <param name="sceneObject">when this object is destroyed or inactive, the routine ends at its next step</param>
    public static RoutineHandle RunRoutine(IEnumerator<float>? routine, Segment segment, SceneObject? sceneObject = null)
    {
        if (routine == null || segment < 0 || (int)segment >= lanes.Length)
            return default;
        return new(Start(routine, lanes[(int)segment], sceneObject));
    }

    static Routine Start(IEnumerator<float> steps, Lane lane, SceneObject? owner, Routine? parent = null)
    {
        var started = new Routine(steps, lane, owner);
        parent?.Child = started;
        lane.Add(started);
        var caller = moment;
        try
        {
            Step(started);
        }
        catch
        {
            started.Kill();
            throw;
        }
        finally
        {
            moment = caller;
        }
        return started;
    }

    /// <summary>Stops a routine and the children that it waits for. Returns false if it had already ended.</summary>
    public static bool KillRoutines(RoutineHandle handle) => handle.Routine?.Kill() ?? false;

    /// <summary>Stops all routines, including those waiting for another one.</summary>
    /// <returns>number of routines stopped</returns>
    public static int KillRoutines() => All().Count(routine => routine.Kill());

    /// <summary>Stops the routine in a variable, if any, and sets the variable to null.</summary>
    public static bool KillAndNull(ref RoutineHandle? handle)
    {
        var killed = handle;
        handle = null;
        return killed is { } it && KillRoutines(it);
    }

    static IEnumerable<Routine> All() => lanes.SelectMany(lane => lane.Routines);

    internal static void StepFixed() => Run(Segment.FixedStep);

    internal static void StepFrame()
    {
        if (Clock.Unscaled > lanes[(int)Segment.Slow].Time + TimeBetweenSlowSteps)
            Run(Segment.Slow);
        Run(Segment.Frame);
        Run(Segment.Realtime);
    }

    internal static void StepLate() => Run(Segment.LateFrame);

    internal static void Reset()
    {
        KillRoutines();
        lanes = MakeLanes();
        moment = default;
    }

    static void Run(Segment segment)
    {
        lanes[(int)segment].Run();
        moment.Routine = null;
    }

    internal static void StepGuarded(Routine routine)
    {
        try
        {
            Step(routine);
        }
        catch (Exception error)
        {
            routine.Kill();
            Log.Exception(error);
        }
    }

    static void Step(Routine routine)
    {
        double now = routine.Lane.Time;
        moment = new(routine, now, routine.Lane.Delta, (float)now, now);
        while (!routine.Held && routine.Steps is { } steps)
        {
            if (routine.Awaited is { IsDone: false } && !routine.OwnerIsGone)
            {
                routine.Due = now;
                return;
            }
            routine.Awaited = null;
            if (routine.OwnerIsGone || !steps.MoveNext())
            {
                routine.Kill();
                return;
            }
            // NaN requests another step immediately.
            float due = steps.Current;
            if (float.IsNaN(due))
                continue;
            routine.Due = due == moment.LastYield ? moment.ExactYield : due;
            return;
        }
    }
}
