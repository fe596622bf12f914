namespace Skelmoor.Engine;

/// <summary>Draws one picture at its object's position.</summary>
public sealed class SpriteRenderer : Renderer
{
    public Sprite? Sprite { get; set; }

    /// <summary>Whether the picture is drawn additively instead of covering what is behind it.</summary>
    public bool IsAdditive { get; set; }

    /// <summary>Whether the picture is flipped left to right. A negative scale of the object does the same.</summary>
    public bool FlipX { get; set; }

    /// <summary>The size to which the picture is stretched, keeping the pivot's relative position; null for its original size.</summary>
    public Vector2? Size { get; set; }

    /// <summary>Whether <see cref="Size"/> is filled with tiles instead of one stretched picture.</summary>
    public bool Tiled { get; set; }

    /// <summary>The picture's bounding box in the world at its original size, ignoring <see cref="Size"/>.</summary>
    public Bounds Bounds => Sprite == null ? default : Sprite.Corners.Transform(Object.World);

    protected internal override void Draw(SpriteBatch batch)
    {
        if (Sprite == null)
            return;

        uint tint = IsAdditive ? Color.White.Additive : Color.White.Premultiplied;
        var transform = Object.World;
        if (FlipX)
            transform = Matrix3x2.CreateScale(-1, 1) * transform;

        if (Size is not { } size)
        {
            batch.Draw(Sprite, transform, tint);
            return;
        }

        transform = Matrix3x2.CreateTranslation(-Sprite.Pivot / Sprite.Size * size) * transform;
        if (Tiled)
            batch.DrawTiled(Sprite, size, transform, tint);
        else
            batch.DrawStretched(Sprite, size, transform, tint);
    }
}
