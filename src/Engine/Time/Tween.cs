namespace Skelmoor.Engine;

/// <summary>
/// A change over time: a <see cref="Motion"/> of one value, or a <see cref="Sequence"/> of tweens. It starts when created and runs until
/// it ends or is killed. <c>OnKill</c> is called in both cases, <c>OnComplete</c> only at the end.
/// </summary>
public abstract class Tween
{
    public const int Endless = -1;

    const double NotBegun = -1;

    /// <summary>Seconds since the tween started, at its own speed and including its delay.</summary>
    double time;
    double lastStep = TweenClock.Frame.Now();

    /// <summary>The time that the tween currently shows, in seconds since its first round began.</summary>
    double shown = NotBegun;
    int round;
    bool hasBegun;
    bool hasToldEnd;
    Action? onKill;

    protected Tween() => Tweens.Add(this);

    // Playback settings; see <see cref="TweenOptions"/>.
    internal TweenClock RunsOn { get; private set; }
    internal double Delay { get; set; }
    internal int Rounds { get; set; } = 1;
    internal bool TurnsBack { get; set; }
    internal bool Kept { get; set; }
    internal SceneObject? Tie { get; set; }
    internal Action? Started { get; set; }
    internal Action? Updated { get; set; }
    internal Action? Completed { get; set; }

    /// <summary>Whether a sequence controls this tween.</summary>
    internal bool Led { get; set; }

    /// <summary>Whether the tween is in the list of <see cref="Tweens"/>.</summary>
    internal bool Listed { get; set; }

    public float TimeScale { get; set; } = 1;
    public bool Paused { get; private set; }

    /// <summary>Whether the tween hasn't been killed yet. Unless kept, it is killed at its end.</summary>
    public bool Alive { get; private set; } = true;

    public bool Finished => shown >= AllRounds;

    /// <summary>Whether a kill callback is already set, perhaps by a waiting routine. There can only be one.</summary>
    public bool HasOnKill => onKill != null;

    /// <summary>The object that the tween moves; for a sequence, the first one.</summary>
    internal virtual SceneObject? Moved => Tie;

    /// <summary>Duration of one round, in seconds.</summary>
    internal abstract double Length { get; }

    internal double Total => Delay + AllRounds;

    double AllRounds => Rounds < 0 ? double.PositiveInfinity : Length * Rounds;

    internal bool Runs => Alive && !Paused && !Led && !Finished;

    /// <summary>Records the starting value. Called once, when the first round begins.</summary>
    private protected abstract void Begin();

    /// <summary>Shows the tween at this many seconds into a round.</summary>
    private protected abstract void Show(double seconds);

    /// <summary>Returns to the start of a round.</summary>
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

    /// <summary>Returns to the start. A paused tween stays there, a running one starts again.</summary>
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

    /// <summary>Restarts the tween. This only works after its end if it is kept.</summary>
    public void Restart()
    {
        Rewind();
        Play();
    }

    /// <summary>Ends the tween permanently.</summary>
    /// <param name="complete">whether to jump to the end first, making all calls on the way; ignored for endless tweens</param>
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
        // An untied sequence continues without the object that it moved, because something may wait for its end. An endless one is killed.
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

    /// <summary>Shows the tween at this many seconds after its start, making all calls on the way.</summary>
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
        // A callback in the last step may have already completed the tween by killing it.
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
        // The boundary between two rounds belongs to the first.
        return Length > Clock.Rounding ? (int)((seconds - Clock.Rounding) / Length) : 0;
    }

    bool IsRoundBackwards => TurnsBack && round % 2 == 1;
}
