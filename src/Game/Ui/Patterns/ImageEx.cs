namespace Skelmoor;

/// <summary>An image that layouts never shrink below its picture's size, and that is invisible without a picture.</summary>
public sealed class ImageEx : Image
{
    public override SizeRequest WidthRequest => base.WidthRequest with { Min = base.WidthRequest.Preferred };

    public override SizeRequest HeightRequest => base.HeightRequest with { Min = base.HeightRequest.Preferred };

    protected override void Draw(SpriteBatch batch)
    {
        if (Sprite != null || StateSprite != null)
            base.Draw(batch);
    }
}
