using System.Runtime.InteropServices;

namespace Skelmoor.Engine;

/// <summary>
/// A corner of a quad in the graphics card's format: position, texture coordinates (from the top), tint and mix. Four of them, in order
/// round it, make a quad.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex
{
    public float X, Y, U, V;
    public uint Tint, Mix;
}

/// <summary>Consecutive quads that share texture, material and clip, and are drawn in one call.</summary>
/// <param name="First">index of the first quad</param>
readonly record struct Run(int First, Texture? Texture, Material Material, Bounds Clip);

/// <summary>
/// Collects pictures and draws them together, in order. Only changes of texture, material or clip are costly: a hundred are fine, a
/// thousand are not.
/// </summary>
public sealed partial class SpriteBatch
{
    readonly List<Run> runs = [];
    Vertex[] vertices = new Vertex[4096];
    int quadCount;

    /// <summary>The current run's texture; null if the next quad must find or start a run.</summary>
    Texture? texture;

    Material material = Material.Plain;

    /// <summary>The area that <see cref="EndClipBelow"/> restores.</summary>
    Bounds outerClip = Bounds.Infinite;
    Bounds clip = Bounds.Infinite;

    /// <summary>Number of quads waiting to be drawn.</summary>
    public int Count => quadCount;

    /// <summary>Adds a picture in its original size.</summary>
    /// <param name="transform">from the sprite's units, relative to its pivot, to the world</param>
    /// <param name="tint">multiplies; see <see cref="Color.Premultiplied"/>. <see cref="Color.Additive"/> draws additively.</param>
    /// <param name="mix">a colour blended over the picture by its opacity; see <see cref="Color.Straight"/></param>
    public void Draw(Sprite sprite, in Matrix3x2 transform, uint tint = 0xFFFFFFFF, uint mix = 0)
    {
        // Gaps could show between the columns of a rotated picture.
        bool isRotated = transform.M12 != 0 || transform.M21 != 0;
        if (isRotated)
        {
            Add(sprite.Texture, sprite.Corners, sprite.Uv, transform, tint, mix);
            return;
        }

        var fromLowerLeft = Matrix3x2.CreateTranslation(-sprite.Pivot) * transform;
        foreach (ref readonly var column in sprite.Columns.AsSpan())
            DrawPart(sprite, column, fromLowerLeft, tint, mix);
    }

    void Add(Texture? from, in Bounds corners, in Bounds uv, in Matrix3x2 transform, uint tint, uint mix)
    {
        if (from != texture)
            UseTexture(from);

        float leftX = corners.Left * transform.M11 + transform.M31;
        float leftY = corners.Left * transform.M12 + transform.M32;
        float rightX = corners.Right * transform.M11 + transform.M31;
        float rightY = corners.Right * transform.M12 + transform.M32;
        float bottomX = corners.Bottom * transform.M21;
        float bottomY = corners.Bottom * transform.M22;
        float topX = corners.Top * transform.M21;
        float topY = corners.Top * transform.M22;

        var quad = NextQuad();
        // The last corner comes first, so that the span's length is only checked once.
        quad[3] = new Vertex { X = rightX + topX, Y = rightY + topY, U = uv.Right, V = uv.Top, Tint = tint, Mix = mix };
        quad[0] = new Vertex { X = leftX + topX, Y = leftY + topY, U = uv.Left, V = uv.Top, Tint = tint, Mix = mix };
        quad[1] = new Vertex { X = leftX + bottomX, Y = leftY + bottomY, U = uv.Left, V = uv.Bottom, Tint = tint, Mix = mix };
        quad[2] = new Vertex { X = rightX + bottomX, Y = rightY + bottomY, U = uv.Right, V = uv.Bottom, Tint = tint, Mix = mix };
    }

    Span<Vertex> NextQuad()
    {
        int first = quadCount * 4;
        if (first == vertices.Length)
            Array.Resize(ref vertices, first * 2);

        quadCount++;
        return vertices.AsSpan(first, 4);
    }

    /// <summary>Draws everything that follows with this material; null is the plain one.</summary>
    public void Use(Material? newMaterial)
    {
        newMaterial ??= Material.Plain;
        if (material == newMaterial)
            return;

        material = newMaterial;
        BreakRun();
    }

    /// <summary>Clips to this area of the world, until <see cref="ClearClip"/>.</summary>
    public void SetClip(Bounds area)
    {
        outerClip = area;
        ApplyClip(area);
    }

    public void ClearClip() => SetClip(Bounds.Infinite);

    /// <summary>Clips everything below this height in the world, until <see cref="EndClipBelow"/>.</summary>
    public void ClipBelow(float worldY) => ApplyClip(outerClip with { Bottom = Math.Max(outerClip.Bottom, worldY) });

    /// <summary>Ends <see cref="ClipBelow"/>.</summary>
    public void EndClipBelow() => ApplyClip(outerClip);

    void ApplyClip(Bounds area)
    {
        if (clip == area)
            return;

        clip = area;
        BreakRun();
    }

    /// <summary>Makes the next quad find or start a matching run.</summary>
    void BreakRun() => texture = null;

    void UseTexture(Texture? newTexture)
    {
        texture = newTexture;
        if (runs.Count > 0)
        {
            var last = runs[^1];
            // Plain quads use no texture, so they can join a run with any.
            bool fitsTexture = last.Texture == newTexture || last.Texture == null || newTexture == null;
            if (fitsTexture && last.Material == material && last.Clip == clip)
            {
                texture = last.Texture ?? newTexture;
                runs[^1] = last with { Texture = texture };
                return;
            }
        }

        runs.Add(new Run(quadCount, newTexture, material, clip));
    }

    /// <summary>
    /// Tints and mixes the last quads. A full mix, such as a figure's outline has, is only replaced by another full one.
    /// </summary>
    /// <param name="firstQuad">index of the first quad that changes</param>
    internal void ApplyColor(int firstQuad, Color tint, Color mix)
    {
        var corners = vertices.AsSpan(firstQuad * 4, (quadCount - firstQuad) * 4);
        if (tint != Color.White)
        {
            uint factor = tint.Premultiplied;
            foreach (ref var corner in corners)
                corner.Tint = Color.Multiply(corner.Tint, factor);
        }

        if (mix.A > 0)
        {
            // The opacity is the highest byte.
            const uint minFullMix = 0xFF000000;
            uint straight = mix.Straight;
            foreach (ref var corner in corners)
            {
                if (corner.Mix < minFullMix || straight >= minFullMix)
                    corner.Mix = straight;
            }
        }
    }

    /// <summary>The bounding box of everything collected, ignoring clips.</summary>
    internal Bounds ContentBounds
    {
        get
        {
            var low = new Vector2(float.PositiveInfinity);
            var high = new Vector2(float.NegativeInfinity);
            foreach (ref readonly var corner in vertices.AsSpan(0, quadCount * 4))
            {
                var position = new Vector2(corner.X, corner.Y);
                low = Vector2.Min(low, position);
                high = Vector2.Max(high, position);
            }

            return new Bounds(low.X, low.Y, high.X, high.Y);
        }
    }

    internal void Flush(in View view) => Flush(FindCover(view) ?? 0, view);

    /// <summary>Empties the batch without drawing it, but loads its textures, because they may be visible again soon.</summary>
    internal void LoadTexturesAndClear() => Flush(hiddenQuadCount: quadCount, view: default);

    /// <summary>Draws the quads and empties the batch.</summary>
    /// <param name="hiddenQuadCount">number of quads at the start that aren't drawn</param>
    void Flush(int hiddenQuadCount, in View view)
    {
        try
        {
            if (quadCount > 0)
                SpriteBuffers.Draw(vertices.AsSpan(0, quadCount * 4), CollectionsMarshal.AsSpan(runs), hiddenQuadCount, view);
        }
        finally
        {
            Clear();
        }
    }

    /// <summary>Empties the batch without drawing it, and resets material and clip.</summary>
    public void Clear()
    {
        quadCount = 0;
        runs.Clear();
        texture = null;
        material = Material.Plain;
        outerClip = Bounds.Infinite;
        clip = Bounds.Infinite;
    }
}
