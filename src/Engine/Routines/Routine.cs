using Skelmoor.Engine;

namespace Skelmoor.Skedra;

/// <summary>A running routine: its steps, when the next one is due, and which routines wait for it.</summary>
sealed class Routine(IEnumerator<float> steps, SegmentRunner runner, SceneObject? owner)
{
    static int lastId;

    /// <summary>The routines that wait for this one.</summary>
    List<Routine>? waiters;

    /// <summary>The keys that lock this routine.</summary>
    List<object>? locks;

    /// <summary>How many holds are in force: the pause, each lock, and the routine that this one waits for.</summary>
    int holdCount;

    /// <summary>When the first of these holds began, on the segment's clock.</summary>
    double heldSince;

    public int Id { get; } = ++lastId;
    public SegmentRunner Runner { get; } = runner;
    public SceneObject? Owner { get; } = owner;

    /// <summary>Null once the routine has ended, so that a handle doesn't keep the objects used by its steps in memory.</summary>
    public IEnumerator<float>? Steps { get; private set; } = steps;

    /// <summary>The next step runs when the segment's clock has passed this time.</summary>
    public double DueTime { get; set; }

    /// <summary>The routine that this one started and waits for. It is killed with this one.</summary>
    public Routine? Child { get; set; }

    /// <summary>The operation that must finish before the next step.</summary>
    public IOperation? AwaitedOperation { get; set; }

    public bool Paused { get; private set; }

    public bool Ended => Steps == null;

    /// <summary>Whether a pause, a lock or another routine holds this one.</summary>
    public bool Held => holdCount > 0;
    public bool IsOwnerInactive => Owner is { ActiveInTree: false } or { Destroyed: true };

    /// <summary>Stops the routine and its children, and resumes the routines waiting for it.</summary>
    /// <returns>whether it was still running</returns>
    public bool Kill()
    {
        if (Ended)
            return false;

        Steps = null;
        AwaitedOperation = null;

        if (waiters != null)
        {
            // Their runners release them, after all other routines of the segment.
            foreach (var waiter in waiters)
                waiter.Runner.QueueResume(waiter);

            waiters = null;
        }

        Child?.Kill();
        Child = null;
        return true;
    }

    /// <summary>Holds another routine until this one ends.</summary>
    public void AddWaiter(Routine waiter)
    {
        (waiters ??= []).Add(waiter);
        waiter.Hold();
    }

    /// <returns>whether that changed anything</returns>
    public bool SetPause(bool paused)
    {
        if (Ended || Paused == paused)
            return false;

        Paused = paused;

        if (paused)
            Hold();
        else
            Release();

        return true;
    }

    /// <returns>whether the routine is still running</returns>
    public bool Lock(object key)
    {
        if (Ended)
            return false;

        locks ??= [];
        if (locks.Contains(key))
            return true;

        locks.Add(key);
        Hold();
        return true;
    }

    /// <returns>whether this key had locked the routine</returns>
    public bool Unlock(object key)
    {
        bool wasLocked = !Ended && locks != null && locks.Remove(key);
        if (!wasLocked)
            return false;

        Release();
        return true;
    }

    void Hold()
    {
        if (holdCount == 0)
            heldSince = Runner.GetSegmentTime();

        holdCount++;
    }

    /// <summary>Releases one hold. Time spent on hold doesn't count towards an interrupted wait.</summary>
    public void Release()
    {
        holdCount--;
        if (holdCount == 0 && DueTime > heldSince)
            DueTime += Runner.GetSegmentTime() - heldSince;
    }
}
