namespace Skelmoor;

/// <summary>
/// Fills the image with a blurred, half as bright picture of what was visible when a screen opened. It is captured once and blurred over
/// twelve frames.
/// </summary>
public sealed class BlurFade : Component, IFrameHandler
{
    /// <summary>Number of blur rounds, each wider than the last.</summary>
    const int Amount = 3;

    const float Small = 0.3f, Medium = 0.55f;

    /// <summary>The blur radius in each pass of the first round, in the picture's pixels. There is one pass per frame.</summary>
    static readonly Vector2[] firstRoundRadii = [new(Small, 0), new(0, Small), new(0, Medium), new(Medium, 0)];

    static readonly Color halfBright = new(0.5f, 0.5f, 0.5f);

    Image image = null!;
    Blur? blur;
    int passesDone;

    /// <summary>Whether the picture is kept when the screen is hidden next, and reused when it is shown again.</summary>
    bool preventDestroy;

    /// <summary>Whether to blur. Otherwise the image is simply dark.</summary>
    public bool IsRendering { get; set; } = true;

    static int PassCount => Amount * firstRoundRadii.Length;

    protected override void OnCreate() => image = Object.Require<Image>();

    /// <summary>Keeps the picture while another screen covers this one, instead of capturing it again.</summary>
    public void PreventNextDestroy() => preventDestroy = true;

    public void RenderBlur()
    {
        if (!IsRendering)
        {
            ShowWithoutBlur();
            return;
        }

        if (!preventDestroy || blur == null)
        {
            // The old picture mustn't be visible in the new one.
            Release();
            blur = new Blur([.. MenuManager.Instance.Cameras]);
            passesDone = 0;
        }

        preventDestroy = false;
        Show(blur.Sprite, halfBright);
    }

    /// <summary>Darkens the live scene behind, without a captured picture.</summary>
    public void ShowWithoutBlur()
    {
        preventDestroy = false;
        Release();
        Show(sprite: null, Colors.FadeBlack);
    }

    /// <summary>Takes over the other's picture, which then survives it.</summary>
    public void TakeOver(BlurFade other)
    {
        blur = other.blur;
        other.blur = null;
        passesDone = PassCount;
        Show(other.image.Sprite, other.image.Color);
    }

    void Show(Sprite? sprite, Color color)
    {
        image.Sprite = sprite;
        image.Color = color;
        image.Enabled = true;
    }

    public void OnFrame()
    {
        if (blur == null || passesDone == PassCount)
            return;

        int round = 1 + passesDone / firstRoundRadii.Length;
        var firstRadius = firstRoundRadii[passesDone % firstRoundRadii.Length];
        blur.ApplyPass(firstRadius * round);
        passesDone++;
        image.Sprite = blur.Sprite;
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
        blur?.Release();
        blur = null;
    }
}
