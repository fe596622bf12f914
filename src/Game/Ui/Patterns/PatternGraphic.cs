namespace Skelmoor;

/// <summary>A rectangle without a picture. Its material calculates each pixel's colour from its position.</summary>
public abstract class PatternGraphic : Graphic
{
    static readonly Area centred = new(-1, -1, 1, 1);

    protected override void Draw(SpriteBatch batch)
    {
        if (Color.A <= 0)
            return;
        var area = Rect.Area;
        uint tint = Color.Premultiplied;
        // Materials for pictures, such as the grey of locked things, can't paint patterns, so use a plain colour.
        if ((Material ?? UsualMaterial) is { PaintsByPlace: true })
            batch.Fill(area, Places(area), Object.World, tint);
        else
            batch.Fill(area, Object.World, tint);
    }

    /// <summary>Returns the material's coordinates of the corners; by default from -1 to 1.</summary>
    protected virtual Area Places(in Area area) => centred;

    /// <summary>
    /// Returns the corners' distances from the left edge and from the upper or lower edge, whichever is closer to the pivot. So a pattern
    /// stays in place when the other edge moves.
    /// </summary>
    protected Area Units(in Area area) =>
        Rect.Pivot.Y < 0.5f ? new Area(0, 0, area.Width, area.Height) : new Area(0, area.Height, area.Width, 0);
}

/// <summary>A rectangle of one colour.</summary>
public sealed class ImageWithoutTexture : PatternGraphic
{
    protected override Material UsualMaterial => Materials.UINoTexture;
}

/// <summary>A colour that fades from the middle to both sides.</summary>
public sealed class ImageGradient : PatternGraphic
{
    protected override Material UsualMaterial => Materials.UIAlphaGradient;
}

/// <summary>A disc.</summary>
public sealed class ImageColorCircle : PatternGraphic
{
    protected override Material UsualMaterial => Materials.UIColorCircle;
}
