namespace Skelmoor.Engine;

/// <summary>
/// A change that takes its time: a <see cref="Motion"/> of one value, or a <see cref="Sequence"/> of tweens. It runs from
/// its making on, until its end or until it is killed. Both are told by <c>OnKill</c>, the end alone by <c>OnComplete</c>.
/// </summary>
public abstract class Tween
{
    public const int Endless = -1;

    const double NotBegun = -1;

    double time;
    double lastStep = TweenClock.Frame.Now();
    double at = NotBegun;
    int round;
    bool begun;
    bool toldEnd;
    Action? onKill;

    protected Tween() => Tweens.Add(this);

    // How it runs; the options set it.
    internal TweenClock RunsOn { get; private set; }
    internal double Delay { get; set; }
    internal int Rounds { get; set; } = 1;
    internal bool TurnsBack { get; set; }
    internal bool Kept { get; set; }
    internal SceneObject? Tie { get; set; }
    internal Action? Started { get; set; }
    internal Action? Updated { get; set; }
    internal Action? Completed { get; set; }

    /// <summary>Part of a sequence, which moves it.</summary>
    internal bool Led { get; set; }

    /// <summary>Stands in the list of tweens that are stepped.</summary>
    internal bool Listed { get; set; }

    public float TimeScale { get; set; } = 1;
    public bool Paused { get; private set; }

    /// <summary>Not killed yet. A tween that isn't kept is killed at its end.</summary>
    public bool Alive { get; private set; } = true;

    public bool Finished => at >= Span;

    /// <summary>A tween tells only one listener of its end; a routine that waits for it is that listener.</summary>
    public bool HasOnKill => onKill != null;

    /// <summary>The first object that it moves.</summary>
    internal virtual SceneObject? Moved => Tie;

    /// <summary>Seconds of one round.</summary>
    internal abstract double Length { get; }

    internal double Total => Delay + Span;

    double Span => Rounds < 0 ? double.PositiveInfinity : Length * Rounds;

    internal bool Runs => Alive && !Paused && !Led && !Finished;

    /// <summary>Called once, when the first round begins: from now on the start is known.</summary>
    private protected abstract void Begin();

    private protected abstract void Show(double place);

    /// <summary>Shows the start again.</summary>
    private protected abstract void Return();

    private protected virtual void KillParts() { }

    internal void SetClock(TweenClock clock)
    {
        RunsOn = clock;
        lastStep = clock.Now();
    }

    internal void SetOnKill(Action action)
    {
        if (HasOnKill)
            throw new InvalidOperationException("OnKill is already defined");
        onKill = action;
    }

    public void Pause() => Paused = true;

    public void Play()
    {
        Paused = false;
        SetOut();
    }

    /// <summary>Back to the start, where a paused tween waits and a running one sets out again.</summary>
    public void Rewind()
    {
        if (!Alive)
            return;
        time = 0;
        if (at >= 0)
        {
            at = NotBegun;
            round = 0;
            Return();
        }
        SetOut();
    }

    void SetOut()
    {
        lastStep = RunsOn.Now();
        if (Runs)
            Tweens.Add(this);
    }

    /// <summary>Plays it from the start again; one that has ended must be kept for that.</summary>
    public void Restart()
    {
        Rewind();
        Play();
    }

    /// <param name="complete">jump to the end first, with all that is called on the way; an endless tween has none</param>
    public void Kill(bool complete = false)
    {
        if (complete && !double.IsPositiveInfinity(Span))
        {
            Log.Guard(() => Seek(Total));
            TellEnd();
        }
        if (!Alive)
            return;
        Alive = false;
        if (onKill != null)
            Log.Guard(onKill);
        KillParts();
    }

    internal void Step(double now)
    {
        // The end of an endless one is never waited for, so it needs no owner to kill it.
        if (Tie is { Destroyed: true } || Rounds < 0 && Moved is { Destroyed: true })
        {
            Kill();
            return;
        }
        time += (now - lastStep) * TimeScale;
        lastStep = now;
        Seek(time);
        if (Finished && !Kept)
            Kill();
    }

    /// <summary>Shows the tween as it is that many seconds after its start, and calls what lies between.</summary>
    internal void Seek(double seconds)
    {
        double span = Span;
        double goal = seconds - Delay;
        if (goal > span - Clock.Rounding)
            goal = span;
        else if (Math.Abs(goal) < Clock.Rounding)
            goal = 0;
        if (!Alive || goal == at)
            return;
        if (goal < 0)
        {
            if (at >= 0)
                Rewind();
            return;
        }
        bool starts = at < 0;
        at = goal;
        toldEnd = false;
        if (starts)
            Start();
        Walk(goal, goal == span);
        if (Alive)
            Updated?.Invoke();
        if (goal == span)
            TellEnd();
    }

    /// <summary>Once each time, also when a call on the last step kills the tween.</summary>
    void TellEnd()
    {
        if (!Alive || toldEnd)
            return;
        toldEnd = true;
        if (Completed != null)
            Log.Guard(Completed);
    }

    void Start()
    {
        if (!begun)
            Begin();
        begun = true;
        Started?.Invoke();
    }

    void Walk(double goal, bool toTheEnd)
    {
        double length = Length;
        // The moment between two rounds shows the end of the first.
        int last = toTheEnd ? Rounds - 1 : length > Clock.Rounding ? (int)((goal - Clock.Rounding) / length) : 0;
        while (round < last && Alive)
        {
            Show(RoundIsTurned ? 0 : length);
            round++;
            if (!TurnsBack)
                Return();
        }
        if (!Alive)
            return;
        round = last;
        double place = toTheEnd ? length : Math.Min(goal - round * length, length);
        Show(RoundIsTurned ? length - place : place);
    }

    bool RoundIsTurned => TurnsBack && round % 2 == 1;
}
