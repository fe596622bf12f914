namespace Skelmoor;

/// <summary>The black that lies over a scene while it comes or goes. Nothing under it can be touched.</summary>
public sealed class SceneFadeController : Component
{
    readonly Queue<Action> fadeComplete = new();
    Graphic fade = null!;
    Motion? currentFade;

    public bool FadeInProgress => currentFade != null;

    /// <summary>The scene can be seen already, more and more.</summary>
    public bool IsClearing { get; private set; }

    /// <summary>Covers the whole canvas, clear at first.</summary>
    public static SceneFadeController Add(SceneObject canvas) =>
        canvas.AddStretched(nameof(SceneFadeController)).Object.Add<SceneFadeController>();

    protected override void OnCreate()
    {
        fade = Object.Add(new ImageWithoutTexture { CatchesPointer = false });
        SetAlpha(0);
    }

    /// <summary>Fades to black. A fade that runs gives way, and its callback runs at the end of this one.</summary>
    /// <param name="affectSounds">they fade too</param>
    /// <param name="affectAmbient">so does the music</param>
    /// <param name="duration">in seconds, also in a pause</param>
    public void ShowFade(Action? onFadeComplete, bool affectSounds, bool affectAmbient, float duration)
    {
        if (affectSounds)
            SoundManager.Instance?.FadeOutMaster(duration);
        if (affectAmbient)
            AudioPlayer.Instance.FadeOut(duration);
        Begin(0, 1, duration, onFadeComplete);
    }

    /// <summary>Back from black.</summary>
    public void HideFade(Action? onFadeComplete, bool affectSounds, bool affectAmbient, float duration)
    {
        if (affectSounds)
            SoundManager.Instance?.FadeInMaster(duration);
        if (affectAmbient)
            AudioPlayer.Instance.FadeIn(duration);
        Begin(1, 0, duration, onFadeComplete);
    }

    void Begin(float from, float to, float duration, Action? onFadeComplete)
    {
        if (onFadeComplete != null)
            fadeComplete.Enqueue(onFadeComplete);
        TweenUtils.KillAndNull(ref currentFade);
        SetAlpha(from);
        IsClearing = to < from;
        currentFade = Motion.To(() => fade.Color.A, SetAlpha, to, duration).On(TweenClock.Unscaled).TiedTo(Object).OnComplete(Finish);
        // Clear as it may still be, it must keep a second click from the button that began it.
        fade.CatchesPointer = true;
    }

    void SetAlpha(float alpha) => fade.Color = Color.Black.WithAlpha(alpha);

    /// <summary>The callbacks may begin the next fade, which has callbacks of its own.</summary>
    void Finish()
    {
        currentFade = null;
        fade.CatchesPointer = fade.Color.A > 0;
        for (int waiting = fadeComplete.Count; waiting > 0; waiting--)
            Log.Guard(fadeComplete.Dequeue());
    }
}
