namespace Skelmoor;

/// <summary>
/// Fills the image beside it with what the player saw when a screen opened, half as bright. The picture is taken once, goes out of focus
/// over a dozen frames, and is kept until the image goes.
/// </summary>
public sealed class BlurFade : Component, IFrame
{
    /// <summary>Rounds of blurring, each wider than the last.</summary>
    const int Amount = 3;

    const float Small = 0.3f, Medium = 0.55f;

    /// <summary>The passes of the first round, one a frame.</summary>
    static readonly Vector2[] round = [new(Small, 0), new(0, Small), new(0, Medium), new(Medium, 0)];

    static readonly Color halfBright = new(0.5f, 0.5f, 0.5f);

    Image image = null!;
    Blur? blur;
    int passesDone;
    bool preventDestroy;

    /// <summary>Whether the image gets a blurred picture. Otherwise it is plainly dark.</summary>
    public bool IsRendering { get; set; } = true;

    protected override void OnCreate() => image = Object.Require<Image>();

    /// <summary>Keeps the picture for the time after a screen above has covered it, instead of taking a new one.</summary>
    public void PreventNextDestroy() => preventDestroy = true;

    public void RenderBlur()
    {
        if (!IsRendering)
        {
            ShowPlain();
            return;
        }
        if (!preventDestroy || blur == null)
        {
            // The last picture mustn't show through this one.
            Release();
            blur = new Blur([.. MenuManager.Instance.Cameras]);
            passesDone = 0;
        }
        preventDestroy = false;
        Show(blur.Picture, halfBright);
    }

    /// <summary>Darkens what goes on behind, without a picture.</summary>
    public void ShowPlain()
    {
        preventDestroy = false;
        Release();
        Show(null, Colors.FadeBlack);
    }

    /// <summary>Shows what the other shows, and goes on doing so when the other has gone.</summary>
    public void TakeOver(BlurFade other)
    {
        blur = other.blur;
        other.blur = null;
        passesDone = Amount * round.Length;
        Show(other.image.Sprite, other.image.Color);
    }

    void Show(Sprite? picture, Color color)
    {
        image.Sprite = picture;
        image.Color = color;
        image.Enabled = true;
    }

    public void OnFrame()
    {
        if (blur == null || passesDone == Amount * round.Length)
            return;
        blur.Smear(round[passesDone % round.Length] * (passesDone / round.Length + 1));
        passesDone++;
        image.Sprite = blur.Picture;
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
