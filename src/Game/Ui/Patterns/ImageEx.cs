namespace Skelmoor;

/// <summary>A picture that no layout makes smaller than it was drawn, and that shows nothing while it has none.</summary>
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
