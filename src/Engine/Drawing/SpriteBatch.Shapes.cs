namespace Skelmoor.Engine;

/// <summary>Pictures that fill a given size, and plain coloured shapes.</summary>
public sealed partial class SpriteBatch
{
    /// <summary>A texture coordinate outside every texture, for which the shader paints white.</summary>
    const float NoTexel = -1;

    static readonly Bounds noUv = new(NoTexel, NoTexel, NoTexel, NoTexel);

    /// <summary>Adds a plain rectangle.</summary>
    public void Fill(in Bounds area, in Matrix3x2 transform, uint tint)
    {
        EnsureRun();
        Add(texture, area, noUv, transform, tint, mix: 0);
    }

    /// <summary>
    /// Adds a plain quadrilateral with a colour gradient between its corners, which are in order round it. With two equal corners it is a
    /// triangle.
    /// </summary>
    public void Fill((Vector2 At, uint Tint) a, (Vector2 At, uint Tint) b, (Vector2 At, uint Tint) c, (Vector2 At, uint Tint) d)
    {
        EnsureRun();
        var quad = NextQuad();
        quad[0] = CreatePlainVertex(a.At, a.Tint);
        quad[1] = CreatePlainVertex(b.At, b.Tint);
        quad[2] = CreatePlainVertex(c.At, c.Tint);
        quad[3] = CreatePlainVertex(d.At, d.Tint);
    }

    /// <summary>Adds a rectangle for materials that paint by position and need no picture.</summary>
    /// <param name="positions">the range of the material's "at"</param>
    public void Fill(in Bounds area, in Bounds positions, in Matrix3x2 transform, uint tint)
    {
        EnsureRun();
        Add(texture, area, positions, transform, tint, mix: 0);
    }

    static Vertex CreatePlainVertex(Vector2 position, uint tint) =>
        new() { X = position.X, Y = position.Y, U = NoTexel, V = NoTexel, Tint = tint };

    /// <summary>Starts a run if there is none. Otherwise a plain quad joins the current one, whatever its texture.</summary>
    void EnsureRun()
    {
        if (texture == null)
            UseTexture(null);
    }

    /// <summary>
    /// Adds a picture stretched to a size. Its <see cref="Sprite.Slice"/> edges keep their width, unless the size is too small for them.
    /// </summary>
    /// <param name="transform">from units, relative to the stretched picture's lower left corner, to the world</param>
    public void DrawStretched(Sprite sprite, Vector2 size, in Matrix3x2 transform, uint tint = 0xFFFFFFFF, uint mix = 0)
    {
        if (sprite.Slice is not { } slice)
        {
            var stretch = Matrix3x2.CreateTranslation(sprite.Pivot) * Matrix3x2.CreateScale(size / sprite.Size);
            Draw(sprite, stretch * transform, tint, mix);
            return;
        }

        // In a size that is too small for both edges, they shrink to fit. The tiny number avoids a division by zero.
        float squeezeX = Math.Min(1, size.X / Math.Max(slice.Left + slice.Right, 1e-6f));
        float squeezeY = Math.Min(1, size.Y / Math.Max(slice.Top + slice.Bottom, 1e-6f));
        Span<float> x = [0, slice.Left * squeezeX, size.X - slice.Right * squeezeX, size.X];
        Span<float> y = [0, slice.Bottom * squeezeY, size.Y - slice.Top * squeezeY, size.Y];

        ref readonly var uv = ref sprite.Uv;
        var uvPerUnit = new Vector2(uv.Width, uv.Height) / sprite.Size;
        Span<float> u = [uv.Left, uv.Left + slice.Left * uvPerUnit.X, uv.Right - slice.Right * uvPerUnit.X, uv.Right];
        Span<float> v = [uv.Bottom, uv.Bottom + slice.Bottom * uvPerUnit.Y, uv.Top - slice.Top * uvPerUnit.Y, uv.Top];

        for (int row = 0; row < 3; row++)
        {
            for (int column = 0; column < 3; column++)
            {
                var part = new Bounds(x[column], y[row], x[column + 1], y[row + 1]);
                if (part.Width > 0 && part.Height > 0)
                    Add(sprite.Texture, part, new Bounds(u[column], v[row], u[column + 1], v[row + 1]), transform, tint, mix);
            }
        }
    }

    /// <summary>Tiles a size with copies of a picture. The last ones are cut off.</summary>
    /// <param name="transform">from units, relative to the lower left corner of the whole, to the world</param>
    public void DrawTiled(Sprite sprite, Vector2 size, in Matrix3x2 transform, uint tint = 0xFFFFFFFF, uint mix = 0)
    {
        for (float y = 0; y < size.Y; y += sprite.Size.Y)
        {
            for (float x = 0; x < size.X; x += sprite.Size.X)
            {
                var room = Vector2.Min(size - new Vector2(x, y), sprite.Size);
                DrawPart(sprite, new Bounds(0, 0, room.X, room.Y), Matrix3x2.CreateTranslation(x, y) * transform, tint, mix);
            }
        }
    }

    /// <summary>Adds part of a picture, such as the filled part of a progress bar.</summary>
    /// <param name="part">in the sprite's units from its lower left corner, which is the transform's origin</param>
    public void DrawPart(Sprite sprite, in Bounds part, in Matrix3x2 transform, uint tint = 0xFFFFFFFF, uint mix = 0)
    {
        ref readonly var uv = ref sprite.Uv;
        var uvPerUnit = new Vector2(uv.Width, uv.Height) / sprite.Size;
        var partUv = new Bounds(
            uv.Left + part.Left * uvPerUnit.X,
            uv.Bottom + part.Bottom * uvPerUnit.Y,
            uv.Left + part.Right * uvPerUnit.X,
            uv.Bottom + part.Top * uvPerUnit.Y);
        Add(sprite.Texture, part, partUv, transform, tint, mix);
    }

    /// <summary>Adds the part of a picture between four points, in order round it, such as a clock sector or a torn edge.</summary>
    /// <param name="a">in the sprite's units from its lower left corner, which is the transform's origin</param>
    public void DrawPart(
        Sprite sprite, Vector2 a, Vector2 b, Vector2 c, Vector2 d, in Matrix3x2 transform, uint tint = 0xFFFFFFFF, uint mix = 0)
    {
        if (sprite.Texture != texture)
            UseTexture(sprite.Texture);

        var quad = NextQuad();
        quad[0] = Corner(sprite, a, transform, tint, mix);
        quad[1] = Corner(sprite, b, transform, tint, mix);
        quad[2] = Corner(sprite, c, transform, tint, mix);
        quad[3] = Corner(sprite, d, transform, tint, mix);
    }

    static Vertex Corner(Sprite sprite, Vector2 position, in Matrix3x2 transform, uint tint, uint mix)
    {
        ref readonly var uv = ref sprite.Uv;
        var share = position / sprite.Size;
        var point = Vector2.Transform(position, transform);
        return new Vertex
        {
            X = point.X,
            Y = point.Y,
            U = uv.Left + share.X * uv.Width,
            V = uv.Bottom + share.Y * uv.Height,
            Tint = tint,
            Mix = mix,
        };
    }
}
