namespace Skelmoor;

/// <summary>
/// Raises an event now or, while it is held, once on release. Flying icons hold it, so that bars don't show early what they bring.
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
