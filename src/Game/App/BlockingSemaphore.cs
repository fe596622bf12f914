namespace Skelmoor;

/// <summary>
/// Switches something off while anybody blocks it: the first blocker switches it off, the last one to leave switches it on again.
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
