namespace Skelmoor;

/// <summary>One page of a <see cref="WindowSwitchMenu"/>. It is active while at rest in the middle.</summary>
public abstract class CommonContent : Component
{
    /// <summary>Raised when the page's own close button is pressed.</summary>
    public event Action OnContentClosed = delegate { };

    public ISwipeHandler SwipeHandler { get; internal set; } = null!;
    public bool IsContentActive { get; private set; }

    public void Activate()
    {
        if (IsContentActive)
            return;

        IsContentActive = true;
        OnActivated();
    }

    public void Deactivate()
    {
        if (!IsContentActive)
            return;

        IsContentActive = false;
        OnDeactivated();
    }

    /// <param name="distance">0 in the middle, 1 at a neighbour's position</param>
    protected internal virtual void SetDistanceFromCenter(float distance) { }

    protected virtual void OnActivated() { }

    protected virtual void OnDeactivated() { }

    protected void OnClosePressed() => OnContentClosed();
}
