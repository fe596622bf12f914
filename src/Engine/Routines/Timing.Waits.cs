using Skelmoor.Engine;

namespace Skelmoor.Skedra;

/// <summary>What a routine can wait for. Each call returns a value that the routine must yield immediately.</summary>
public static partial class Timing
{
    /// <summary>Requests another step without waiting.</summary>
    const float Immediately = float.NaN;

    /// <summary>Always due. A routine on hold yields this to continue as soon as it is released.</summary>
    const float WhenReleased = -1;

    /// <summary>Waits until the next frame or step in which the segment's clock has advanced.</summary>
    public static float WaitForFrame => WaitUntil(context.Time, context.Time);

    public static float WaitForSeconds(float seconds)
    {
        // NaN would be taken for Immediately.
        double dueTime = context.Time + (float.IsNaN(seconds) ? 0 : seconds);
        // Slightly later, so that a wait that ends exactly on a step always continues in the following one.
        return WaitUntil(dueTime, dueTime + Clock.Tolerance);
    }

    /// <summary>Returns a time as a float to yield, and keeps the exact value for <see cref="Step"/>.</summary>
    static float WaitUntil(double dueTime, double exactDueTime)
    {
        context.LastYield = (float)dueTime;
        context.ExactYield = exactDueTime;
        return context.LastYield;
    }

    /// <summary>Waits in unscaled time, regardless of the segment.</summary>
    public static float WaitForSecondsRealtime(float seconds) => WaitFor(CoWaitUnscaled(Clock.Unscaled + seconds));

    static IEnumerator<float> CoWaitUnscaled(double time)
    {
        while (Clock.Unscaled < time)
            yield return WaitForFrame;
    }

    /// <summary>Waits until the routine is killed, or its scene object is destroyed or inactive.</summary>
    public static float WaitForever() => WaitUntilDone(never);

    sealed class Never : IOperation
    {
        public bool IsDone => false;
    }

    static readonly Never never = new();

    /// <summary>
    /// Starts a child routine on the caller's segment and scene object, and waits for it to end. It is killed with the caller. A child
    /// that ends in its first step doesn't cost the caller a frame.
    /// </summary>
    public static float WaitFor(IEnumerator<float> childRoutine) => WaitForChild(childRoutine, GetCaller().Owner);

    static float WaitForChild(IEnumerator<float> steps, SceneObject? owner)
    {
        var caller = GetCaller();
        // A routine that has killed itself still runs up to its next yield.
        if (caller.Ended)
            return WaitForFrame;

        var child = Start(steps, caller.Runner, owner, caller);
        return WaitUntilDone(new RoutineHandle(child));
    }

    static Routine GetCaller() =>
        context.Routine ?? throw new InvalidOperationException("WaitFor must be called by a routine started with RunRoutine");

    /// <summary>Waits until another routine has ended or was killed. This doesn't cost a frame if both are on the same segment.</summary>
    /// <param name="warnOnIssue">whether an empty handle throws; otherwise the caller waits for one frame</param>
    public static float WaitUntilDone(RoutineHandle handle, bool warnOnIssue = true)
    {
        if (handle.Routine is not { } awaitedRoutine)
        {
            if (warnOnIssue)
                throw new InvalidOperationException($"WaitUntilDone {handle}");

            return WaitForFrame;
        }

        if (awaitedRoutine.Ended)
            return Immediately;
        if (context.Routine is not { } caller || caller == awaitedRoutine)
            return WaitForFrame;

        awaitedRoutine.AddWaiter(caller);
        return WhenReleased;
    }

    /// <summary>Waits until the operation is done, which is checked at each step of the caller's segment.</summary>
    public static float WaitUntilDone(IOperation? operation)
    {
        if (context.Routine is { } caller)
            caller.AwaitedOperation = operation;

        return Immediately;
    }

    /// <summary>
    /// Waits until the tween has ended or was killed. Kills it if the caller's scene object is inactive or destroyed, or if the caller has
    /// none.
    /// </summary>
    public static float WaitFor(Tween tween)
    {
        var operation = new TweenWaitForKillInstruction(tween, GetCaller().Owner);
        // The child has no owner, so that it can still kill the tween when the caller's object is gone.
        return WaitForChild(CoWaitUntilDone(operation), owner: null);
    }

    static IEnumerator<float> CoWaitUntilDone(IOperation operation)
    {
        while (!operation.IsDone)
            yield return WaitForFrame;
    }
}
