namespace Skelmoor;

/// <summary>Adds scroll views.</summary>
public static class Lists
{
    /// <summary>Adds a horizontal scroll view that fills its parent. The content is as high as the view.</summary>
    public static ScrollRect AddHorizontalList(this SceneObject parent, Padding padding = default)
    {
        var scroll = parent.AddScrollRect(padding);
        scroll.Vertical = false;
        scroll.Content = scroll.Object.AddRect("content", TextAnchor.LowerLeft, 0, 0, 0, 0);
        scroll.Content.AnchorMax = Vector2.UnitY;
        return scroll;
    }

    /// <summary>Adds a vertical scroll view that fills its parent. The caller places the rows and sets the content's height.</summary>
    public static ScrollRect AddVerticalList(this SceneObject parent, Padding padding = default)
    {
        var scroll = parent.AddScrollRect(padding);
        scroll.Horizontal = false;
        scroll.Content = scroll.Object.AddRect("content", TextAnchor.UpperLeft, 0, 0, 0, 0);
        scroll.Content.AnchorMax = Vector2.One;
        return scroll;
    }

    static ScrollRect AddScrollRect(this SceneObject parent, Padding padding)
    {
        var view = parent.AddStretched("view", padding).Object;
        view.Add<RaycastableGraphic>();
        view.Add<ClipRect>();
        return view.Add(new ScrollRect { Movement = ScrollRect.MovementType.Clamped, ScrollSensitivity = 60 });
    }

    /// <summary>Adds a bar at the right, which is hidden while everything fits.</summary>
    public static void AddScrollbar(this ScrollRect column)
    {
        var track = column.Object.AddRect("scrollbar", TextAnchor.MiddleRight, -3, 0, 4, -10);
        track.AnchorMin = Vector2.UnitX;
        track.AnchorMax = Vector2.One;
        track.Object.Add(new ImageWithoutTexture { Color = Color.FromHex("06202f") });

        var handle = track.Object.AddStretched("handle");
        handle.Object.Add(new ImageWithoutTexture { Color = Color.FromHex("f0dcae") });
        column.VerticalScrollbar = track.Object.Add(new Scrollbar { IsVertical = true, Handle = handle });
        column.VerticalScrollbarVisibility = ScrollRect.ScrollbarVisibility.AutoHide;
    }

    /// <summary>Returns the content position at which x is in the middle of the view, or as close to it as possible.</summary>
    public static float GetCenteredX(this ScrollRect row, float x)
    {
        float viewWidth = row.Viewport.Size.X;
        float lowestX = Math.Min(0, viewWidth - row.Content.Size.X);
        return Math.Clamp(viewWidth / 2 - x, lowestX, 0);
    }
}
