using Skelmoor.Engine;

namespace Skelmoor.Skedra;

/// <summary>The routines of one segment in the order of their start, and the segment's clock.</summary>
sealed class Lane(Segment segment)
{
    readonly List<Routine> routines = [];
    readonly List<Routine> resumed = [];
    double moment = -1;
    int settled;

    /// <summary>The time that the routines see: it moves once a step, so that all of a pass agree on it.</summary>
    public double Time { get; private set; }
    public float Delta { get; private set; }

    public double Now => segment switch
    {
        Segment.FixedStep => Clock.Fixed,
        Segment.Frame or Segment.LateFrame => Clock.Scaled,
        _ => Clock.Unscaled,
    };

    public IReadOnlyList<Routine> Routines => routines;

    public void Add(Routine routine)
    {
        Refresh();
        routines.Add(routine);
    }

    /// <summary>Lets a routine go on that was held for another one, at the end of the pass that runs or comes next.</summary>
    public void Resume(Routine routine) => resumed.Add(routine);

    void Refresh()
    {
        double current = segment == Segment.FixedStep ? Clock.Fixed : Clock.Frame;
        if (moment == current)
            return;
        moment = current;
        Delta = segment switch
        {
            Segment.FixedStep => Clock.Step,
            Segment.Frame or Segment.LateFrame => Clock.Delta,
            Segment.Slow when routines.Count > 0 => (float)(Now - Time),
            _ => Clock.UnscaledDelta,
        };
        Time = Now;
        // A routine that starts from now on takes the first step at once and must not get another one at the same time.
        settled = routines.Count;
    }

    /// <summary>Steps every routine that is due, then those that waited for one that has ended.</summary>
    public void Run()
    {
        if (routines.Count == 0)
            return;
        Refresh();
        int kept = 0, count = settled;
        for (int i = 0; i < count; i++)
        {
            var routine = routines[i];
            StepIfDue(routine);
            if (!routine.Ended)
                routines[kept++] = routine;
        }
        routines.RemoveRange(kept, count - kept);
        settled = kept;
        // The list grows while it is walked: a routine that ends here resumes those that waited for it in turn.
        for (int i = 0; i < resumed.Count; i++)
        {
            resumed[i].Release();
            StepIfDue(resumed[i]);
        }
        resumed.Clear();
    }

    void StepIfDue(Routine routine)
    {
        // A held routine is never due, and might wait for ever.
        if (routine is { Held: true, Owner.Destroyed: true })
            routine.Kill();
        if (Time > routine.Due && !routine.Held && !routine.Ended)
            Timing.StepGuarded(routine);
    }
}
