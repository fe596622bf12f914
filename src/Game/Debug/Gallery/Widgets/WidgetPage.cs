/*
 * Builds the scene that widget pages share, from the camera and backdrop to the canvas, its input
 * and the sheet. Build calls Fill last, so a derived page finds Canvas and Sheet ready and only
 * has to add its widgets.
 */
namespace Skelmoor.Debugging;

/// <summary>Widgets on a sheet before the road at dusk, to be looked at, hovered and pressed.</summary>
abstract class WidgetPage : GalleryPage
{
    /// <summary>
    /// Null until Build has made it, so a constructor can't use it.
    /// </summary>
    protected SceneObject Canvas { get; private set; } = null!;
    protected SceneObject Sheet { get; private set; } = null!;

    public override void Build()
    {
        Camera.Zoom = ScreenUtils.GetZoomForBattleCamera();
        Camera.Object.Position = new Vector3(-30, Backdrop.EyeHeight, 0);
        new SceneObject("backdrop", Root).Add(new Backdrop { Camera = Camera });
        Canvas = new SceneObject("canvas", Root);
        Canvas.Add(new Canvas { Camera = Camera });
        Canvas.Add<CanvasHUDScaler>();
        new SceneObject("events", Root).Add<TwoFingerInputModule>();
        Canvas.AddFade();
        Sheet = Canvas.AddSheet();
        Fill();
    }

    protected abstract void Fill();
}
