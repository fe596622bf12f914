namespace Skelmoor;

/// <summary>Puts up views that show a part of something longer, which follows drags and the wheel.</summary>
public static class Lists
{
    /// <summary>Fills its parent. The content begins at the left edge and is as high as the view.</summary>
    public static ScrollRect AddRowView(this SceneObject parent, Padding padding = default)
    {
        var scroll = parent.AddView(padding);
        scroll.Vertical = false;
        scroll.Content = scroll.Object.AddRect("content", TextAnchor.LowerLeft, 0, 0, 0, 0);
        scroll.Content.AnchorMax = Vector2.UnitY;
        return scroll;
    }

    /// <summary>Fills its parent. The content begins at the upper edge and is as wide as the view.</summary>
    public static ScrollRect AddColumnView(this SceneObject parent, Padding padding = default)
    {
        var scroll = parent.AddView(padding);
        scroll.Horizontal = false;
        scroll.Content = scroll.Object.AddRect("content", TextAnchor.UpperLeft, 0, 0, 0, 0);
        scroll.Content.AnchorMax = Vector2.One;
        return scroll;
    }

    static ScrollRect AddView(this SceneObject parent, Padding padding)
    {
        var view = parent.AddStretched("view", padding).Object;
        view.Add<RaycastableGraphic>();
        view.Add<ClipRect>();
        return view.Add(new ScrollRect { Movement = ScrollRect.MovementType.Clamped, ScrollSensitivity = 60 });
    }

    /// <summary>Along the right edge of a column.</summary>
    public static void AddScrollbar(this ScrollRect column)
    {
        var track = column.Object.AddRect("scrollbar", TextAnchor.MiddleRight, -3, 0, 4, -10);
        (track.AnchorMin, track.AnchorMax) = (Vector2.UnitX, Vector2.One);
        track.Object.Add(new ImageWithoutTexture { Color = Color.FromHex("06202f") });
        var handle = track.Object.AddStretched("handle");
        handle.Object.Add(new ImageWithoutTexture { Color = Color.FromHex("f0dcae") });
        column.VerticalScrollbar = track.Object.Add(new Scrollbar { IsVertical = true, Handle = handle });
    }

    /// <summary>Where a row's content lies when that place of it is in the middle, or as near to it as the ends allow.</summary>
    public static float ToCentre(this ScrollRect row, float x)
    {
        float width = row.Viewport.Size.X;
        return Math.Clamp(width / 2 - x, Math.Min(0, width - row.Content.Size.X), 0);
    }
}
