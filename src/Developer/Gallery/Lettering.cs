using System.Runtime.InteropServices;

namespace Skelmoor.Debugging;

/// <summary>Writes single lines for tools that have no canvas, in the font of the game's sentences.</summary>
static class Lettering
{
    static readonly List<Vertex> verts = [];
    static readonly LetterMesh mesh = new();

    static BMFont Font => FontsController.Instance.DefaultLibrary.Arial10!;

    public static float WidthOf(string text) => Font.GetPreferredWidth(text, TextAnchor.UpperLeft);

    /// <param name="place">leads from the start of the line, on which the letters stand, to the world</param>
    /// <param name="outline">the colour of the rim; null for none</param>
    public static void Draw(SpriteBatch batch, string text, in Matrix3x2 place, Color fill, Color? outline = null)
    {
        Font.FillVerts(text, new TextGenerationSettings { Color = fill }, verts);
        mesh.Fill(CollectionsMarshal.AsSpan(verts), outline ?? Color.Clear);
        batch.Use(Material.Letters);
        mesh.Draw(batch, Font, Matrix3x2.CreateTranslation(0, Font.FontFile!.Common.Base) * place);
        batch.Use(null);
    }
}
