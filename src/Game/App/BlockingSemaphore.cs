namespace Skelmoor;

/// <summary>
/// Turns something off while it has blockers: the first one turns it off, and when the last one is removed, it is turned on again.
/// </summary>
public sealed class BlockingSemaphore(Action blockAction, Action unblockAction)
{
    readonly HashSet<object> blockers = [];

    public bool IsBlocked => blockers.Count > 0;

    public void Block(object blocker)
    {
        if (!IsBlocked)
            blockAction();

        blockers.Add(blocker);
    }

    public void Unblock(object blocker)
    {
        if (blockers.Remove(blocker) && !IsBlocked)
            unblockAction();
    }

    public void SetBlocked(bool isBlocked, object blocker)
    {
        if (isBlocked)
            Block(blocker);
        else
            Unblock(blocker);
    }
}
