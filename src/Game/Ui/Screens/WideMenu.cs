namespace Skelmoor;

/// <summary>A full-width screen that slides in from below and out again. Its background is darkened, never blurred.</summary>
public abstract class WideMenu : CommonMenu
{
    Rect movablePart = null!;
    Image fadeImage = null!;
    Tweener? slide;

    protected internal override Image? FadeImage => fadeImage;

    /// <summary>The button that closes the screen. Must be set in Build.</summary>
    public Button? ButtonClose { get; protected set; }

    protected override void OnCreate()
    {
        fadeImage = Object.AddStretched("fade").Object.Add<Image>();
        movablePart = Object.AddStretched("sliding");
        base.OnCreate();
        Build(movablePart.Object);
        ButtonClose?.Clicked = RaiseMenuClosed;
    }

    /// <summary>Builds the sliding content.</summary>
    protected abstract void Build(SceneObject content);

    public override void ShowFade()
    {
        fadeImage.Object.Active = true;
        BlurFade!.ShowWithoutBlur();
    }

    public override void HideFade() => fadeImage.Object.Active = false;

    public override void Show()
    {
        // Cancel the slide if the screen is still closing.
        TweenUtils.KillAndNull(ref slide);
        base.Show();
        movablePart.AnchoredPosition = new Vector2(0, -Screen.Height);
        SlideTo(0);
    }

    public override void Hide()
    {
        base.Hide();
        // OnKill is also called if the screen opens again before it has slid out.
        SlideTo(-Screen.Height).OnComplete(() => Object.Active = false).OnKill(RaiseHideFinished);
    }

    Tweener SlideTo(float y)
    {
        SoundManager.TryPlayOn<SoundsCommon>(it => it.MenuShow());
        TweenUtils.KillAndNull(ref slide);
        slide = movablePart.TweenAnchoredY(y, ShowTime);
        return slide;
    }
}
