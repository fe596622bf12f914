namespace Skelmoor;

/// <summary>Closes the popup on the same object when the window is resized, because what the popup points at moves then.</summary>
sealed class ResizeCloser : Component
{
    protected override void OnEnable() => Screen.Resized += Close;

    protected override void OnDisable() => Screen.Resized -= Close;

    void Close()
    {
        Object.Require<CommonMenu>().RaiseMenuClosed();
        // A click that was meant for the popup mustn't press anything behind it.
        MenuManager.Instance.CurrentMenu?.IgnoreEarlyInput();
    }
}
