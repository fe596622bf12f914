namespace Skelmoor;

/// <summary>A rectangle without a picture. Its material works out the colour of each point from where that lies.</summary>
public abstract class PatternGraphic : Graphic
{
    static readonly Area centred = new(-1, -1, 1, 1);

    protected override void Draw(SpriteBatch batch)
    {
        if (Color.A <= 0)
            return;
        var area = Rect.Area;
        uint tint = Color.Premultiplied;
        // A material for pictures, such as the grey of locked things, finds none here and paints plainly.
        if ((Material ?? UsualMaterial) is { PaintsByPlace: true })
            batch.Fill(area, Places(area), Object.World, tint);
        else
            batch.Fill(area, Object.World, tint);
    }

    /// <summary>Returns the places that the material reads at the corners: from -1 to 1, unless a pattern counts otherwise.</summary>
    protected virtual Area Places(in Area area) => centred;

    /// <summary>
    /// Returns places in units, from the left edge and from the upper or lower one that is nearer to the pivot. So lines stay where they
    /// are when the farther edge moves.
    /// </summary>
    protected Area Units(in Area area) =>
        Rect.Pivot.Y < 0.5f ? new Area(0, 0, area.Width, area.Height) : new Area(0, area.Height, area.Width, 0);
}

/// <summary>A rectangle of plain colour.</summary>
public sealed class ImageWithoutTexture : PatternGraphic
{
    protected override Material UsualMaterial => Materials.UINoTexture;
}

/// <summary>Colour that fades from the middle to both sides.</summary>
public sealed class ImageGradient : PatternGraphic
{
    protected override Material UsualMaterial => Materials.UIAlphaGradient;
}

/// <summary>A disc.</summary>
public sealed class ImageColorCircle : PatternGraphic
{
    protected override Material UsualMaterial => Materials.UIColorCircle;
}
