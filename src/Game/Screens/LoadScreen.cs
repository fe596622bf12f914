namespace Skelmoor;

/// <summary>
/// Covers everything while the game loads. The blind of the bus fills with light, and a notice says something useful, or what went wrong.
/// </summary>
public sealed partial class LoadScreen : Component, IFrame
{
    const float FadeSeconds = 0.75f;

    /// <summary>The light never jumps: it takes a third of a second for the whole blind.</summary>
    const float LightSpeed = 3;

    float progress;
    float shownProgress;
    Motion? flicker;
    Motion? fade;

    public bool IsActive { get; private set; }

    /// <summary>What a click on the button does. The button shows only when something went wrong.</summary>
    public Action? ButtonClicked { get; set; }

    public void Show()
    {
        IsActive = true;
        TweenUtils.KillAndNull(ref fade);
        dusk.Object.Active = true;
        Object.Active = true;
    }

    /// <summary>Lets the screen fade away over what lies behind.</summary>
    public void Hide()
    {
        IsActive = false;
        // As one picture: the parts of the bus overlap.
        var last = new RenderTarget("load screen", Screen.Width, Screen.Height);
        camera.Render(last);
        dusk.Object.Active = false;
        farewell.Sprite = last.Picture;
        farewell.Tint = Color.White;
        fade = farewell.TweenAlpha(0, FadeSeconds).On(TweenClock.Unscaled).OnComplete(() => Object.Active = false).OnKill(() =>
        {
            farewell.Sprite = null;
            last.Release();
        });
    }

    public bool IsLightFull => shownProgress >= 1;

    /// <param name="value">0 to 1</param>
    public void SetProgress(float value)
    {
        progress = value;
        shownProgress = Math.Min(shownProgress, value);
    }

    public void OnFrame()
    {
        shownProgress = Math.Min(progress, shownProgress + LightSpeed * Clock.UnscaledDelta);
        light.SizeDelta = light.SizeDelta with { X = Math.Max(ThinnestLight, FullLight * shownProgress) };
    }

    /// <summary>Shows words on the blind.</summary>
    public void SetText(string text)
    {
        darkWords.Text = text;
        brightWords.Text = text;
    }

    /// <summary>Shows an error in place of the tip.</summary>
    public void SetErrorText(string text)
    {
        notice.Text = text == "" ? tip : text;
        FitPaper();
    }

    /// <summary>Shows a note for developers in a corner.</summary>
    public void SetDebugText(string text) => debugText.Text = text == "" ? "" : "#" + text;

    public void SetButtonEnabled(bool enabled) => button.Active = enabled;

    /// <summary>Lets the lamp of the bus flicker while a service is slow to answer.</summary>
    public void SetSlowLoadingIndicatorVisible(bool visible)
    {
        TweenUtils.KillAndNull(ref flicker);
        dusk.Lamp.Tint = Color.White.WithAlpha(StartBackdrop.LampLight);
        if (visible)
            flicker = dusk.Lamp.TweenAlpha(0.1f, 0.5f).On(TweenClock.Unscaled).BackAndForth();
    }

    protected override void OnDestroy()
    {
        TweenUtils.KillAndNull(ref flicker);
        TweenUtils.KillAndNull(ref fade);
    }
}
