namespace Skelmoor.Engine;

/// <summary>
/// Plays a timeline: tracks that each set one thing depending on the time. It runs in fixed steps, because a timeline may spawn fighters.
/// </summary>
public sealed class Director : Component, IFixedStepHandler
{
    public enum PlayState { Stopped, Playing, Paused }

    readonly List<TimelineTrack> tracks = [];

    /// <summary>The times at which the clips of all tracks start and end.</summary>
    readonly SortedSet<double> edges = [];

    /// <summary>The last time at which the tracks were evaluated.</summary>
    double shownTime = double.NegativeInfinity;

    /// <summary>Raised when the timeline has ended or was stopped.</summary>
    public event Action Stopped = delegate { };

    public PlayState State { get; private set; }

    /// <summary>Seconds since the timeline's start. A change takes effect at the next step or <see cref="Evaluate"/>.</summary>
    public double Time { get; set; }

    /// <summary>Seconds until the end of the last clip.</summary>
    public double Duration => edges.Count == 0 ? 0 : edges.Max;

    /// <summary>Adds a track. Tracks are evaluated in the order in which they were added.</summary>
    public void Add(TimelineTrack track)
    {
        tracks.Add(track);
        edges.UnionWith(track.Edges);
    }

    /// <summary>Plays the timeline from its start, which is shown immediately.</summary>
    public void Play()
    {
        State = PlayState.Playing;
        Time = 0;
        shownTime = double.NegativeInfinity;
        Evaluate();
    }

    public void Pause()
    {
        if (State == PlayState.Playing)
            State = PlayState.Paused;
    }

    public void Resume()
    {
        if (State == PlayState.Paused)
            State = PlayState.Playing;
    }

    public void Stop()
    {
        if (State == PlayState.Stopped)
            return;

        State = PlayState.Stopped;
        Stopped();
    }

    public void OnFixedStep()
    {
        if (State != PlayState.Playing)
            return;

        Time += Clock.StepLength;
        Evaluate();

        if (State == PlayState.Playing && Time >= Duration)
            Stop();
    }

    /// <summary>
    /// Sets the tracks to <see cref="Time"/>. After a jump, each start and end of a clip on the way is evaluated in order. If one of them
    /// pauses the timeline, it stops there.
    /// </summary>
    public void Evaluate()
    {
        double target = Math.Min(Time, Duration);
        Time = target;

        var state = State;
        foreach (double edge in edges)
        {
            if (edge <= shownTime || edge >= target)
                continue;

            Show(edge);
            if (State != state || !IsActiveInScene)
                return;
        }

        Show(target);
    }

    void Show(double time)
    {
        shownTime = time;
        Time = time;
        for (int i = 0; i < tracks.Count && IsActiveInScene; i++)
            tracks[i].Evaluate(time);
    }
}
