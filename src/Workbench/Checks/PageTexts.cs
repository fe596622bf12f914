namespace Skelmoor.Workbench;

/// <summary>
/// What a page of the gallery shows, measured without a window: its texts, and the pictures and clips that may be a box for them. All
/// are named by their place in the tree, which is the same in every language. Places are in units of the usual screen.
/// </summary>
sealed class PageTexts
{
    /// <param name="Size">height of a line</param>
    /// <param name="Curtains">how many pictures that fill the screen lie behind it: a window's texts don't mind those below the window</param>
    public sealed record Text(string Words, Area Letters, float Size, int Curtains);

    int curtains;

    public Dictionary<string, Text> Texts { get; } = [];
    public Dictionary<string, Area> Boxes { get; } = [];

    public static PageTexts Read()
    {
        var page = new PageTexts();
        foreach (var (root, number) in Scene.Roots.Select(static (root, number) => (root, number)))
            page.Read(root, $"{number}");
        return page;
    }

    void Read(SceneObject at, string path)
    {
        if (!at.ActiveInTree || at.Get<Canvas>() is { Shows: false } || at.Get<CanvasGroup>() is { Running: true, Opacity: <= 0 })
            return;
        if (at.Canvas?.Camera is { Running: true } camera)
            Read(at, path, camera);
        for (int i = 0; i < at.Children.Count; i++)
            Read(at.Children[i], $"{path}.{i}");
    }

    void Read(SceneObject at, string path, Camera camera)
    {
        if (at.Get<ClipRect>() is { Running: true } clip)
            Boxes[path + " clip"] = OnScreen(clip.Area, camera);
        if (at.Get<Graphic>() is not { Running: true, Color.A: > 0.05f } graphic)
            return;
        if (graphic is TextV2 text)
        {
            if (text.LettersArea is { Width: > 0 } letters)
                Texts[path] = new Text(text.Text, OnScreen(letters, camera), text.Font!.FontFile!.Info.Size * Height(at, camera), curtains);
            return;
        }
        var box = OnScreen(graphic.Rect.Area.Through(at.World), camera);
        Boxes[path] = box;
        if (box.Width >= ScreenUtils.GetHUDWidth() && box.Height >= ScreenUtils.GetHUDHeight())
            curtains++;
    }

    static Area OnScreen(Area world, Camera camera)
    {
        var (low, high) = (ToUnits(new Vector2(world.Left, world.Bottom)), ToUnits(new Vector2(world.Right, world.Top)));
        return new Area(low.X, low.Y, high.X, high.Y);

        Vector2 ToUnits(Vector2 place) => camera.ToScreen(place) / ScreenUtils.GetZoomForHUD();
    }

    static float Height(SceneObject at, Camera camera) =>
        new Vector2(at.World.M21, at.World.M22).Length() * camera.Zoom / ScreenUtils.GetZoomForHUD();
}
