namespace Skelmoor.Engine;

/// <summary>How a partly filled <see cref="Image"/> fills up: from one side, or round like a clock.</summary>
public enum ImageFill { All, FromLeft, FromRight, FromBottom, FromTop, Clockwise, CounterClockwise }

/// <summary>
/// A picture that fills its rectangle; its <see cref="Sprite.Slice"/> edges keep their width. Without a picture, a plain rectangle in its
/// colour.
/// </summary>
public class Image : Graphic, ISized
{
    Sprite? sprite;

    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            if (sprite == value)
                return;

            sprite = value;
            // An image that isn't part of an object yet has no rectangle.
            if (IsActiveInScene)
                Rect.InvalidateLayout();
        }
    }

    /// <summary>The picture for a button's current state, which overrides <see cref="Sprite"/>; null for none.</summary>
    public Sprite? StateSprite { get; set; }

    /// <summary>A colour blended over the picture by its opacity.</summary>
    public Color Mix { get; set; } = Color.Clear;

    /// <summary>Whether the picture is tiled instead of stretched.</summary>
    public bool Tiled { get; set; }

    /// <summary>Whether the picture keeps its aspect ratio, even if that leaves part of the rectangle empty.</summary>
    public bool PreservesAspect { get; set; }

    public ImageFill Fill { get; set; }

    /// <summary>The visible share, from 0 to 1, if <see cref="Fill"/> isn't All. Clock hands start at the top.</summary>
    public float FillAmount { get; set; } = 1;

    public virtual SizeRequest WidthRequest => SizeRequest.Prefer(DefaultSize.X);

    public virtual SizeRequest HeightRequest => SizeRequest.Prefer(DefaultSize.Y);

    /// <summary>The picture's original size; one that can be stretched or tiled needs no more than its edges.</summary>
    Vector2 DefaultSize
    {
        get
        {
            if (Sprite == null)
                return Vector2.Zero;
            if (Sprite.Slice is { } edges)
                return new Vector2(edges.Left + edges.Right, edges.Top + edges.Bottom);

            return Tiled ? Vector2.Zero : Sprite.Size;
        }
    }

    protected internal override void Draw(SpriteBatch batch)
    {
        if (Color.A <= 0)
            return;

        uint tint = Color.Premultiplied;
        var area = Rect.Bounds;
        var sprite = StateSprite ?? Sprite;
        if (sprite == null)
        {
            batch.Fill(PartialImage.GetFilledArea(area, Fill, FillAmount), Object.World, tint);
            return;
        }

        if (PreservesAspect)
            area = FitInside(area, sprite.Size);

        var transform = Matrix3x2.CreateTranslation(area.Left, area.Bottom) * Object.World;
        uint mix = Mix.Straight;
        if (Tiled)
            batch.DrawTiled(sprite, area.Size, transform, tint, mix);
        else if (Fill == ImageFill.All)
            batch.DrawStretched(sprite, area.Size, transform, tint, mix);
        else
            PartialImage.Draw(batch, sprite, area.Size, Fill, FillAmount, transform, tint, mix);
    }

    static Bounds FitInside(Bounds area, Vector2 size)
    {
        float scale = Math.Min(area.Width / size.X, area.Height / size.Y);
        return Bounds.FromCenter(area.Center, size * scale);
    }

    /// <summary>Shows a picture in its original size.</summary>
    public void SetSprite(Sprite? newSprite)
    {
        Sprite = newSprite;
        SetNativeSize();
    }

    /// <summary>Resizes the image to the picture's original size.</summary>
    public void SetNativeSize()
    {
        if (Sprite == null)
            return;

        // Separate anchors would add the distance between them to the size.
        Rect.AnchorMax = Rect.AnchorMin;
        Rect.SizeDelta = Sprite.Size;
    }
}
