using Skelmoor.Engine;

namespace Skelmoor.Skedra;

/// <summary>Keeps the routines of one segment in the order of their start, and steps them by the segment's clock.</summary>
sealed class Lane(Segment segment)
{
    readonly List<Routine> routines = [];
    readonly List<Routine> resumed = [];
    double moment = -1;

    /// <summary>How many routines had started when the moment began. Later ones have taken its step already.</summary>
    int startedBefore;

    /// <summary>The time that the routines see. It moves once a step, so that all of them agree on it.</summary>
    public double Time { get; private set; }
    public float Delta { get; private set; }

    /// <summary>The segment's clock itself, which may have moved on from <see cref="Time"/>.</summary>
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

    /// <summary>Lets a routine go on after its wait for another one, once all others of its segment have been stepped.</summary>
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
        startedBefore = routines.Count;
    }

    /// <summary>Steps every routine that is due, then those that waited for one that has ended.</summary>
    public void Run()
    {
        if (routines.Count == 0)
            return;
        Refresh();
        int kept = 0;
        int count = startedBefore;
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
        startedBefore = kept;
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
