using System.Runtime.InteropServices;

namespace Skelmoor.Engine;

/// <summary>Quads that are created once and drawn often, such as the letters of a text.</summary>
public sealed partial class SpriteBatch
{
    /// <summary>The corners that an effect is changing; reused, so that effects allocate nothing.</summary>
    readonly List<Vertex> changed = [];

    /// <summary>Adds precomputed quads.</summary>
    /// <param name="corners">four per quad</param>
    /// <param name="transform">from the corners' units to the world</param>
    public void Draw(Texture? from, ReadOnlySpan<Vertex> corners, in Matrix3x2 transform)
    {
        if (corners.IsEmpty)
            return;

        // Even quads without a texture may have to start a run.
        if (from != texture || texture == null)
            UseTexture(from);

        int first = quadCount * 4;
        int neededLength = first + corners.Length;
        if (neededLength > vertices.Length)
            Array.Resize(ref vertices, Math.Max(neededLength, vertices.Length * 2));

        quadCount += corners.Length / 4;

        var target = vertices.AsSpan(first, corners.Length);
        corners.CopyTo(target);
        Move(target, transform);
    }

    /// <summary>Applies an effect to the last quads, in local units.</summary>
    /// <param name="firstQuad">index of the first quad that changes</param>
    internal void ApplyEffect(int firstQuad, IMeshEffect effect, in Matrix3x2 transform)
    {
        // An effect can't distinguish quads of different textures.
        if (quadCount == firstQuad || runs[^1].First > firstQuad)
            return;
        if (!Matrix3x2.Invert(transform, out var inverse))
            return;

        changed.Clear();
        changed.AddRange(vertices.AsSpan(firstQuad * 4, (quadCount - firstQuad) * 4));
        Move(CollectionsMarshal.AsSpan(changed), inverse);
        effect.ModifyMesh(changed);
        quadCount = firstQuad;
        Draw(runs[^1].Texture, CollectionsMarshal.AsSpan(changed), transform);
    }

    static void Move(Span<Vertex> corners, in Matrix3x2 transform)
    {
        var right = new Vector2(transform.M11, transform.M12);
        var up = new Vector2(transform.M21, transform.M22);
        var start = transform.Translation;
        foreach (ref var corner in corners)
        {
            var moved = corner.X * right + corner.Y * up + start;
            corner.X = moved.X;
            corner.Y = moved.Y;
        }
    }
}
