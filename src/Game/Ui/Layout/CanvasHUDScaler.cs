namespace Skelmoor;

/// <summary>Draws the canvas beside it at the zoom of the interface, which is a whole number and follows the window's size.</summary>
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
