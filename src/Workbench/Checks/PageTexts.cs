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
            page.Read(root, $"{number}", Area.Everywhere);
        return page;
    }

    void Read(SceneObject at, string path, Area clip)
    {
        if (!at.ActiveInTree || at.Get<Canvas>() is { Shows: false } || at.Get<CanvasGroup>() is { Running: true, Opacity: <= 0 })
            return;
        if (at.Canvas?.Camera is { Running: true } camera)
        {
            if (at.Get<Graphic>() is { Running: true, Color.A: > 0.05f } graphic)
                Read(graphic, path, camera, clip);
            if (at.Get<ClipRect>() is { Running: true } hole)
                Boxes[path] = clip = clip.Within(OnScreen(hole.Area, camera));
        }
        for (int i = 0; i < at.Children.Count; i++)
            Read(at.Children[i], $"{path}.{i}", clip);
    }

    /// <summary>Of a list, only what isn't scrolled out of sight.</summary>
    void Read(Graphic graphic, string path, Camera camera, Area clip)
    {
        if (graphic is TextV2 text)
        {
            // a stamp that is put on at a slant may stick out
            if (text.Object.World.M12 == 0 && text.LettersArea is { Width: > 0 } letters && OnScreen(letters, camera) is var place && clip.Contains(place.Middle))
                Texts[path] = new Text(text.Text, place, text.Font!.FontFile!.Info.Size * Height(text.Object, camera), curtains);
            return;
        }
        var box = OnScreen(graphic.Rect.Area.Through(graphic.Object.World), camera);
        if (box.Within(clip) is not { Width: > 0, Height: > 0 })
            return;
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
