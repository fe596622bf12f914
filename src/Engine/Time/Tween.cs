namespace Skelmoor.Engine;

/// <summary>
/// A change over time: a <see cref="Tweener"/> of one value, or a <see cref="Sequence"/> of tweens. It starts when created and runs until
/// it ends or is killed. <c>OnKill</c> is called in both cases, <c>OnComplete</c> only at the end.
/// </summary>
public abstract class Tween
{
    /// <summary>The number of loops of a tween that never ends.</summary>
    public const int Endless = -1;

    /// <summary>The value of <see cref="shownTime"/> before the first loop.</summary>
    const double NotStarted = -1;

    /// <summary>Seconds since the tween started, at its own speed and including its delay.</summary>
    double time;

    /// <summary>The time of the tween's clock at its last step.</summary>
    double lastStepTime = TweenClock.Frame.Now();

    /// <summary>The time that the tween currently shows, in seconds since its first loop began.</summary>
    double shownTime = NotStarted;

    /// <summary>Index of the current loop.</summary>
    int loop;

    /// <summary>Whether the starting value is recorded, which happens only once.</summary>
    bool isStartRecorded;

    /// <summary>Whether <see cref="Completed"/> was called at the end that the tween shows.</summary>
    bool hasNotifiedEnd;

    Action? onKill;

    protected Tween() => TweenRunner.Add(this);

    // Playback settings; see <see cref="TweenOptions"/>.
    internal TweenClock RunsOn { get; private set; } = TweenClock.Frame;
    internal double Delay { get; set; }
    internal int LoopCount { get; set; } = 1;
    internal bool IsYoyo { get; set; }
    internal bool KeepsAlive { get; set; }
    internal SceneObject? LinkedObject { get; set; }
    internal Action? Started { get; set; }
    internal Action? Updated { get; set; }
    internal Action? Completed { get; set; }

    /// <summary>Whether a sequence controls this tween.</summary>
    internal bool InSequence { get; set; }

    /// <summary>Whether the tween is in the list of <see cref="TweenRunner"/>.</summary>
    internal bool Listed { get; set; }

    public float TimeScale { get; set; } = 1;
    public bool Paused { get; private set; }

    /// <summary>Whether the tween hasn't been killed yet. Unless kept, it is killed at its end.</summary>
    public bool Alive { get; private set; } = true;

    public bool Finished => shownTime >= LoopsLength;

    /// <summary>Whether a kill callback is already set, perhaps by a waiting routine. There can only be one.</summary>
    public bool HasOnKill => onKill != null;

    /// <summary>The object that the tween moves; for a sequence, the first one.</summary>
    internal virtual SceneObject? Moved => LinkedObject;

    /// <summary>Duration of one loop, in seconds.</summary>
    internal abstract double Length { get; }

    internal double Total => Delay + LoopsLength;

    bool IsEndless => LoopCount < 0;

    double LoopsLength => IsEndless ? double.PositiveInfinity : Length * LoopCount;

    /// <summary>Whether the first loop has begun, so that the tween has changed something.</summary>
    bool HasBegun => shownTime >= 0;

    internal bool IsRunning => Alive && !Paused && !InSequence && !Finished;

    /// <summary>Records the starting value. Called once, when the first loop begins.</summary>
    private protected abstract void RecordStart();

    /// <summary>Shows the tween at this many seconds into a loop.</summary>
    private protected abstract void Show(double seconds);

    /// <summary>Returns to the start of a loop.</summary>
    private protected abstract void ReturnToStart();

    /// <summary>Kills the tweens that this one controls. Only a sequence has any.</summary>
    private protected virtual void KillParts() { }

    internal void SetClock(TweenClock clock)
    {
        RunsOn = clock;
        lastStepTime = clock.Now();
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
        Schedule();
    }

    /// <summary>Returns to the start. A paused tween stays there, a running one starts again.</summary>
    public void Rewind()
    {
        if (!Alive)
            return;

        time = 0;

        if (HasBegun)
        {
            shownTime = NotStarted;
            loop = 0;
            ReturnToStart();
        }

        Schedule();
    }

    void Schedule()
    {
        lastStepTime = RunsOn.Now();
        if (IsRunning)
            TweenRunner.Add(this);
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
        if (complete && !double.IsPositiveInfinity(LoopsLength))
        {
            Log.SafeInvoke(() => Seek(Total));
            // Seek does this too, unless a call on the way throws.
            NotifyEnd();
        }

        if (!Alive)
            return;

        Alive = false;
        if (onKill != null)
            Log.SafeInvoke(onKill);

        KillParts();
    }

    internal void Step(double now)
    {
        bool isLinkDestroyed = LinkedObject is { Destroyed: true };
        // Only endless tweens also end with the object that they moved. Something may wait for the end of others.
        bool isEndlessWithoutObject = IsEndless && Moved is { Destroyed: true };
        if (isLinkDestroyed || isEndlessWithoutObject)
        {
            Kill();
            return;
        }

        time += (now - lastStepTime) * TimeScale;
        lastStepTime = now;
        Seek(time);

        if (Finished && !KeepsAlive)
            Kill();
    }

    /// <summary>Shows the tween at this many seconds after its start, making all calls on the way.</summary>
    internal void Seek(double seconds)
    {
        double end = LoopsLength;
        double target = seconds - Delay;
        // Almost at the end or the start counts as there, so that the tween finishes, or starts, in this step.
        if (target > end - Clock.Tolerance)
            target = end;
        else if (Math.Abs(target) < Clock.Tolerance)
            target = 0;

        if (!Alive || target == shownTime)
            return;

        if (target < 0)
        {
            if (HasBegun)
                Rewind();

            return;
        }

        bool starts = !HasBegun;
        shownTime = target;
        hasNotifiedEnd = false;

        if (starts)
            Start();

        ShowLoopsUntil(target, isEnd: target == end);
        if (Alive)
            Updated?.Invoke();
        if (target == end)
            NotifyEnd();
    }

    void NotifyEnd()
    {
        // A callback in the last step may have already completed the tween by killing it.
        if (!Alive || hasNotifiedEnd)
            return;

        hasNotifiedEnd = true;
        if (Completed != null)
            Log.SafeInvoke(Completed);
    }

    void Start()
    {
        if (!isStartRecorded)
            RecordStart();

        isStartRecorded = true;
        Started?.Invoke();
    }

    /// <param name="isEnd">whether the target is the end of the last loop; never true for an endless tween</param>
    void ShowLoopsUntil(double target, bool isEnd)
    {
        double length = Length;
        int lastLoop = isEnd ? LoopCount - 1 : GetLoop(target);
        while (loop < lastLoop && Alive)
        {
            Show(IsLoopReversed ? 0 : length);
            loop++;
            if (!IsYoyo)
                ReturnToStart();
        }

        if (!Alive)
            return;

        loop = lastLoop;
        double seconds = isEnd ? length : Math.Min(target - loop * length, length);
        Show(IsLoopReversed ? length - seconds : seconds);
    }

    int GetLoop(double seconds)
    {
        // The boundary between two loops belongs to the first.
        return Length > Clock.Tolerance ? (int)((seconds - Clock.Tolerance) / Length) : 0;
    }

    bool IsLoopReversed => IsYoyo && loop % 2 == 1;
}
