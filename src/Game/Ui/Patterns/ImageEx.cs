namespace Skelmoor;

/// <summary>An image that layouts never shrink below its picture's size, and that is invisible without a picture.</summary>
public sealed class ImageEx : Image
{
    public override SizeWish WishedWidth => base.WishedWidth with { Min = base.WishedWidth.Preferred };

    public override SizeWish WishedHeight => base.WishedHeight with { Min = base.WishedHeight.Preferred };

    protected override void Draw(SpriteBatch batch)
    {
        if (Sprite != null || StateSprite != null)
            base.Draw(batch);
    }
}
