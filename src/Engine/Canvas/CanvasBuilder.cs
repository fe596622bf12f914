namespace Skelmoor.Engine;

/// <summary>
/// Builds an interface, one line per object. An object is aligned to a side or corner of its parent by its own same side or corner; x and
/// y are the offset to the right and up.
/// </summary>
public static class CanvasBuilder
{
    public static Rect AddRect(this SceneObject parent, string name, TextAnchor anchor, float x, float y, float width, float height)
    {
        var rect = new SceneObject(name, parent).Add<Rect>();
        rect.AnchorTo(anchor, x, y);
        rect.SizeDelta = new Vector2(width, height);
        return rect;
    }

    /// <summary>Adds a rectangle that fills the parent and follows its size.</summary>
    public static Rect AddStretched(this SceneObject parent, string name, Padding padding = default)
    {
        var rect = new SceneObject(name, parent).Add<Rect>();
        rect.Stretch(padding);
        return rect;
    }

    /// <summary>Adds a picture in its original size.</summary>
    /// <param name="sprite">the sprite's name, also used for the object</param>
    public static Image AddImage(
        this SceneObject parent, string sprite, TextAnchor anchor = TextAnchor.MiddleCenter, float x = 0, float y = 0)
    {
        // SetSprite determines the size.
        var image = parent.AddRect(sprite, anchor, x, y, width: 0, height: 0).Object.Add<Image>();
        image.SetSprite(Assets.GetSprite(sprite));
        return image;
    }

    /// <summary>Adds a picture stretched to this size.</summary>
    public static Image AddImage(this SceneObject parent, string sprite, TextAnchor anchor, float x, float y, float width, float height) =>
        parent.AddRect(sprite, anchor, x, y, width, height).Object.Add(new Image { Sprite = Assets.GetSprite(sprite) });

    /// <summary>Anchors a rectangle to a side or corner of its parent.</summary>
    public static void AnchorTo(this Rect rect, TextAnchor anchor, float x, float y)
    {
        var pivot = anchor.ToPivot();
        rect.AnchorMin = pivot;
        rect.AnchorMax = pivot;
        rect.Pivot = pivot;
        rect.AnchoredPosition = new Vector2(x, y);
    }

    /// <summary>Makes a rectangle fill its parent.</summary>
    public static void Stretch(this Rect rect, Padding padding = default)
    {
        rect.AnchorMin = Vector2.Zero;
        rect.AnchorMax = Vector2.One;
        rect.OffsetMin = new Vector2(padding.Left, padding.Bottom);
        rect.OffsetMax = -new Vector2(padding.Right, padding.Top);
    }
}
