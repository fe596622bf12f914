namespace Skelmoor;

/// <summary>A rectangle without a picture. Its material calculates each pixel's colour from its position.</summary>
public abstract class PatternGraphic : Graphic
{
    static readonly Bounds centeredCoordinates = new(-1, -1, 1, 1);

    protected override void Draw(SpriteBatch batch)
    {
        if (Color.A <= 0)
            return;

        var area = Rect.Bounds;
        uint tint = Color.Premultiplied;
        // Materials for pictures, such as the grey of locked things, can't paint patterns, so use a plain colour.
        if ((Material ?? DefaultMaterial) is { PaintsByPosition: true })
            batch.Fill(area, GetCoordinates(area), Object.World, tint);
        else
            batch.Fill(area, Object.World, tint);
    }

    /// <summary>Returns the material's coordinates of the corners; by default from -1 to 1.</summary>
    protected virtual Bounds GetCoordinates(in Bounds area) => centeredCoordinates;

    /// <summary>
    /// Returns the corners' distances from the left edge and from the upper or lower edge, whichever is closer to the pivot. So a pattern
    /// stays in place when the other edge moves.
    /// </summary>
    protected Bounds GetEdgeDistances(in Bounds area) =>
        Rect.Pivot.Y < 0.5f ? new Bounds(0, 0, area.Width, area.Height) : new Bounds(0, area.Height, area.Width, 0);
}

/// <summary>A rectangle of one colour.</summary>
public sealed class ImageWithoutTexture : PatternGraphic
{
    protected override Material DefaultMaterial => Materials.UINoTexture;
}

/// <summary>A colour that fades from the middle to both sides.</summary>
public sealed class ImageGradient : PatternGraphic
{
    /// <summary>For <see cref="Part"/>: the half that fades to the left, and the one that fades to the right.</summary>
    public static readonly (float Left, float Right) LeftHalf = (-1, 0), RightHalf = (0, 1);

    /// <summary>The visible part, from -1 on the left to 1 on the right. By default it is all visible.</summary>
    public (float Left, float Right) Part { get; init; } = (-1, 1);

    protected override Material DefaultMaterial => Materials.UIAlphaGradient;

    protected override Bounds GetCoordinates(in Bounds area) => new(Part.Left, -1, Part.Right, 1);
}

/// <summary>A disc.</summary>
public sealed class ImageColorCircle : PatternGraphic
{
    protected override Material DefaultMaterial => Materials.UIColorCircle;
}
