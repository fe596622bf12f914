namespace Skelmoor.Engine;

/// <summary>Shows one picture at the place of its object.</summary>
public sealed class SpriteRenderer : Renderer
{
    public Sprite? Sprite { get; set; }

    /// <summary>Whether the picture adds light in place of covering what lies behind.</summary>
    public bool IsLight { get; set; }

    /// <summary>Whether the picture is flipped left to right. A negative scale of the object does the same.</summary>
    public bool Mirrored { get; set; }

    /// <summary>The size to which the picture is stretched, with its pivot in the same share of it; null leaves it as it is.</summary>
    public Vector2? Size { get; set; }

    /// <summary>Fills <see cref="Size"/> with copies side by side, not with one stretched picture.</summary>
    public bool Tiled { get; set; }

    /// <summary>The upright rectangle in the world that the picture covers at its own size, whatever <see cref="Size"/> says.</summary>
    public Area Bounds => Sprite == null ? default : Sprite.Corners.Through(Object.World);

    protected internal override void Draw(SpriteBatch batch)
    {
        if (Sprite == null)
            return;
        uint tint = IsLight ? Color.White.Light : Color.White.Premultiplied;
        var place = Object.World;
        if (Mirrored)
            place = Matrix3x2.CreateScale(-1, 1) * place;
        if (Size is not { } size)
        {
            batch.Draw(Sprite, place, tint);
            return;
        }

        place = Matrix3x2.CreateTranslation(-Sprite.Pivot / Sprite.Size * size) * place;
        if (Tiled)
            batch.DrawTiled(Sprite, size, place, tint);
        else
            batch.DrawStretched(Sprite, size, place, tint);
    }
}
