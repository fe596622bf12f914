namespace Skelmoor;

/// <summary>
/// Raises an event immediately or, while it is held, once on release. Flying icons hold it so that bars don't update too early.
/// </summary>
public sealed class DeferredEvent(Action raise)
{
    bool isHeld;
    bool isPending;

    public void RaiseOrHold()
    {
        if (isHeld)
            isPending = true;
        else
            raise();
    }

    public void Hold() => isHeld = true;

    public void Release()
    {
        bool isDue = isHeld && isPending;
        isHeld = false;
        isPending = false;
        if (isDue)
            raise();
    }
}
