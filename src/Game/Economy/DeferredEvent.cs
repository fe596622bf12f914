namespace Skelmoor;

/// <summary>
/// Tells of gains; while it is held, only once, when it is released. Flying icons hold it until they land or the next scene begins, for
/// bars don't show yet what they bring.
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
