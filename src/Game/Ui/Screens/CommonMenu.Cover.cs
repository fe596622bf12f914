namespace Skelmoor;

/// <summary>Full-screen elements: the fade behind a screen, the area that closes it when tapped, and the lock in front of it.</summary>
public abstract partial class CommonMenu
{
    const string CloseButtonName = "FullscreenCloseButton", LockerName = "Locker";

    Button? fullscreenCloseButton;
    Button? locker;
    Tweener? fadeOutTween;

    /// <summary>The image that darkens the background; null if the screen has none.</summary>
    protected internal virtual Image? FadeImage => null;

    public BlurFade? BlurFade { get; private set; }

    public Canvas? Canvas => Object.ParentOrNull?.Canvas;

    /// <summary>Whether the screen is drawn. It isn't while covered by another screen's blurred picture, but keeps running.</summary>
    public bool IsRendering
    {
        get
        {
            // A screen without its own canvas is drawn with its parent.
            var canvas = Object.Get<Canvas>();
            return canvas == null || canvas.Enabled;
        }
        set => Object.GetOrAdd<Canvas>().Enabled = value;
    }

    /// <summary>Whether the screen ignores all touches.</summary>
    public bool Locked => locker is { Object.Active: true };

    /// <summary>Called on a tap outside the content.</summary>
    protected Action FullscreenCloseButtonClicked
    {
        set
        {
            fullscreenCloseButton ??= AddCloseButton();
            fullscreenCloseButton.Clicked = value;
        }
    }

    /// <summary>Closes the screen on Escape by pressing this button, unless the screen is locked.</summary>
    /// <param name="button">null is a tap outside the content</param>
    protected void CloseByPressing(Button? button = null)
    {
        if (!Locked)
            (button ?? fullscreenCloseButton)?.Click();
    }

    /// <summary>Blocks all clicks on the screen until <see cref="Unlock"/>.</summary>
    public void Lock()
    {
        locker ??= CreateFullscreenButton(LockerName, isLock: true);
        locker.Object.SiblingIndex = int.MaxValue;
        locker.Object.Active = true;
    }

    public void Unlock() => locker?.Object.Active = false;

    /// <summary>Covers the background with its blurred picture, or darkens it. Does nothing without a <see cref="FadeImage"/>.</summary>
    public virtual void ShowFade()
    {
        if (FadeImage is not { } fade)
            return;

        // The image may still be fading out.
        TweenUtils.KillAndNull(ref fadeOutTween);
        fade.Object.Active = true;

        if (!MenuManager.Instance.CanBlur)
        {
            BlurFade?.ShowWithoutBlur();
            return;
        }

        // The captured background mustn't include the screen itself, or a question in front of it.
        CommonMenu[] excluded = [this, MenuManager.Instance.GetCurrentMenu(MenuManager.MenuPriority.High) ?? this];
        var visible = Array.FindAll(excluded, it => it.IsRendering);
        Array.ForEach(visible, it => it.IsRendering = false);
        BlurFade?.RenderBlur();
        Array.ForEach(visible, it => it.IsRendering = true);
    }

    /// <summary>Fades the background in again.</summary>
    public virtual void HideFade() => fadeOutTween = FadeImage?.TweenAlpha(0, ShowTime).On(TweenClock.Unscaled);

    Button AddCloseButton()
    {
        var button = CreateFullscreenButton(CloseButtonName, isLock: false);
        button.Object.Add<OnClickSound>();
        // In front of the background, but behind the content.
        button.Object.SiblingIndex = FadeImage is { } fade ? fade.Object.SiblingIndex + 1 : 0;
        return button;
    }

    Button CreateFullscreenButton(string name, bool isLock)
    {
        var root = CommonUITemplates.Empty.Create(Object);
        root.Name = name;
        root.Rect.Stretch();
        root.Add(new RaycastableGraphic { IsLock = isLock });
        return root.Add<Button>();
    }
}
