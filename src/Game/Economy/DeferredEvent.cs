namespace Skelmoor;

/// <summary>
/// Raises an event immediately or, while it is held, once on release. Flying icons hold it so that bars don't update too early.
/// </summary>
public sealed class DeferredEvent(Action tell)
{
    bool isHeld;
    bool isOwed;

    public void RaiseOrHold()
    {
        if (isHeld)
            isOwed = true;
        else
            tell();
    }

    public void Hold() => isHeld = true;

    public void Release()
    {
        bool isDue = isHeld && isOwed;
        isHeld = false;
        isOwed = false;
        if (isDue)
            tell();
    }
}
