namespace Skelmoor;

/// <summary>Scales the canvas on the same object by the interface's zoom, a whole number that depends on the window's size.</summary>
public sealed class CanvasHUDScaler : Component
{
    protected override void OnCreate()
    {
        Apply();
        if (Game.Instance.Exists())
            Game.Instance.ScreenResizing += Apply;
    }

    protected override void OnDestroy()
    {
        if (Game.Instance.Exists())
            Game.Instance.ScreenResizing -= Apply;
    }

    void Apply()
    {
        if (Object.Get<Canvas>() is { } canvas)
            canvas.ScaleFactor = ScreenUtils.GetZoomForHUD();
    }
}
