namespace Skelmoor.Engine;

/// <summary>Collects pictures and sends them to the graphics card together.</summary>
public sealed class SpriteBatch
{
    /// <param name="place">leads from the sprite's units, counted from its pivot, to the world's</param>
    /// <param name="tint">multiplies; see <see cref="Color.Premultiplied"/>. Opacity 0 with a colour adds light.</param>
    /// <param name="mix">pulls towards a colour by its opacity; see <see cref="Color.Straight"/></param>
    public void Draw(Sprite sprite, in Matrix3x2 place, uint tint = 0xFFFFFFFF, uint mix = 0) { }

    /// <summary>Until <see cref="ShowAll"/>, nothing below this height in the world is drawn.</summary>
    public void HideBelow(float worldY) { }

    public void ShowAll() { }
}
