using System.Runtime.InteropServices;

namespace Skelmoor;

/// <summary>The cached vertices of a text's letters. All outlines are below all letters.</summary>
sealed class TextMesh
{
    readonly List<Vertex> corners = [];

    /// <param name="vertices">four corners per letter, as laid out by the font</param>
    /// <param name="outline">transparent for none</param>
    public void Build(ReadOnlySpan<Vertex> vertices, Color outline)
    {
        corners.Clear();
        if (outline.A > 0)
            AddOutlines(vertices, outline);

        corners.AddRange(vertices);
    }

    void AddOutlines(ReadOnlySpan<Vertex> vertices, Color outline)
    {
        // As the mix of a letter, an opaque colour selects its outlined shape on the font's page.
        uint outlineMix = Color.Black.Straight;
        uint lastAlpha = uint.MaxValue;
        uint tint = 0;
        foreach (var corner in vertices)
        {
            uint alpha = corner.Tint >> 24;
            // Most letters have the same opacity, so the tint is only calculated when that changes.
            if (alpha != lastAlpha)
                tint = outline.WithAlpha((int)(alpha * outline.A) / 255f).Premultiplied;

            lastAlpha = alpha;
            corners.Add(corner with { Tint = tint, Mix = outlineMix });
        }
    }

    /// <summary>Draws the letters. The batch must use a material for letters.</summary>
    public void Draw(SpriteBatch batch, BMFont font, in Matrix3x2 transform) =>
        batch.Draw(font.Page, CollectionsMarshal.AsSpan(corners), transform);
}
