/*
 * Builds one canvas that exercises the basic building blocks of the interface together. Build lays
 * striped lines over the whole canvas, puts a star at each anchor, then opens a window and lets
 * static helpers fill its regions: the figure, the bars, the tiles and the patterns. Two balloons
 * and a screen glow finish it. The helpers get their parent as an argument and share no state but
 * the amber colour. Much of the page depends on layouts computing sizes, which is why many
 * elements are added with a width or height of 0.
 */
namespace Skelmoor.Debugging;

/// <summary>The basics of an interface: anchors, layouts, bars, grey tiles, patterns, and a figure among them.</summary>
sealed class CanvasPage : GalleryPage
{
    static readonly Color amber = Color.FromHex("ffc14d");

    /// <summary>
    /// Assigned at the start of Build; nothing may read it earlier.
    /// </summary>
    SceneObject canvas = null!;

    public static IEnumerable<NamedPage> Pages => [new("canvas", () => new CanvasPage())];

    public override void Build()
    {
        canvas = AddCanvas();
        canvas.AddStretched("lines").Object.Add(new DiagonalLines
        {
            Spacing = 12,
            LineColor1 = Color.FromHex("2a2136"),
            LineColor2 = Color.FromHex("2f253c"),
        });

        foreach (var anchor in Enum.GetValues<TextAnchor>())
        {
            // Pushes each star 8 units from its edge towards the middle: a pivot of 0 gives +8,
            // 0.5 gives 0 and 1 gives -8.
            var inwards = (new Vector2(0.5f) - anchor.ToPivot()) * 16;
            canvas.AddImage("ui/star-full", anchor, inwards.X, inwards.Y);
        }

        var window = canvas.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, 0, 480, 280);
        AddPerson(window);
        AddBars(window);
        AddTiles(window);
        AddPatterns(window);
        // Positive offsets at the upper right point outwards, so the button sticks out of the
        // window's corner by 10 units.
        window.AddImage("ui/button-round", TextAnchor.UpperRight, 10, 10);

        var title = window.AddImage("ui/title-blind", TextAnchor.UpperCenter, 0, 18, 190, 28).Object;
        title.AddText(
            "WILF THE FARMER", TextAnchor.MiddleCenter, 0, 0, 180, 24, BMFont.FontFamily.Impact30, size: 20, TextColorPalette.Title);
        AddBalloon(window, "Short and sweet.", 212);
        AddBalloon(window, "As high as its words make it, however many lines that is.", 336);
        canvas.AddStretched("glow").Object.Add(new ScreenGlow { BandWidth = 40 }).SetActive(true, amber);
    }

    /// <summary>
    /// Two texts of different length go through this with the same width, 116, so any difference in
    /// height comes from the words.
    /// </summary>
    static void AddBalloon(SceneObject window, string text, float x)
    {
        // The height of 0 is only a start value; the SizeFitter below replaces it.
        var balloon = window.AddImage("ui/panel-raised", TextAnchor.UpperLeft, x, -128, 116, 0).Object;
        // The layout sizes the text to the balloon's width less the padding, and from that follows
        // the height that the SizeFitter applies. Without either of the two the balloon wouldn't
        // follow its words.
        balloon.Add(new VerticalLayout { Padding = new(8, 6), ControlsWidth = true, ControlsHeight = true, ExpandsWidth = true });
        balloon.Add(new SizeFitter { Height = SizeFit.Preferred });
        balloon.AddText(text, default, 0, 0, 0, 0, BMFont.FontFamily.Arial10, size: 10);
    }

    /// <summary>Adds a light, an animated figure, and a frame that clips both.</summary>
    static void AddPerson(SceneObject window)
    {
        var panel = window.AddImage("ui/panel-raised", TextAnchor.UpperLeft, 14, -14, 120, 150).Object;
        // The padding of 3 leaves 114 by 144 inside the frame. The rays measure 220 by 220, so
        // they need the ClipRect to stay within it.
        var inside = panel.AddStretched("inside", new Padding(3)).Object;
        inside.Add<ClipRect>();
        inside.AddRect("rays", TextAnchor.MiddleCenter, 0, 0, 220, 220).Object.Add(new ImageRays { RayColor = Color.FromHex("9fdcff") });

        var farmer = inside.AddRect("farmer", TextAnchor.LowerCenter, 0, 20, 0, 0).Object;
        // The scale sits on the figure's own object, so the rays beside it keep their size.
        farmer.Scale = new Vector2(2);
        farmer.Add(new Animator { Figure = Figures.Get("h_farmer") });
        farmer.Add<FigureRenderer>();
    }

    /// <summary>Adds one picture several times, each filled from another side.</summary>
    static void AddBars(SceneObject window)
    {
        var column = window.AddRect("bars", TextAnchor.LowerLeft, 14, 14, 120, 84).Object;
        // Controls widths but not heights, so the children may pass a width of 0 but must bring a
        // height. Three bars of 15, the clocks of 24 and three gaps of 4 make 81 of the 84
        // available.
        column.Add(new VerticalLayout { Spacing = 4, ControlsWidth = true, ExpandsWidth = true });

        // The sprite and the amount of 0.6 are the same in each pass, so the bars differ only in
        // their fill mode.
        foreach (var fill in new[] { ImageFill.FromLeft, ImageFill.FromRight, ImageFill.All })
        {
            var frame = column.AddImage("ui/bar-frame", TextAnchor.MiddleCenter, 0, 0, 0, 15).Object;
            frame.AddStretched("fill", new Padding(2)).Object.Add(new Image
            {
                Sprite = Assets.GetSprite("ui/bar-fill-water"),
                Fill = fill,
                FillAmount = 0.6f,
            });
        }

        var clocks = column.AddRect("clocks", TextAnchor.MiddleCenter, 0, 0, 0, 24).Object;
        clocks.Add(new HorizontalLayout { Spacing = 6 });

        // Starts at 1 so that no clock is empty: the amounts are 0.22, 0.44, 0.66 and 0.88. Odd
        // ones run counterclockwise, even ones clockwise.
        for (int i = 1; i <= 4; i++)
        {
            var clock = clocks.AddImage("ui/button-square", TextAnchor.MiddleCenter, 0, 0, 24, 24);
            clock.Fill = i % 2 == 0 ? ImageFill.Clockwise : ImageFill.CounterClockwise;
            clock.FillAmount = i * 0.22f;
        }
    }

    /// <summary>Adds an amount next to its picture. Together they stay centred, whatever the number.</summary>
    static void AddPrice(SceneObject button, string amount)
    {
        // The row stretches over the button and centres its children as a group. The text has
        // width 0 because the layout gives it the width its digits need; a fixed width would push
        // the pair off centre.
        var row = button.AddStretched("price").Object;
        row.Add(new HorizontalLayout
        {
            Spacing = 4,
            UsesChildScale = true,
            ControlsWidth = true,
            ChildAlignment = TextAnchor.MiddleCenter,
        });
        row.AddImage("icons/award_coins");
        row.AddText(amount, TextAnchor.MiddleCenter, 0, 0, 0, 24, BMFont.FontFamily.Impact30, size: 20, TextColorPalette.OnGreen);
    }

    /// <summary>Adds tiles. Every third looks disabled and every fourth locked.</summary>
    static void AddTiles(SceneObject window)
    {
        var panel = window.AddImage("ui/panel-inset", TextAnchor.UpperRight, -14, -14, 322, 170).Object;
        // With the padding 302 units remain across. Five cells and four gaps take 252, six would
        // take 304, so there is room for five tiles in a row.
        panel.Add(new GridLayout { CellSize = new(44, 48), Spacing = new(8), Padding = new(10), ChildAlignment = TextAnchor.UpperCenter });

        // Takes at most ten item sprites, in the order of Assets.Sprites. With fewer there are
        // fewer tiles, and with none the panel stays empty.
        string[] spriteNames = [.. Assets.Sprites.Select(it => it.Name).Where(name => name.StartsWith("items/")).Take(10)];
        for (int i = 0; i < spriteNames.Length; i++)
        {
            var tile = panel.AddImage("ui/unit-tile-medium").Object;
            var itemImage = tile.AddImage(spriteNames[i], TextAnchor.LowerCenter, 0, 4, 40, 44);
            itemImage.PreservesAspect = true;
            tile.AddText($"{i + 1}", TextAnchor.LowerRight, -5, 4, 30, 14, BMFont.FontFamily.Impact15, size: 12, TextColorPalette.Heading);

            // Counted from the printed numbers, 3, 6 and 9 are disabled and 4 and 8 locked. The
            // first tile to be both would be number 12, beyond the ten shown.
            bool isDisabled = i % 3 == 2;
            bool isLocked = i % 4 == 3;
            Disabler.SetUIElementGrayscale(tile, isDisabled);
            // includes disabled tiles, because false would remove their grey; they keep their look
            Disabler.SetUIElementGrayscale(tile, isDisabled || isLocked, Materials.UILocked);
        }
    }

    static void AddPatterns(SceneObject window)
    {
        var row = window.AddRect("patterns", TextAnchor.LowerRight, -14, 14, 322, 64).Object;
        // Controls and expands both directions, so the children can be added with no size. Five
        // children and four gaps of 8 share 322 units, which is 58 each if split evenly.
        row.Add(new HorizontalLayout
        {
            Spacing = 8,
            ControlsWidth = true,
            ControlsHeight = true,
            ExpandsWidth = true,
            ExpandsHeight = true,
        });
        row.AddRect("plain", default, 0, 0, 0, 0).Object.Add(new ImageWithoutTexture { Color = amber });
        row.AddRect("gradient", default, 0, 0, 0, 0).Object.Add(new ImageGradient { Color = amber });
        row.AddRect("circle", default, 0, 0, 0, 0).Object.Add(new ImageColorCircle { Color = amber });

        row.AddRect("lines", default, 0, 0, 0, 0).Object.Add(new HorizontalLines
        {
            Spacing = 8,
            Gap = 2,
            LineColor1 = Color.FromHex("01669c"),
            LineColor2 = Color.FromHex("015c8c"),
        });

        var faded = row.AddImage("ui/button-green").Object;
        // The group sits on the button's object, so its opacity of 0.5 also covers the price added
        // below it.
        faded.Add(new CanvasGroup { Opacity = 0.5f });
        AddPrice(faded, "1 250");
    }
}
