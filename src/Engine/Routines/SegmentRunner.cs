using Skelmoor.Engine;

namespace Skelmoor.Skedra;

/// <summary>Runs the routines of one segment, in the order in which they were started, on the segment's clock.</summary>
sealed class SegmentRunner(Segment segment)
{
    readonly List<Routine> routines = [];

    /// <summary>The routines whose awaited routine has ended. They continue at the end of this step or in the next one.</summary>
    readonly List<Routine> resumeQueue = [];

    /// <summary>The step or frame for which the time was last refreshed.</summary>
    double refreshedAt = -1;

    /// <summary>Number of routines that had started before this step. Later ones have already taken it.</summary>
    int countBeforeStep;

    /// <summary>The time that the routines see. It only changes between steps, so that they all see the same.</summary>
    public double Time { get; private set; }
    public float DeltaTime { get; private set; }

    /// <summary>Returns the segment's actual time, which may be ahead of <see cref="Time"/>.</summary>
    public double GetSegmentTime() => segment switch
    {
        Segment.FixedStep => Clock.Fixed,
        Segment.Frame or Segment.LateFrame => Clock.Scaled,
        _ => Clock.Unscaled,
    };

    public IReadOnlyList<Routine> Routines => routines;

    public void Add(Routine routine)
    {
        UpdateTimeValues();
        routines.Add(routine);
    }

    /// <summary>Continues a routine that waited for another one, after all others of its segment have run.</summary>
    public void QueueResume(Routine routine) => resumeQueue.Add(routine);

    void UpdateTimeValues()
    {
        double current = segment == Segment.FixedStep ? Clock.Fixed : Clock.Frame;
        if (refreshedAt == current)
            return;

        refreshedAt = current;

        DeltaTime = segment switch
        {
            Segment.FixedStep => Clock.Step,
            Segment.Frame or Segment.LateFrame => Clock.DeltaTime,
            // Without routines, the last step may be long ago.
            Segment.Slow when routines.Count > 0 => (float)(GetSegmentTime() - Time),
            _ => Clock.UnscaledDeltaTime,
        };

        Time = GetSegmentTime();

        // Routines started from now on take their first step immediately, and mustn't run again in this one.
        countBeforeStep = routines.Count;
    }

    /// <summary>Runs every routine that is due, then those whose awaited routine has ended.</summary>
    public void StepRoutines()
    {
        if (routines.Count == 0)
            return;

        UpdateTimeValues();

        int kept = 0;
        int count = countBeforeStep;
        for (int i = 0; i < count; i++)
        {
            var routine = routines[i];
            StepIfDue(routine);

            if (routine.Ended)
                continue;

            routines[kept] = routine;
            kept++;
        }

        routines.RemoveRange(kept, count - kept);
        countBeforeStep = kept;

        // The list may grow during the loop, because a routine that ends here resumes those waiting for it.
        for (int i = 0; i < resumeQueue.Count; i++)
        {
            resumeQueue[i].Release();
            StepIfDue(resumeQueue[i]);
        }

        resumeQueue.Clear();
    }

    void StepIfDue(Routine routine)
    {
        // A held routine is never due, so it would stay forever.
        if (routine is { Held: true, Owner.Destroyed: true })
            routine.Kill();
        if (Time > routine.DueTime && !routine.Held && !routine.Ended)
            Timing.SafeStep(routine);
    }
}
