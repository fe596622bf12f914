namespace Skelmoor.Workbench;

/// <summary>
/// What a page of the gallery shows, measured without a window: its texts, their boxes, and whatever can hide them. Elements are
/// identified by their path in the tree, which is the same in every language. Areas are in units of the usual screen.
/// </summary>
sealed class PageTexts
{
    /// <param name="Size">height of a line</param>
    /// <param name="Curtains">how many full-screen pictures are behind the text. Only things with the same number can hide it</param>
    /// <param name="Order">higher if drawn later</param>
    /// <param name="IsOnRoad">whether it belongs to a battle, over which rewards may fly</param>
    public sealed record Text(string Words, Area Letters, float Size, int Curtains, int Order, bool IsOnRoad);

    /// <summary>A button, an icon, a face or the bubble of a balloon.</summary>
    /// <param name="Path">prefix of the paths of all its parts</param>
    public sealed record Thing(string Path, string Name, Area Place, int Curtains, int Order);

    readonly List<Area> pictures = [];
    readonly List<string> pagesBeside = [];

    /// <summary>Prefix of the paths of <see cref="Flying"/> rewards.</summary>
    string? flights;
    int curtains;
    int order;

    public Dictionary<string, Text> Texts { get; } = [];
    public Dictionary<string, Area> Boxes { get; } = [];
    public List<Thing> Buttons { get; } = [];

    /// <summary>Buttons without a picture of their own. They are as large as the pictures in them.</summary>
    public List<Thing> Tiles { get; } = [];

    public List<Thing> Panels { get; } = [];
    public List<Thing> Icons { get; } = [];
    public List<Thing> Faces { get; } = [];
    public List<Thing> Balloons { get; } = [];
    public List<Thing> Arrows { get; } = [];

    /// <summary>Rewards that were already flying when this window opened. Its own may pass over it.</summary>
    public List<Thing> Flying { get; } = [];

    /// <summary>Whether this is on a page beside the open one, where a balloon may hide it.</summary>
    public bool IsBeside(string path) => pagesBeside.Exists(page => path.StartsWith(page + '.', StringComparison.Ordinal));

    public static PageTexts Read()
    {
        var page = new PageTexts();
        var roots = Scene.Roots.ToList();
        foreach (var canvas in Canvas.FromBackToFront().Where(static it => !it.IsInCanvas).ToList())
            page.Read(canvas.Object, PathOf(canvas.Object, roots), Area.Everywhere);
        return page;
    }

    static string PathOf(SceneObject it, List<SceneObject> roots) =>
        it.ParentOrNull is { } parent ? $"{PathOf(parent, roots)}.{it.Sibling}" : $"{roots.IndexOf(it)}";

    void Read(SceneObject at, string path, Area clip)
    {
        if (!at.ActiveInTree || at.Get<Canvas>() is { Shows: false } || at.Get<CanvasGroup>() is { Running: true, Opacity: <= 0 })
            return;
        if (Sights.IsPageBeside(at))
            pagesBeside.Add(path);
        if (at.Get<FlyingMoney>() is { } money && money.From != MenuManager.Instance?.CurrentMenu)
            flights = path + '.';
        if (at.Canvas?.Camera is { Running: true } camera)
        {
            order++;
            if (at.Get<Graphic>() is { Running: true, Color.A: > 0.05f } graphic)
                Read(graphic, path, camera, clip);
            if (at.Get<ClipRect>() is { Running: true } hole)
            {
                clip = clip.Within(OnScreen(hole.Area, camera));
                Boxes[path] = clip;
            }
            if (at.Get<FigureRenderer>() is { Running: true } figure)
                Add(Faces, at, path, OnScreen(Sights.FaceOf(figure), camera).Within(clip));
        }
        int firstPicture = pictures.Count;
        for (int i = 0; i < at.Children.Count; i++)
            Read(at.Children[i], $"{path}.{i}", clip);
        bool isButtonWithoutPicture = at.Get<Selectable>() is { Running: true } and not Scrollbar && at.Get<Image>() == null;
        if (isButtonWithoutPicture && pictures.Count > firstPicture && at.Canvas?.Camera is { Running: true } eye)
        {
            var place = pictures.Skip(firstPicture).Aggregate(Around);
            Add(Tiles, at, path, place.Within(OnScreen(at.Rect.Area.Through(at.World), eye)).Within(clip));
        }
    }

    static Area Around(Area a, Area b) =>
        new(Math.Min(a.Left, b.Left), Math.Min(a.Bottom, b.Bottom), Math.Max(a.Right, b.Right), Math.Max(a.Top, b.Top));

    void Read(Graphic graphic, string path, Camera camera, Area clip)
    {
        if (graphic is TextV2 text)
            ReadText(text, path, camera, clip);
        else
            ReadPicture(graphic, path, camera, clip);
    }

    /// <summary>Notes a text, unless it is scrolled out of sight or slanted, as a stamp that may stick out.</summary>
    void ReadText(TextV2 text, string path, Camera camera, Area clip)
    {
        bool isSlanted = text.Object.World.M12 != 0;
        if (isSlanted || text.LettersArea is not { Width: > 0 } letters)
            return;
        var place = OnScreen(letters, camera);
        if (!clip.Contains(place.Middle))
            return;
        float size = text.Font!.FontFile!.Info.Size * Height(text.Object, camera);
        Texts[path] = new Text(text.Text, place, size, curtains, order, IsOnRoad: text.Object.Canvas is { IsInWorld: true });
    }

    void ReadPicture(Graphic graphic, string path, Camera camera, Area clip)
    {
        var box = OnScreen(graphic.Rect.Area.Through(graphic.Object.World), camera);
        var shown = box.Within(clip);
        if (shown is not { Width: > 0, Height: > 0 })
            return;
        Boxes[path] = box;
        pictures.Add(shown);
        bool flies = flights != null && path.StartsWith(flights, StringComparison.Ordinal);
        bool fillsScreen = box.Width >= ScreenUtils.GetHUDWidth() && box.Height >= ScreenUtils.GetHUDHeight();
        if (flies)
            Add(Flying, graphic.Object, path, shown);
        else if (fillsScreen)
            curtains++;
        else if (graphic.Object.ParentOrNull?.Get<Corners>() is { } balloon)
            Add(balloon.IsArrow(graphic.Rect) ? Arrows : Balloons, graphic.Object, path, shown);
        else if (graphic is Image image && ListFor(image) is { } list)
            Add(list, graphic.Object, path, shown);
    }

    List<Thing>? ListFor(Image image)
    {
        if (image.Object.Get<Selectable>() is { Running: true } and not Scrollbar)
            return Buttons;
        if (image.Sprite is { Slice: not null, Name: not "ui/window" } sprite
            && !sprite.Name.StartsWith("ui/bar-fill", StringComparison.Ordinal))
            return Panels;
        return Sights.IsIcon(image) ? Icons : null;
    }

    void Add(List<Thing> things, SceneObject at, string path, Area place)
    {
        if (place is { Width: > 0, Height: > 0 })
            things.Add(new Thing(path, at.Name, place, curtains, order));
    }

    static Area OnScreen(Area world, Camera camera)
    {
        var low = ToUnits(new Vector2(world.Left, world.Bottom));
        var high = ToUnits(new Vector2(world.Right, world.Top));
        return new Area(low.X, low.Y, high.X, high.Y);

        Vector2 ToUnits(Vector2 place) => camera.ToScreen(place) / ScreenUtils.GetZoomForHUD();
    }

    static float Height(SceneObject at, Camera camera) =>
        new Vector2(at.World.M21, at.World.M22).Length() * camera.Zoom / ScreenUtils.GetZoomForHUD();
}
