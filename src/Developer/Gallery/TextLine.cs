using System.Runtime.InteropServices;

namespace Skelmoor.Debugging;

/// <summary>Draws single lines in the font for sentences, for tools without a canvas.</summary>
static class TextLine
{
    static readonly List<Vertex> verts = [];
    static readonly TextMesh mesh = new();

    static BMFont Font => FontsController.Instance.DefaultLibrary.Arial10!;

    public static float GetWidth(string text) => Font.GetPreferredWidth(text, TextAnchor.UpperLeft);

    /// <param name="transform">transforms the start of the baseline to the world</param>
    /// <param name="outline">null for no outline</param>
    public static void Draw(SpriteBatch batch, string text, in Matrix3x2 transform, Color fill, Color? outline = null)
    {
        Font.FillVerts(text, new TextGenerationSettings { Color = fill }, verts);
        mesh.Build(CollectionsMarshal.AsSpan(verts), outline ?? Color.Clear);
        batch.Use(Material.Text);
        mesh.Draw(batch, Font, Matrix3x2.CreateTranslation(0, Font.FontFile!.Common.Base) * transform);
        batch.Use(null);
    }
}
