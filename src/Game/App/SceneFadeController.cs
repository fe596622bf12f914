namespace Skelmoor;

/// <summary>Fades a scene to black and back. The black screen blocks clicks.</summary>
public sealed class SceneFadeController : Component
{
    readonly Queue<Action> fadeComplete = new();
    Graphic fade = null!;
    Tweener? currentFade;

    public bool FadeInProgress => currentFade != null;

    /// <summary>Whether the current or last fade goes from black to the scene.</summary>
    public bool IsFadeIn { get; private set; }

    /// <summary>Adds a controller that covers the whole canvas and is transparent at first.</summary>
    public static SceneFadeController Add(SceneObject canvas) =>
        canvas.AddStretched(nameof(SceneFadeController)).Object.Add<SceneFadeController>();

    protected override void OnCreate()
    {
        fade = Object.Add(new ImageWithoutTexture { IsRaycastTarget = false });
        SetAlpha(0);
    }

    /// <summary>Fades to black. If another fade is still running, its callback is called at the end of this one.</summary>
    /// <param name="affectSounds">whether sounds fade out, too</param>
    /// <param name="affectAmbient">whether the music fades out, too</param>
    /// <param name="duration">in seconds of real time</param>
    public void ShowFade(Action? onFadeComplete, bool affectSounds, bool affectAmbient, float duration)
    {
        if (affectSounds)
            SoundManager.Instance?.FadeOutMaster(duration);
        if (affectAmbient)
            AudioPlayer.Instance.FadeOut(duration);

        Begin(from: 0, to: 1, duration, onFadeComplete);
    }

    /// <summary>Fades from black to the scene. See <see cref="ShowFade"/>.</summary>
    public void HideFade(Action? onFadeComplete, bool affectSounds, bool affectAmbient, float duration)
    {
        if (affectSounds)
            SoundManager.Instance?.FadeInMaster(duration);
        if (affectAmbient)
            AudioPlayer.Instance.FadeIn(duration);

        Begin(from: 1, to: 0, duration, onFadeComplete);
    }

    void Begin(float from, float to, float duration, Action? onFadeComplete)
    {
        if (onFadeComplete != null)
            fadeComplete.Enqueue(onFadeComplete);

        TweenUtils.KillAndNull(ref currentFade);
        SetAlpha(from);
        IsFadeIn = to < from;
        currentFade = Tweener.To(() => fade.Color.A, SetAlpha, to, duration).On(TweenClock.Unscaled).LinkedTo(Object).OnComplete(Finish);

        // Block clicks from the start, so that the button that began the fade can't be clicked again.
        fade.IsRaycastTarget = true;
    }

    void SetAlpha(float alpha) => fade.Color = Color.Black.WithAlpha(alpha);

    // Only calls the callbacks that are waiting now, because one of them may start the next fade and add its own.
    void Finish()
    {
        currentFade = null;
        fade.IsRaycastTarget = fade.Color.A > 0;
        for (int callbackCount = fadeComplete.Count; callbackCount > 0; callbackCount--)
            Log.SafeInvoke(fadeComplete.Dequeue());
    }
}
