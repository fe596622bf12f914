/*
 * Fills one canvas with text samples: several fonts with and without outline, a grid of all nine
 * anchors, a line that is cut with dots and one with colour tags. Build does it in a single pass.
 * Each sample is made by Add, which hands back the TextV2 so that Build can still change its
 * alignment, overflow or rich text.
 */
using Skelmoor.KORV;

namespace Skelmoor.Debugging;

/// <summary>All fonts, anchors and ways to break a line, as large as the game's screens show them.</summary>
sealed class TextPage : GalleryPage
{
    static readonly Color ink = Color.FromHex("1d1720");
    static readonly Color cream = Color.FromHex("fff7e6");
    static readonly Color amber = Color.FromHex("ffc14d");

    public override double SecondsBeforeShot => 0;

    public override void Build()
    {
        // Set before the canvas is made, because the canvas copies this zoom into its ScaleFactor
        // at that moment.
        Camera.Zoom = ScreenUtils.GetZoomForHUD();
        var canvas = new SceneObject("canvas", Root);
        canvas.Add(new Canvas { Camera = Camera, ScaleFactor = Camera.Zoom });
        var fonts = FontsController.Instance.DefaultLibrary;

        var title = Add(canvas, fonts.Impact30!, "WILF THE FARMER", -300, 130, 300, 40, amber, ink);
        // Scales the box along with the glyphs: 300 by 40 is shown as 200 by about 27.
        title.Object.Scale = new Vector2(2 / 3f);
        Add(canvas, fonts.Impact30!, "1 250", 0, 130, 120, 40, cream, Color.FromHex("2f5c17"));
        Add(canvas, fonts.Impact15!, "12 450  86  24  9  +3  14 s", -300, 100, 300, 20, cream, ink);
        Add(canvas, fonts.Impact15!, "UPGRADE TO LEVEL 7 Ёжик Şişli", 20, 100, 300, 20, cream, ink);
        Add(canvas, fonts.Arial10!, "Hits up to three at once. Only hands can break a barricade.", -300, 80, 300, 20, cream, null);
        Add(canvas, fonts.GetFont(BMFont.FontFamily.PSK8)!, "FINAL WAVE 00:32  LEVEL 7  NEW", -300, 60, 300, 12, cream, ink);
        Add(canvas, fonts.GetFont(BMFont.FontFamily.PSK8)!, "FINAL WAVE 00:32  LEVEL 7  NEW", 0, 60, 300, 12, cream, null);

        string long1 = "Three stars want a bus without a scratch. The shutters may be scratched.";
        // Counts through the enum by number, so it needs the anchors to run without gaps from
        // upper left to lower right, three to a row.
        for (var anchor = TextAnchor.UpperLeft; anchor <= TextAnchor.LowerRight; anchor++)
        {
            // Anchor number 5, for example, gives column 2 and row 1, thus x = -300 + 2 * 135 =
            // -30 and y = -55.
            int column = (int)anchor % 3, row = (int)anchor / 3;
            var text = Add(canvas, fonts.Arial10!, long1, -300 + column * 135, 0 - row * 55, 130, 50, cream, row == 1 ? ink : null);
            text.Alignment = anchor;
        }
        // The box is far too small for the sentence, so that there is something to cut.
        var dots = Add(canvas, fonts.Arial10!, long1, 110, 30, 130, 12, cream, null);
        dots.HorizontalOverflow = HorizontalWrapModeV2.TruncateAndAddDots;
        var rich = Add(canvas, fonts.Arial10!, "Costs <c=ffcb45>100 coins</c> or <c=7fe0ff>3 water</c>, as you like.", 110, 0, 200, 12, cream, ink);
        rich.RichText = true;
    }

    /// <summary>
    /// With the pivot at zero, x and y place the lower left corner of the box. A null outline
    /// becomes a clear one.
    /// </summary>
    static TextV2 Add(SceneObject canvas, BMFont font, string words, float x, float y, float width, float height, Color color, Color? outline)
    {
        var place = new SceneObject(words, canvas);
        var rect = place.Add<Rect>();
        rect.Pivot = Vector2.Zero;
        rect.SizeDelta = new(width, height);
        rect.AnchoredPosition = new(x, y);
        return place.Add(new TextV2 { Font = font, Text = words, Color = color, OutlineColor = outline ?? Color.Clear });
    }
}
