namespace Skelmoor.Engine;

/// <summary>
/// A change that takes its time: a <see cref="Motion"/> of one value, or a <see cref="Sequence"/> of tweens. It runs as soon as it is made,
/// until its end or until it is killed. <c>OnKill</c> is called for both, <c>OnComplete</c> for the end alone.
/// </summary>
public abstract class Tween
{
    public const int Endless = -1;

    const double NotBegun = -1;

    /// <summary>Seconds since the tween set out, at its own speed and with its delay.</summary>
    double time;
    double lastStep = TweenClock.Frame.Now();

    /// <summary>What the tween shows now, in seconds since its first round began.</summary>
    double shown = NotBegun;
    int round;
    bool hasBegun;
    bool hasToldEnd;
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

    /// <summary>Whether a sequence moves this tween.</summary>
    internal bool Led { get; set; }

    /// <summary>Whether <see cref="Tweens"/> has it in its list.</summary>
    internal bool Listed { get; set; }

    public float TimeScale { get; set; } = 1;
    public bool Paused { get; private set; }

    /// <summary>Whether the tween hasn't been killed yet. A tween that isn't kept is killed at its end.</summary>
    public bool Alive { get; private set; } = true;

    public bool Finished => shown >= AllRounds;

    /// <summary>Whether somebody, perhaps a routine, waits for the end already. There can be only one.</summary>
    public bool HasOnKill => onKill != null;

    /// <summary>The object that it moves; of a sequence, the first one.</summary>
    internal virtual SceneObject? Moved => Tie;

    /// <summary>Seconds of one round.</summary>
    internal abstract double Length { get; }

    internal double Total => Delay + AllRounds;

    double AllRounds => Rounds < 0 ? double.PositiveInfinity : Length * Rounds;

    internal bool Runs => Alive && !Paused && !Led && !Finished;

    /// <summary>Notes where the tween starts. Called once, when the first round begins.</summary>
    private protected abstract void Begin();

    /// <summary>Shows the tween as it is this many seconds after a round's start.</summary>
    private protected abstract void Show(double seconds);

    /// <summary>Shows the start of a round again.</summary>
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

    /// <summary>Goes back to the start, where a paused tween waits and a running one sets out again.</summary>
    public void Rewind()
    {
        if (!Alive)
            return;
        time = 0;
        if (shown >= 0)
        {
            shown = NotBegun;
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

    /// <summary>Plays the tween from the start again. After its end that works only if it is kept.</summary>
    public void Restart()
    {
        Rewind();
        Play();
    }

    /// <summary>Ends the tween for good.</summary>
    /// <param name="complete">whether it jumps to its end first, with all calls on the way; an endless tween has no end</param>
    public void Kill(bool complete = false)
    {
        if (complete && !double.IsPositiveInfinity(AllRounds))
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
        // A sequence that isn't tied plays on without what it moved, for somebody may wait for its end. An endless one has none.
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

    /// <summary>Shows the tween as it is this many seconds after it set out, with all calls on the way.</summary>
    internal void Seek(double seconds)
    {
        double end = AllRounds;
        double goal = seconds - Delay;
        if (goal > end - Clock.Rounding)
            goal = end;
        else if (Math.Abs(goal) < Clock.Rounding)
            goal = 0;
        if (!Alive || goal == shown)
            return;
        if (goal < 0)
        {
            if (shown >= 0)
                Rewind();
            return;
        }
        bool starts = shown < 0;
        shown = goal;
        hasToldEnd = false;
        if (starts)
            Start();
        ShowRoundsUntil(goal, isEnd: goal == end);
        if (Alive)
            Updated?.Invoke();
        if (goal == end)
            TellEnd();
    }

    void TellEnd()
    {
        // A call on the last step may have told it already, by killing the tween with its end.
        if (!Alive || hasToldEnd)
            return;
        hasToldEnd = true;
        if (Completed != null)
            Log.Guard(Completed);
    }

    void Start()
    {
        if (!hasBegun)
            Begin();
        hasBegun = true;
        Started?.Invoke();
    }

    void ShowRoundsUntil(double goal, bool isEnd)
    {
        double length = Length;
        int lastRound = isEnd ? Rounds - 1 : RoundAt(goal);
        while (round < lastRound && Alive)
        {
            Show(IsRoundBackwards ? 0 : length);
            round++;
            if (!TurnsBack)
                Return();
        }
        if (!Alive)
            return;
        round = lastRound;
        double seconds = isEnd ? length : Math.Min(goal - round * length, length);
        Show(IsRoundBackwards ? length - seconds : seconds);
    }

    int RoundAt(double seconds)
    {
        // The moment between two rounds shows the end of the first.
        return Length > Clock.Rounding ? (int)((seconds - Clock.Rounding) / Length) : 0;
    }

    bool IsRoundBackwards => TurnsBack && round % 2 == 1;
}
