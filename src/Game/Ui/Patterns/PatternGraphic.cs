namespace Skelmoor;

/// <summary>A rectangle without a picture: its material paints it by the places that the corners have.</summary>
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

    /// <summary>What the material reads at the corners: -1 to 1 along both sides, unless the pattern counts in another way.</summary>
    protected virtual Area Places(in Area area) => centred;

    /// <summary>
    /// In units from the left edge and from the edge nearer to the pivot, so that lines stay there when the other one moves.
    /// </summary>
    protected Area Units(in Area area) =>
        Rect.Pivot.Y < 0.5f ? new Area(0, 0, area.Width, area.Height) : new Area(0, area.Height, area.Width, 0);
}

/// <summary>Plain colour.</summary>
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
