using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The standard screen: a window that pops up over a darkened background and shrinks away. With
/// <see cref="MenuManager.PresentMenuOptions.RealtimeUpdate"/> it is also animated during a pause.
/// </summary>
public abstract class WindowMenu : CommonMenu
{
    const float StartScale = 0.9f, EndScale = 0.75f;
    const float PopSeconds = 0.6f, CoverSeconds = 0.3f;

    /// <summary>Seconds that the screen stays after its animation, so that the last frame is drawn.</summary>
    const float FinalFrameSeconds = 0.01f;

    /// <summary>The running animation; null if there is none.</summary>
    Sequence? sequence;
    Button? buttonClose;
    Image fadeImage = null!;

    /// <summary>The black cover behind the window; null unless <see cref="AddCover"/> was called.</summary>
    CanvasGroup? fadeCanvasGroup;

    /// <summary>Contains the window.</summary>
    public CanvasGroup CanvasGroup { get; private set; } = null!;

    public bool IsShowCompleted { get; private set; }

    /// <summary>Whether the window is still being animated.</summary>
    public bool IsAnimating => sequence != null;

    protected internal override Image? FadeImage => fadeImage;

    public Button? ButtonClose
    {
        get => buttonClose;
        protected set
        {
            buttonClose = value;
            if (value == null)
                return;

            value.Clicked = RaiseMenuClosed;
            value.Object.GetOrAdd<OnClickSound>();
        }
    }

    TweenClock AnimationClock => IsRealtime ? TweenClock.Unscaled : TweenClock.Frame;

    bool IsRealtime => PresentOptions.HasFlag(MenuManager.PresentMenuOptions.RealtimeUpdate);

    protected override void OnCreate()
    {
        fadeImage = Object.AddStretched("fade").Object.Add<Image>();
        CanvasGroup = Object.AddStretched("window").Object.Add<CanvasGroup>();
        base.OnCreate();
        Build(CanvasGroup.Object);
    }

    protected abstract void Build(SceneObject content);

    /// <summary>Whether the window hides everything behind it.</summary>
    internal bool HasCover => fadeCanvasGroup != null;

    /// <summary>Adds a black background behind the window. Call this while building it.</summary>
    protected void AddCover()
    {
        var cover = Object.AddStretched("cover").Object;
        cover.SiblingIndex = fadeImage.Object.SiblingIndex + 1;
        cover.Add(new ImageWithoutTexture { Color = Color.Black, IsRaycastTarget = false });
        fadeCanvasGroup = cover.Add<CanvasGroup>();
    }

    protected override void OnDestroy() => TweenUtils.KillAndNull(ref sequence);

    public override void Show()
    {
        // Cancel the animation if the window is still closing.
        TweenUtils.KillAndNull(ref sequence);
        base.Show();
        SoundManager.TryPlayOn<SoundsCommon>(it => it.MenuShow());
        this.RunRoutineOnSceneObject(CoShow(), IsRealtime ? Segment.Realtime : Segment.Frame);
    }

    /// <summary>Called when the window has faded in, although it may still swing. Overrides must call the base method.</summary>
    protected virtual void ShowCompleted() => IsShowCompleted = true;

    IEnumerator<float> CoShow()
    {
        // The window is laid out in its first frame, while it is still invisible.
        SetContentLook(scale: 1, opacity: 0);
        fadeCanvasGroup?.Opacity = 0;
        yield return Timing.WaitForFrame;

        if (!IsShowing)
            yield break;

        SetContentLook(StartScale, opacity: 0);
        var animation = FadeCover(from: 0, to: 1)
            .Insert(0, CanvasGroup.Object.TweenScale(1, PopSeconds).WithEase(Ease.OutElastic))
            .Insert(0, CanvasGroup.TweenOpacity(1, ShowTime).OnComplete(ShowCompleted));
        PlayAnimation("Show", animation);
    }

    public override void Hide()
    {
        base.Hide();
        IsShowCompleted = false;
        SoundManager.TryPlayOn<SoundsCommon>(it => it.MenuShow());

        // The window may still be popping up.
        SetContentLook(scale: 1, opacity: 1);

        var animation = FadeCover(from: 1, to: 0)
            .Insert(0, CanvasGroup.Object.TweenScale(EndScale, ShowTime))
            .Insert(0, CanvasGroup.TweenOpacity(0, ShowTime))
            .Insert(ShowTime, new Sequence().AppendInterval(FinalFrameSeconds))
            .OnComplete(() =>
            {
                SetContentLook(scale: 1, opacity: 0);
                Object.Active = false;
            });
        PlayAnimation("Hide", animation, onEnd: RaiseHideFinished);
    }

    /// <summary>
    /// Returns an animation that fades the cover, or an empty one if there is no cover. Also raises
    /// <see cref="MenuManager.CoveredChanged"/>: before fading out, or after fading in.
    /// </summary>
    Sequence FadeCover(float from, float to)
    {
        if (fadeCanvasGroup == null)
            return new Sequence();

        fadeCanvasGroup.Opacity = from;

        var fade = fadeCanvasGroup.TweenOpacity(to, CoverSeconds);
        if (to > 0)
            fade.OnComplete(() => MenuManager.Instance.RaiseCoveredChanged(true));
        else
            MenuManager.Instance.RaiseCoveredChanged(false);

        return new Sequence().Append(fade);
    }

    void SetContentLook(float scale, float opacity)
    {
        CanvasGroup.Object.Scale = new Vector2(scale);
        CanvasGroup.Opacity = opacity;
    }

    /// <summary>Plays this instead of the previous animation, at the high frame rate.</summary>
    /// <param name="onEnd">called when the animation has ended or is cancelled</param>
    void PlayAnimation(string name, Sequence animation, Action? onEnd = null)
    {
        TweenUtils.KillAndNull(ref sequence);

        string sender = $"{MenuName}_{name}_{nameof(WindowMenu)}";
        FpsManager.Instance.PushHighFps(sender);

        sequence = animation.On(AnimationClock).OnKill(() =>
        {
            FpsManager.Instance.PopFps(sender);
            if (sequence == animation)
                sequence = null;

            onEnd?.Invoke();
        });
    }
}
