namespace Skelmoor;

/// <summary>
/// Adds backgrounds: the sheet that contains a screen's windows, windows with the bus's destination blind as their title, and panels in
/// them.
/// </summary>
public static class Panels
{
    const float TitleHeight = 30;

    /// <summary>Adds a sheet of 640 x 360 units in the middle of the canvas, scaled as a whole to fit.</summary>
    public static SceneObject AddSheet(this SceneObject canvas)
    {
        var sheet = canvas.AddRect("sheet", TextAnchor.MiddleCenter, 0, 0, Sheet.Size.X, Sheet.Size.Y).Object;
        sheet.Add<Sheet>();
        return sheet;
    }

    /// <summary>Darkens the scene behind windows.</summary>
    public static Graphic AddFade(this SceneObject canvas) =>
        canvas.AddStretched("fade").Object.Add(new ImageWithoutTexture { Color = Color.FromHex("0d0a129e") });

    /// <summary>Darkens a strip along the upper or lower edge, behind texts and buttons. The shade fades towards the middle.</summary>
    /// <param name="edge">the middle of that edge</param>
    public static void AddEdgeShade(this SceneObject parent, TextAnchor edge, float height, float width, Color color)
    {
        // A gradient that fades to both sides, turned upright: width and height are swapped, and its other half is beyond the edge.
        var shade = parent.AddRect("shade", edge, 0, 0, 2 * height, width);
        shade.Pivot = new Vector2(0.5f);
        shade.Object.Angle = 90;
        shade.Object.Add(new ImageGradient { Color = color, IsRaycastTarget = false });
    }

    public static SceneObject AddWindow(this SceneObject parent, TextAnchor anchor, float x, float y, float width, float height) =>
        parent.AddImage("ui/window", anchor, x, y, width, height).Object;

    /// <summary>Adds a title on a banner at a window's upper edge.</summary>
    /// <param name="width">null to fit the text</param>
    public static Caption AddTitle(this SceneObject window, string text, float? width = null) =>
        window.AddBanner(text, TextAnchor.UpperCenter, 0, TitleHeight / 2, size: 20, width, TitleHeight);

    /// <summary>Adds the title of a screen without a window, in the corner.</summary>
    public static Caption AddScreenTitle(this SceneObject screen, string text, float width) =>
        screen.AddBanner(text, TextAnchor.UpperLeft, 8, -7, size: 20, width);

    /// <summary>Adds a title without a window, such as "Victory".</summary>
    public static Caption AddBanner(
        this SceneObject parent, string text, TextAnchor anchor, float x, float y, float size, float? width = null,
        float height = TitleHeight)
    {
        const float minWidth = 150, rollerWidth = 14, padding = 36;
        var banner = parent.AddImage("ui/title-blind", anchor, x, y, minWidth, height);
        // The text is first measured at full size, and then fitted to the banner.
        var caption = banner.Object.AddCaption(text, TextAnchor.MiddleCenter, 0, 0.5f, float.MaxValue, size, TextColorPalette.Title);
        float preferredWidth = caption.PreferredWidth * caption.Object.Scale.X + 2 * padding;
        banner.Rect.SizeDelta = new Vector2(width ?? Math.Max(minWidth, preferredWidth), height);
        caption.AvailableWidth = banner.Rect.SizeDelta.X - 2 * rollerWidth;

        return caption;
    }

    /// <summary>Adds a panel lighter than the window, for a screen's main content.</summary>
    public static SceneObject AddRaisedPanel(this SceneObject parent, TextAnchor anchor, float x, float y, float width, float height) =>
        parent.AddImage("ui/panel-raised", anchor, x, y, width, height).Object;

    /// <summary>Adds a panel darker than the window, for items or remarks.</summary>
    public static SceneObject AddSunkenPanel(this SceneObject parent, TextAnchor anchor, float x, float y, float width, float height) =>
        parent.AddImage("ui/panel-inset", anchor, x, y, width, height).Object;

    /// <summary>Adds a sheet of paper for longer texts.</summary>
    public static SceneObject AddPaper(this SceneObject parent, TextAnchor anchor, float x, float y, float width, float height) =>
        parent.AddImage("ui/panel-paper", anchor, x, y, width, height).Object;

    /// <summary>Adds a dark strip to a raised panel, for every other row of a list.</summary>
    public static SceneObject AddRowStripe(this SceneObject panel, TextAnchor anchor, float x, float y, float width, float height) =>
        panel.AddImage("ui/panel-row", anchor, x, y, width, height).Object;

    /// <summary>Adds the background of an improved value, at the end of a row.</summary>
    public static SceneObject AddImprovementPlate(this SceneObject row, TextAnchor anchor, float x, float y, float width, float height) =>
        row.AddImage("ui/panel-better", anchor, x, y, width, height).Object;
}
