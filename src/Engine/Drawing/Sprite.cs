namespace Skelmoor.Engine;

/// <summary>
/// Part of a texture. Sizes are in units (four texels each), measured from the lower left corner; a sprite is drawn with its pivot at the
/// object's position.
/// </summary>
public sealed class Sprite
{
    Bounds corners;
    Bounds uv;
    bool measured;

    public required string Name { get; init; }
    public required Texture Texture { get; init; }

    /// <summary>The part in texels, with rows counted from the top of the texture.</summary>
    public required (int X, int Y, int Width, int Height) TextureArea { get; init; }

    public required Vector2 Size { get; init; }
    public required Vector2 Pivot { get; init; }

    /// <summary>Widths, in units, of the edges of a nine-part picture, which stay the same when it is stretched.</summary>
    public (float Left, float Top, float Right, float Bottom)? Slice { get; init; }

    /// <summary>Other numbers that the artist has given for the picture, such as "pad", "base", "at" or "content-down".</summary>
    public IReadOnlyDictionary<string, float[]> Metadata { get; init; } = new Dictionary<string, float[]>();

    /// <summary>
    /// The parts that aren't fully transparent, from left to right, in units from the lower left corner. Without a graphics card, a
    /// transparent pixel takes as long to draw as any other.
    /// </summary>
    public Bounds[] Columns
    {
        get => field ??= [new Bounds(0, 0, Size.X, Size.Y)];
        init;
    }

    /// <summary>The rectangle that the picture covers, in units from its pivot.</summary>
    internal ref readonly Bounds Corners
    {
        get
        {
            if (!measured)
                Measure();

            return ref corners;
        }
    }

    /// <summary>The part in texture coordinates. They count from the top, so Bottom is larger than Top.</summary>
    internal ref readonly Bounds Uv
    {
        get
        {
            if (!measured)
                Measure();

            return ref uv;
        }
    }

    /// <summary>Calculates both rectangles on first use: in the constructor, the properties aren't set yet.</summary>
    void Measure()
    {
        corners = new Bounds(-Pivot.X, -Pivot.Y, Size.X - Pivot.X, Size.Y - Pivot.Y);

        uv = new Bounds(
            (float)TextureArea.X / Texture.Width,
            (float)(TextureArea.Y + TextureArea.Height) / Texture.Height,
            (float)(TextureArea.X + TextureArea.Width) / Texture.Width,
            (float)TextureArea.Y / Texture.Height);

        measured = true;
    }

    public override string ToString() => Name;
}
