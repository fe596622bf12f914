namespace Skelmoor;

/// <summary>Keeps the canvas beside it at the whole-number zoom of the interface, whatever size the window has.</summary>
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
