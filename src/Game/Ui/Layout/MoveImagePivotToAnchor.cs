namespace Skelmoor;

/// <summary>Moves the image so that its picture's own pivot is at the anchor, as in the world.</summary>
public sealed class MoveImagePivotToAnchor : Component
{
    /// <summary>Updates the position after the picture has changed.</summary>
    public void Refresh()
    {
        if (Object.Get<Image>() is { Sprite: { } sprite } image)
            image.Rect.AnchoredPosition = (sprite.Size / 2 - sprite.Pivot) * Object.Scale;
    }
}
