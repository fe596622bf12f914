namespace Skelmoor.Engine;

/// <summary>How an <see cref="Image"/> that shows only a share of itself fills up: from one side, or round like a clock.</summary>
public enum ImageFill { All, FromLeft, FromRight, FromBottom, FromTop, Clockwise, CounterClockwise }

/// <summary>
/// A picture that fills its rectangle; one with edges (<see cref="Sprite.Slice"/>) keeps them. Without a picture it is a plain
/// rectangle in its colour.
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
            if (Running)
                Rect.MarkLayout();
        }
    }

    /// <summary>The picture for a button's present state, shown in place of <see cref="Sprite"/>; null for none.</summary>
    public Sprite? StateSprite { get; set; }

    /// <summary>Pulls the picture towards a colour, as far as its opacity says.</summary>
    public Color Mix { get; set; } = Color.Clear;

    /// <summary>Whether the rectangle is filled with copies of the picture side by side, and not with a stretched one.</summary>
    public bool Tiled { get; set; }

    /// <summary>Whether the picture keeps its proportions, even if that leaves part of the rectangle free.</summary>
    public bool PreservesAspect { get; set; }

    public ImageFill Fill { get; set; }

    /// <summary>The share that shows, from 0 to 1, if <see cref="Fill"/> isn't all. Clock hands start at the top.</summary>
    public float FillAmount { get; set; } = 1;

    public virtual SizeWish WishedWidth => SizeWish.Prefer(UsualSize.X);

    public virtual SizeWish WishedHeight => SizeWish.Prefer(UsualSize.Y);

    /// <summary>
    /// The size in which the picture was drawn; a picture that can be stretched or repeated needs no more than its edges.
    /// </summary>
    Vector2 UsualSize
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
        var area = Rect.Area;
        var sprite = StateSprite ?? Sprite;
        if (sprite == null)
        {
            batch.Fill(ImageParts.Cut(area, Fill, FillAmount), Object.World, tint);
            return;
        }
        if (PreservesAspect)
            area = Fitted(area, sprite.Size);
        var place = Matrix3x2.CreateTranslation(area.Left, area.Bottom) * Object.World;
        uint mix = Mix.Straight;
        if (Tiled)
            batch.DrawTiled(sprite, area.Size, place, tint, mix);
        else if (Fill == ImageFill.All)
            batch.DrawStretched(sprite, area.Size, place, tint, mix);
        else
            ImageParts.Draw(batch, sprite, area.Size, Fill, FillAmount, place, tint, mix);
    }

    static Area Fitted(Area area, Vector2 size)
    {
        float scale = Math.Min(area.Width / size.X, area.Height / size.Y);
        return Area.Around(area.Middle, size * scale);
    }

    /// <summary>Shows a picture in its own size.</summary>
    public void SetSprite(Sprite? wanted)
    {
        Sprite = wanted;
        SetNativeSize();
    }

    /// <summary>Makes the image as large as the picture was drawn.</summary>
    public void SetNativeSize()
    {
        if (Sprite == null)
            return;
        Rect.AnchorMax = Rect.AnchorMin;
        Rect.SizeDelta = Sprite.Size;
    }
}
