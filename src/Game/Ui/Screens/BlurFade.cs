namespace Skelmoor;

/// <summary>
/// Fills the image beside it with what the player saw when a screen opened, blurred and half as bright. It is taken once and kept until
/// the image goes.
/// </summary>
public sealed class BlurFade : Component
{
    /// <summary>Rounds of blurring.</summary>
    const int Amount = 3;

    static readonly Color halfBright = new(0.5f, 0.5f, 0.5f);

    Image image = null!;
    RenderTarget? texture;
    bool preventDestroy;

    /// <summary>Otherwise the image is plainly dark.</summary>
    public bool IsRendering { get; set; } = true;

    protected override void OnCreate() => image = Object.Get<Image>()!;

    /// <summary>Keeps the picture through the next hiding, and in place of the next one: a screen above has covered it for a while.</summary>
    public void PreventNextDestroy() => preventDestroy = true;

    public void RenderBlur()
    {
        if (preventDestroy)
        {
            preventDestroy = false;
            return;
        }
        if (!IsRendering)
        {
            image.Enabled = true;
            image.Color = Colors.FadeBlack;
            return;
        }
        // Nobody wants to see the last picture through this one.
        Release();
        image.Enabled = false;
        texture = Blur.Take(Amount, [.. MenuManager.Instance.Cameras]);
        image.Sprite = texture.Picture;
        image.Color = halfBright;
        image.Enabled = true;
    }

    protected override void OnDisable()
    {
        if (!preventDestroy)
            Release();
    }

    protected override void OnDestroy() => Release();

    void Release()
    {
        image.Sprite = null;
        image.Enabled = false;
        texture?.Release();
        texture = null;
    }
}
