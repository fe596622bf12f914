using Skelmoor.Engine;

namespace Skelmoor.Skedra;

/// <summary>
/// Runs routines: methods that do a step, yield the time at which the next one is due, and go on there.
/// The first step runs inside the call that starts them. Main thread only.
/// </summary>
public static partial class Timing
{
    /// <summary>Real seconds between two steps of <see cref="Segment.Slow"/>.</summary>
    public const double TimeBetweenSlowSteps = 1 / 7.0;

    /// <summary>
    /// The step that runs: its routine, and the time by the clock of its segment. After a day of play a float is too coarse for a time, so
    /// beside the last one to be yielded its exact value is kept.
    /// </summary>
    record struct Moment(Routine? Routine, double Time, float Delta, float LastYield, double ExactYield);

    static Lane[] lanes = MakeLanes();
    static Moment moment;

    static Lane[] MakeLanes() => [.. Enum.GetValues<Segment>().Where(it => it >= 0).Order().Select(it => new Lane(it))];

    /// <summary>The time of the running routine's segment.</summary>
    public static float LocalTime => (float)moment.Time;

    internal static double ExactTime => moment.Time;

    public static float DeltaTime => moment.Delta;

    public static RoutineHandle CurrentRoutine => new(moment.Routine);

    public static RoutineHandle RunRoutine(IEnumerator<float>? routine, SceneObject? sceneObject = null) =>
        RunRoutine(routine, Segment.Frame, sceneObject);

    /// <summary>Starts a routine and takes its first step. Without a routine nothing happens.</summary>
    /// <param name="sceneObject">ends the routine, at its next step, when it is destroyed or inactive</param>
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

    /// <summary>Stops a routine and the children that it waits for; false when it has ended before.</summary>
    public static bool KillRoutines(RoutineHandle handle) => handle.Routine?.Kill() ?? false;

    /// <summary>Stops all routines, also those that wait for another one.</summary>
    /// <returns>how many routines ran</returns>
    public static int KillRoutines() => All().Count(routine => routine.Kill());

    /// <summary>Stops the routine of a variable, if it holds one, and empties the variable.</summary>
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
            // "Not a number" asks for another step at once.
            float due = steps.Current;
            if (float.IsNaN(due))
                continue;
            routine.Due = due == moment.LastYield ? moment.ExactYield : due;
            return;
        }
    }
}
