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

    /// <summary>Also releases the event whenever a scene starts, because the icons of the last scene can't land any more.</summary>
    public void ReleaseOnSceneChange() => Game.Instance.SceneControllerChanged += _ => Release();

    public void Release()
    {
        bool isDue = isHeld && isPending;
        isHeld = false;
        isPending = false;

        if (isDue)
            raise();
    }
}
