namespace Skelmoor;

/// <summary>Adds texts to an interface with a single call.</summary>
public static class TextBuilding
{
    /// <summary>Adds a text. The side of the parent to which the rectangle is anchored is also the text's alignment.</summary>
    /// <param name="size">height of the letters in units; the object is scaled if the font has another size</param>
    /// <param name="paletteIndex">an index in the <see cref="TextColorPalette"/></param>
    public static TextV2 AddText(
        this SceneObject parent, string text, TextAnchor anchor, float x,
        float y, float width, float height, BMFont.FontFamily family, float size, int paletteIndex = TextColorPalette.Sentence)
    {
        var font = FontsController.Instance.DefaultLibrary.GetFont(family)!;
        float scale = size / font.FontFile!.Info.Size;
        var rect = parent.AddRect(text, anchor, x, y, width / scale, height / scale);
        rect.Object.Scale = new Vector2(scale);
        return rect.Object.Add(new TextV2 { Font = font, Text = text, Alignment = anchor, PaletteIndex = paletteIndex });
    }
}
