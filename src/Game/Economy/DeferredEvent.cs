namespace Skelmoor;

/// <summary>
/// News of a gain that may wait: while icons fly, bars don't show yet what they bring. Gains from meanwhile are told once, when they
/// land or with the next scene.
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
