namespace Skelmoor;

/// <summary>Shifts the image beside it so that the picture's own pivot lies on the anchor, as it does in the world.</summary>
public sealed class MoveImagePivotToAnchor : Component
{
    /// <summary>Moves the picture to its anchor again, after another one was set.</summary>
    public void Refresh()
    {
        if (Object.Get<Image>() is { Sprite: { } sprite } image)
            image.Rect.AnchoredPosition = (sprite.Size / 2 - sprite.Pivot) * Object.Scale;
    }
}
