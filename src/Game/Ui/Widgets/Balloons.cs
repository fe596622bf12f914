namespace Skelmoor;

/// <summary>Creates speech balloons: a bubble that fits its text, and an arrow to what it is about.</summary>
public static class Balloons
{
    public const float DefaultWidth = 160;

    /// <param name="Layout">places the bubble within the balloon's area</param>
    internal sealed record Parts(VerticalLayout Layout, HorizontalLayout Bubble, TextV2 Text, Corners Corners);

    /// <summary>Adds a balloon beside the element that it explains.</summary>
    /// <param name="side">the side of the balloon that has the arrow</param>
    /// <param name="width">the width at which lines wrap</param>
    /// <returns>the text</returns>
    public static TextV2 AddBalloon(this SceneObject source, string text, Corners.CornerType side, float width = DefaultWidth)
    {
        var balloon = Build(source.AddRect("balloon", TextAnchor.MiddleCenter, 0, 0, width, 0).Object);
        balloon.Text.Text = text;
        balloon.Corners.Init(side, balloon.Layout, changeAnchor: true);
        return balloon.Text;
    }

    /// <summary>Builds an empty balloon without a target.</summary>
    internal static Parts Build(SceneObject balloon)
    {
        var layout = balloon.Add(new VerticalLayout { ControlsWidth = true, ControlsHeight = true });
        balloon.Add(new SizeFitter { Height = SizeFit.Preferred });

        var bubble = balloon.AddImage("ui/balloon").Object
            .Add(new HorizontalLayout { ControlsWidth = true, ControlsHeight = true, Padding = new Padding(9, 5, 9, 8) });
        var text = bubble.Object.AddSentence("", TextAnchor.MiddleCenter, 0, 0, paletteIndex: TextColorPalette.OnPaper);
        text.MaxWidth = balloon.Rect.SizeDelta.X - bubble.Padding.Left - bubble.Padding.Right;

        // The arrows cover the bubble's outline, which is thicker at the bottom.
        var corners = balloon.Add(new Corners
        {
            LeftCorner = AddArrow("left", TextAnchor.MiddleLeft, new Vector2(-3.75f, 0)),
            RightCorner = AddArrow("right", TextAnchor.MiddleRight, new Vector2(3.75f, 0)),
            BottomCorner = AddArrow("down", TextAnchor.LowerCenter, new Vector2(0, -1)),
            TopCorner = AddArrow("up", TextAnchor.UpperCenter, new Vector2(0, 3.75f)),
        });
        return new Parts(layout, bubble, text, corners);

        Rect AddArrow(string direction, TextAnchor anchor, Vector2 offset)
        {
            var arrow = balloon.AddImage("ui/balloon-arrow-" + direction, anchor, offset.X, offset.Y);
            arrow.Object.Add(new LayoutElement { IgnoresLayout = true });
            return arrow.Rect;
        }
    }
}
