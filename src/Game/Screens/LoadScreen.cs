namespace Skelmoor;

/// <summary>
/// Covers everything while the game loads. The bus's destination blind is the progress bar, and a notice shows a tip or an error.
/// </summary>
public sealed partial class LoadScreen : Component, IFrameHandler
{
    const float FadeSeconds = 0.75f;

    /// <summary>The light's maximum speed, in full widths per second, so that it never jumps.</summary>
    const float MaxLightSpeed = 3;

    float progress;
    float shownProgress;
    Tweener? flicker;
    Tweener? fade;

    public bool IsActive { get; private set; }

    /// <summary>The button's action. The button is only shown after an error.</summary>
    public Action? ButtonClicked { get; set; }

    public void Show()
    {
        IsActive = true;
        TweenUtils.KillAndNull(ref fade);
        backdrop.Object.Active = true;
        Object.Active = true;
    }

    /// <summary>Fades out the screen.</summary>
    public void Hide()
    {
        IsActive = false;

        // Faded as a single picture, because the parts of the bus overlap.
        var snapshot = new RenderTarget("load screen", Screen.Width, Screen.Height);
        camera.Render(snapshot);
        backdrop.Object.Active = false;
        fadingPicture.Sprite = snapshot.Sprite;
        fadingPicture.Tint = Color.White;

        fade = fadingPicture.TweenAlpha(0, FadeSeconds).On(TweenClock.Unscaled).OnComplete(() => Object.Active = false).OnKill(() =>
        {
            fadingPicture.Sprite = null;
            snapshot.Release();
        });
    }

    public bool IsLightFull => shownProgress >= 1;

    /// <param name="value">0 to 1</param>
    public void SetProgress(float value)
    {
        progress = value;
        // the light grows gradually, but goes back at once for a new attempt
        shownProgress = Math.Min(shownProgress, value);
    }

    public void OnFrame()
    {
        shownProgress = Math.Min(progress, shownProgress + MaxLightSpeed * Clock.UnscaledDeltaTime);
        light.SizeDelta = light.SizeDelta with { X = Math.Max(MinLightWidth, MaxLightWidth * shownProgress) };
    }

    /// <summary>Shows a text on the blind.</summary>
    public void SetText(string text)
    {
        darkText.Text = text;
        brightText.Text = text;
    }

    /// <summary>Shows an error in place of the tip.</summary>
    public void SetErrorText(string text)
    {
        notice.Text = text == "" ? tip : text;
        FitPaper();
    }

    /// <summary>Shows a note for developers in a corner.</summary>
    public void SetDebugText(string text) => debugText.Text = text == "" ? "" : "#" + text;

    /// <summary>Shows or hides the button that tries again.</summary>
    public void SetButtonEnabled(bool enabled) => button.Active = enabled;

    /// <summary>Starts or stops the flicker of the bus's lamp, which means that a service is slow to respond.</summary>
    public void SetSlowLoadingIndicatorVisible(bool visible)
    {
        TweenUtils.KillAndNull(ref flicker);
        backdrop.Lamp.Tint = Color.White.WithAlpha(StartBackdrop.LampAlpha);
        if (visible)
            flicker = backdrop.Lamp.TweenAlpha(0.1f, 0.5f).On(TweenClock.Unscaled).WithYoyo();
    }

    protected override void OnDestroy()
    {
        TweenUtils.KillAndNull(ref flicker);
        TweenUtils.KillAndNull(ref fade);
    }
}
