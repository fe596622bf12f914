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
    /// The current step: its routine, and the time on its segment's clock. Floats become too coarse after a day of play, so the time that
    /// the last wait returned is stored twice: rounded, as the routine yields it, and exactly.
    /// </summary>
    record struct StepContext(Routine? Routine, double Time, float DeltaTime, float LastYield, double ExactYield);

    static SegmentRunner[] runners = CreateRunners();
    static StepContext context;

    /// <summary>Creates one runner for each valid segment, whose number is the runner's index.</summary>
    static SegmentRunner[] CreateRunners() =>
        [.. Enum.GetValues<Segment>().Where(it => it >= 0).Order().Select(it => new SegmentRunner(it))];

    /// <summary>The time on the running routine's segment.</summary>
    public static float LocalTime => (float)context.Time;

    /// <summary>The same as <see cref="LocalTime"/>, but not rounded.</summary>
    internal static double ExactTime => context.Time;

    public static float DeltaTime => context.DeltaTime;

    public static RoutineHandle CurrentRoutine => new(context.Routine);

    public static RoutineHandle RunRoutine(IEnumerator<float>? routine, SceneObject? sceneObject = null) =>
        RunRoutine(routine, Segment.Frame, sceneObject);

    /// <summary>Starts a routine and runs its first step. Does nothing if the routine is null.</summary>
    /// <param name="sceneObject">when this object is destroyed or inactive, the routine ends at its next step</param>
    public static RoutineHandle RunRoutine(IEnumerator<float>? routine, Segment segment, SceneObject? sceneObject = null)
    {
        if (routine == null || segment < 0 || (int)segment >= runners.Length)
            return default;

        return new(Start(routine, runners[(int)segment], sceneObject));
    }

    static Routine Start(IEnumerator<float> steps, SegmentRunner runner, SceneObject? owner, Routine? parent = null)
    {
        var routine = new Routine(steps, runner, owner);
        parent?.Child = routine;
        runner.Add(routine);

        // The caller may itself be a routine in the middle of a step.
        var caller = context;
        try
        {
            Step(routine);
        }
        catch
        {
            routine.Kill();
            throw;
        }
        finally
        {
            context = caller;
        }

        return routine;
    }

    /// <summary>Stops a routine and the children that it waits for. Returns false if it had already ended.</summary>
    public static bool KillRoutines(RoutineHandle handle) => handle.Routine?.Kill() ?? false;

    /// <summary>Stops all routines, including those waiting for another one.</summary>
    /// <returns>number of routines stopped</returns>
    public static int KillRoutines() => ChangeAll(routine => routine.Kill());

    /// <summary>Stops the routine in a variable, if any, and sets the variable to null.</summary>
    public static bool KillAndNull(ref RoutineHandle? handle)
    {
        var oldHandle = handle;
        handle = null;
        return oldHandle is { } it && KillRoutines(it);
    }

    /// <summary>Makes a change to every routine. Returns how many it affected.</summary>
    static int ChangeAll(Func<Routine, bool> change) => runners.SelectMany(runner => runner.Routines).Count(change);

    internal static void StepFixed() => Run(Segment.FixedStep);

    internal static void StepFrame()
    {
        if (Clock.Unscaled > runners[(int)Segment.Slow].Time + TimeBetweenSlowSteps)
            Run(Segment.Slow);

        Run(Segment.Frame);
        Run(Segment.Realtime);
    }

    internal static void StepLate() => Run(Segment.LateFrame);

    internal static void Reset()
    {
        KillRoutines();
        runners = CreateRunners();
        context = default;
    }

    static void Run(Segment segment)
    {
        runners[(int)segment].StepRoutines();
        // Code that runs between the steps doesn't belong to any routine.
        context.Routine = null;
    }

    internal static void SafeStep(Routine routine)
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
        double now = routine.Runner.Time;
        // No wait was called in this step yet. A routine that yields the current time itself gets its exact value, too.
        context = new(routine, now, routine.Runner.DeltaTime, LastYield: (float)now, ExactYield: now);

        // A pause, a lock or another routine may hold this one. An awaited operation doesn't, but is polled in every step.
        while (!routine.Held && routine.Steps is { } steps)
        {
            // Read before the owner is checked: if the owner is inactive, TweenWaitForKillInstruction kills its tween here.
            bool isWaiting = routine.AwaitedOperation is { IsDone: false };
            if (routine.IsOwnerInactive)
            {
                routine.Kill();
                return;
            }

            if (isWaiting)
            {
                // Asks again in the next step.
                routine.DueTime = now;
                return;
            }

            routine.AwaitedOperation = null;
            if (!steps.MoveNext())
            {
                routine.Kill();
                return;
            }

            // NaN requests another step immediately.
            float dueTime = steps.Current;
            if (float.IsNaN(dueTime))
                continue;

            // If the routine yielded the time that the last wait returned, use the exact one.
            routine.DueTime = dueTime == context.LastYield ? context.ExactYield : dueTime;
            return;
        }
    }
}
