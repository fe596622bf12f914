using System.Runtime.InteropServices;

namespace Skelmoor;

/// <summary>Draws a short outlined text in the world. A crowd has too many numbers to give each a canvas.</summary>
sealed class WorldText
{
    /// <summary>Minimum size for the large font, because the small one would blur.</summary>
    const float MinLargeSize = 16;

    readonly List<Vertex> verts = [];
    readonly TextMesh mesh = new();
    BMFont? font;
    Matrix3x2 scale;

    /// <param name="size">in units</param>
    public void Write(string text, float size, Color fill, Color outline)
    {
        var family = size >= MinLargeSize ? BMFont.FontFamily.Impact30 : BMFont.FontFamily.Impact15;
        font = FontsController.Instance.DefaultLibrary.GetFont(family)!;
        scale = Matrix3x2.CreateScale(size / font.FontFile!.Info.Size);
        verts.Clear();
        font.FillVerts(text, new TextGenerationSettings { Color = fill, TextAnchor = TextAnchor.MiddleCenter }, verts);
        mesh.Build(CollectionsMarshal.AsSpan(verts), outline);
    }

    /// <param name="transform">position of the text's centre</param>
    public void Draw(SpriteBatch batch, in Matrix3x2 transform)
    {
        if (font == null)
            return;

        batch.Use(Material.Text);
        mesh.Draw(batch, font, scale * transform);
    }
}
