namespace Skelmoor.Workbench;

/// <summary>
/// What a page of the gallery shows, measured without a window: its texts, their boxes, and whatever can hide them. Elements are
/// identified by their path in the tree, which is the same in every language. Areas are in units of the HUD.
/// </summary>
sealed class PageLayout
{
    /// <param name="Size">height of a line</param>
    /// <param name="Layer">how many full-screen pictures are behind the text. Only elements with the same number can hide it</param>
    /// <param name="Order">higher if drawn later</param>
    /// <param name="IsOnRoad">whether it belongs to a battle, over which rewards may fly</param>
    public sealed record Text(string Content, Bounds Bounds, float Size, int Layer, int Order, bool IsOnRoad);

    /// <summary>A button, an icon, a face or the bubble of a balloon.</summary>
    /// <param name="Path">prefix of the paths of all its parts</param>
    public sealed record Element(string Path, string Name, Bounds Bounds, int Layer, int Order);

    readonly List<Bounds> pictures = [];
    readonly List<string> adjacentPages = [];

    /// <summary>Prefix of the paths of all <see cref="FlyingRewards"/>; null until they are found.</summary>
    string? flyingPrefix;
    int layer;
    int order;

    public Dictionary<string, Text> Texts { get; } = [];
    public Dictionary<string, Bounds> Boxes { get; } = [];
    public List<Element> Buttons { get; } = [];

    /// <summary>Buttons without a picture of their own. They are as large as the pictures in them.</summary>
    public List<Element> Tiles { get; } = [];

    public List<Element> Panels { get; } = [];
    public List<Element> Icons { get; } = [];
    public List<Element> Faces { get; } = [];
    public List<Element> Balloons { get; } = [];
    public List<Element> Arrows { get; } = [];

    /// <summary>Errors that were logged while the page was shown.</summary>
    public List<string> Errors { get; } = [];

    /// <summary>Rewards that were already flying when this window opened. The window's own rewards may pass over it.</summary>
    public List<Element> FlyingRewards { get; } = [];

    /// <summary>Whether an element is on a page beside the open one, where a balloon may hide it.</summary>
    public bool IsAdjacent(string path) => adjacentPages.Exists(page => path.StartsWith(page + '.', StringComparison.Ordinal));

    public static PageLayout Read()
    {
        var page = new PageLayout();
        var roots = Scene.Roots.ToList();
        foreach (var canvas in Canvas.GetInDrawOrder().Where(it => !it.IsInCanvas).ToList())
            page.Read(canvas.Object, GetPath(canvas.Object, roots), Bounds.Infinite);

        return page;
    }

    static string GetPath(SceneObject it, List<SceneObject> roots) =>
        it.ParentOrNull is { } parent ? $"{GetPath(parent, roots)}.{it.SiblingIndex}" : $"{roots.IndexOf(it)}";

    /// <summary>Returns the camera that shows an element of the interface. Balloons on the road have no camera of their own.</summary>
    static Camera? GetCamera(SceneObject element) =>
        element.Canvas is { } canvas ? canvas.Camera ?? GameController.Instance?.HudOrNull?.BattleCamera : null;

    void Read(SceneObject current, string path, Bounds clip)
    {
        bool isCanvasHidden = current.Get<Canvas>() is { IsShown: false };
        bool isTransparent = current.Get<CanvasGroup>() is { IsActiveInScene: true, Opacity: <= 0 };
        if (!current.ActiveInTree || isCanvasHidden || isTransparent)
            return;

        if (BalloonObstacles.IsNeighbourPage(current))
            adjacentPages.Add(path);
        if (current.Get<FlyingMoney>() is { } money && money.SourceMenu != MenuManager.Instance?.CurrentMenu)
            flyingPrefix = path + '.';

        if (GetCamera(current) is { IsActiveInScene: true } camera)
        {
            order++;
            if (current.Get<Graphic>() is { IsActiveInScene: true, Color.A: > 0.05f } graphic)
                Read(graphic, path, camera, clip);

            if (current.Get<ClipRect>() is { IsActiveInScene: true } clipRect)
            {
                clip = clip.Intersect(ToHudUnits(clipRect.Bounds, camera));
                Boxes[path] = clip;
            }

            if (current.Get<FigureRenderer>() is { IsActiveInScene: true } figure)
                Add(Faces, current, path, ToHudUnits(BalloonObstacles.GetFace(figure), camera).Intersect(clip));
        }

        int firstPicture = pictures.Count;
        for (int i = 0; i < current.Children.Count; i++)
            Read(current.Children[i], $"{path}.{i}", clip);

        bool isButton = current.Get<Selectable>() is { IsActiveInScene: true } and not Scrollbar;
        bool isButtonWithoutPicture = isButton && current.Get<Image>() == null;
        bool hasPicturesInside = pictures.Count > firstPicture;
        if (isButtonWithoutPicture && hasPicturesInside && GetCamera(current) is { IsActiveInScene: true } tileCamera)
        {
            var picturesInside = pictures.Skip(firstPicture).Aggregate(Union);
            var button = ToHudUnits(current.Rect.Bounds.Transform(current.World), tileCamera);
            Add(Tiles, current, path, picturesInside.Intersect(button).Intersect(clip));
        }
    }

    static Bounds Union(Bounds a, Bounds b) =>
        new(Math.Min(a.Left, b.Left), Math.Min(a.Bottom, b.Bottom), Math.Max(a.Right, b.Right), Math.Max(a.Top, b.Top));

    void Read(Graphic graphic, string path, Camera camera, Bounds clip)
    {
        if (graphic is TextV2 text)
            ReadText(text, path, camera, clip);
        else
            ReadPicture(graphic, path, camera, clip);
    }

    /// <summary>Adds a text, unless it is scrolled out of view, or slanted like a stamp, which may stick out.</summary>
    void ReadText(TextV2 text, string path, Camera camera, Bounds clip)
    {
        bool isSlanted = text.Object.World.M12 != 0;
        if (isSlanted || text.TextBounds is not { Width: > 0 } letters)
            return;

        var place = ToHudUnits(letters, camera);
        if (!clip.Contains(place.Center))
            return;

        float size = text.Font!.FontFile!.Info.Size * GetScale(text.Object, camera);
        Texts[path] = new Text(text.Text, place, size, layer, order, IsOnRoad: text.Object.Canvas is { IsWorldSpace: true });
    }

    void ReadPicture(Graphic graphic, string path, Camera camera, Bounds clip)
    {
        var box = ToHudUnits(graphic.Rect.Bounds.Transform(graphic.Object.World), camera);
        var visibleBox = box.Intersect(clip);
        if (visibleBox is not { Width: > 0, Height: > 0 })
            return;

        Boxes[path] = box;
        pictures.Add(visibleBox);

        bool flies = flyingPrefix != null && path.StartsWith(flyingPrefix, StringComparison.Ordinal);
        bool fillsScreen = box.Width >= ScreenUtils.GetHUDWidth() && box.Height >= ScreenUtils.GetHUDHeight();
        if (flies)
            Add(FlyingRewards, graphic.Object, path, visibleBox);
        else if (fillsScreen)
            layer++;
        else if (graphic.Object.ParentOrNull?.Get<Corners>() is { } balloon)
            Add(balloon.IsArrow(graphic.Rect) ? Arrows : Balloons, graphic.Object, path, visibleBox);
        else if (graphic is Image image && FindList(image) is { } list)
            Add(list, graphic.Object, path, visibleBox);
    }

    List<Element>? FindList(Image image)
    {
        if (image.Object.Get<Selectable>() is { IsActiveInScene: true } and not Scrollbar)
            return Buttons;

        bool isStretched = image.Sprite?.Slice != null;
        if (isStretched && image.Sprite!.Name != "ui/window" && !image.Sprite.Name.StartsWith("ui/bar-fill", StringComparison.Ordinal))
            return Panels;

        return BalloonObstacles.IsIcon(image) ? Icons : null;
    }

    void Add(List<Element> elements, SceneObject current, string path, Bounds place)
    {
        if (place is { Width: > 0, Height: > 0 })
            elements.Add(new Element(path, current.Name, place, layer, order));
    }

    static Bounds ToHudUnits(Bounds world, Camera camera)
    {
        var lowerLeft = ToUnits(new Vector2(world.Left, world.Bottom));
        var upperRight = ToUnits(new Vector2(world.Right, world.Top));
        return new Bounds(lowerLeft.X, lowerLeft.Y, upperRight.X, upperRight.Y);

        Vector2 ToUnits(Vector2 position) => camera.ToScreen(position) / ScreenUtils.GetZoomForHUD();
    }

    static float GetScale(SceneObject current, Camera camera) =>
        new Vector2(current.World.M21, current.World.M22).Length() * camera.Zoom / ScreenUtils.GetZoomForHUD();
}
