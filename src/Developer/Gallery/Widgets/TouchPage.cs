namespace Skelmoor.Debugging;

/// <summary>Touch controls: a list that bounces, one that stops at its ends, and a map to drag and pinch.</summary>
sealed class TouchPage : GalleryPage
{
    const float RowHeight = 44;

    /// <summary>Space for the gallery's own buttons.</summary>
    const float TopMargin = 70;

    /// <summary>The size of a tile. The rows are half a tile apart, and every other row is shifted by half a tile.</summary>
    static readonly Vector2 tile = new(128, 64);

    static readonly Color selectedColor = Color.FromHex("ffd966");
    static readonly Color groundColor = Color.FromHex("2f3f3a");

    SceneObject canvas = null!;

    public static IEnumerable<NamedPage> Pages => [new("touch", () => new TouchPage())];

    public override void Build()
    {
        canvas = AddCanvas();

        AddPeople(AddView("people", from: new(0, 0.3f), to: new(0.3f, 1)));
        AddIcons(AddView("icons", from: new(0, 0), to: new(0.3f, 0.3f)));
        AddLand(AddView("land", from: new(0.3f, 0), to: Vector2.One));
    }

    /// <summary>Adds a view that covers part of the page and clips its content.</summary>
    SceneObject AddView(string name, Vector2 from, Vector2 to)
    {
        const float gap = 6;
        var view = new SceneObject(name, canvas);
        var rect = view.Add<Rect>();
        rect.AnchorMin = from;
        rect.AnchorMax = to;
        rect.OffsetMin = new Vector2(gap);
        rect.OffsetMax = new Vector2(-gap, to.Y < 1 ? -gap : -TopMargin);
        view.Add(new Image { Color = groundColor });
        view.Add<ClipRect>();

        return view;
    }

    static Rect AddContent(SceneObject view, Vector2 corner)
    {
        var rect = new SceneObject("content", view).Add<Rect>();
        rect.AnchorMin = corner;
        rect.AnchorMax = corner;
        rect.Pivot = corner;
        return rect;
    }

    static Image AddPicture(SceneObject parent, string picture)
    {
        var image = new SceneObject(picture, parent).Add(new Image { Sprite = Assets.GetSprite(picture) });
        image.SetNativeSize();
        return image;
    }

    static IEnumerable<string> GetSpriteNames(string folder) =>
        Assets.Sprites.Select(sprite => sprite.Name).Where(name => name.StartsWith(folder + "/")).Order(StringComparer.Ordinal);

    static void AddPeople(SceneObject view)
    {
        var content = AddContent(view, new Vector2(0.5f, 1));
        content.Object.Add(new VerticalLayout { Spacing = 4, ControlsWidth = true, ExpandsWidth = true });
        content.Object.Add(new SizeFitter { Height = SizeFit.Preferred });

        // as wide as the view
        content.AnchorMin = new Vector2(0, 1);
        content.AnchorMax = Vector2.One;
        content.SizeDelta = default;

        foreach (string name in GetSpriteNames("abilities"))
        {
            var row = new SceneObject(name, content.Object);
            row.Add<Rect>().SizeDelta = new Vector2(0, RowHeight);

            var plate = row.Add(new Image { Sprite = Assets.GetSprite("ui/panel-inset") });
            row.Add(new Button { Clicked = () => plate.Color = plate.Color == selectedColor ? Color.White : selectedColor });

            var picture = AddPicture(row, name);
            picture.PreservesAspect = true;
            picture.Rect.AnchorMin = new Vector2(0, 0.5f);
            picture.Rect.AnchorMax = new Vector2(0, 0.5f);
            picture.Rect.SizeDelta = new Vector2(RowHeight - 8);
            picture.Rect.AnchoredPosition = new Vector2(RowHeight / 2, 0);
            row.AddSentence(name[(name.IndexOf('/') + 1)..], TextAnchor.MiddleLeft, RowHeight + 4, 0);
        }

        view.Add(new ScrollRect { Content = content, Horizontal = false });
    }

    static void AddIcons(SceneObject view)
    {
        var content = AddContent(view, new Vector2(0, 0.5f));
        content.Object.Add(new HorizontalLayout { Spacing = 8, ChildAlignment = TextAnchor.MiddleLeft });
        content.Object.Add(new SizeFitter { Width = SizeFit.Preferred, Height = SizeFit.Preferred });

        foreach (string name in GetSpriteNames("icons"))
            AddPicture(content.Object, name);

        view.Add(new ScrollRect { Content = content, Vertical = false, Movement = ScrollRect.MovementType.Clamped });
    }

    static void AddLand(SceneObject view)
    {
        const int columns = 8, rows = 20;
        var content = AddContent(view, new Vector2(0.5f));
        content.SizeDelta = tile * new Vector2(columns + 0.5f, rows / 2 + 1);

        for (int i = 0; i < columns * rows; i++)
        {
            int column = i % columns;
            int row = i / columns;
            int mixedTile = i * 7919 % 31 % 6 + 1;
            var picture = AddPicture(content.Object, $"map/tile{mixedTile}");
            picture.Rect.AnchorMin = new Vector2(0, 1);
            picture.Rect.AnchorMax = new Vector2(0, 1);
            picture.Rect.Pivot = default;
            picture.Rect.AnchoredPosition = tile * new Vector2(column + row % 2 / 2f, -row / 2f - 2);
            picture.Object.Add(new Button { Clicked = () => picture.Color = picture.Color == selectedColor ? Color.White : selectedColor });
        }

        view.Add(new ScrollRect { Content = content, Movement = ScrollRect.MovementType.ElasticClamped, ScrollSensitivity = 0 });
        view.Add(new PinchZoom { Content = content });
    }
}
