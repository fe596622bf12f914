namespace Skelmoor.Debugging;

/// <summary>A sheet of widgets in front of the road at dusk, to look at, hover over and press.</summary>
abstract class WidgetPage : GalleryPage
{
    const string Prefix = "widgets:";

    Rect contentArea = null!;

    protected SceneObject Sheet { get; private set; } = null!;

    public override IReadOnlyList<IReadOnlyList<Choice>> Rows =>
    [
        [.. Gallery.PageNames.Where(it => it.StartsWith(Prefix)).Select(name =>
            new Choice(name[Prefix.Length..], () => Gallery.Open(name), () => Gallery.PageName == name))],
    ];

    public override void Build()
    {
        new SceneObject("backdrop", Root).Add(new BackgroundManager { Camera = Camera }).InitCutscene();
        var canvas = AddCanvas();
        canvas.AddFade();
        contentArea = canvas.AddStretched("room");
        Sheet = contentArea.Object.AddSheet();
        AddWidgets();
    }

    public override void UpdateLayout() => ShowRoad();

    public override void ReserveSpace(float topPixels, float bottomPixels)
    {
        float zoom = ScreenUtils.GetZoomForHUD();
        contentArea.Stretch(new Padding(0, topPixels / zoom, 0, bottomPixels / zoom));
        Sheet.Require<Sheet>().Fit();
    }

    protected abstract void AddWidgets();
}
