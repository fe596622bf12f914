namespace Skelmoor;

/// <summary>What lies over the whole picture: the fade behind a screen, the way out beside it, and the lock in front of it.</summary>
public abstract partial class CommonMenu
{
    const string CloseButtonName = "FullscreenCloseButton", LockerName = "Locker";

    Button? fullscreenCloseButton;
    Button? locker;
    Motion? fadingOut;

    /// <summary>The image that darkens what lies behind the screen; null if the screen has none.</summary>
    protected internal virtual Image? FadeImage => null;

    public BlurFade? BlurFade { get; private set; }

    public Canvas? Canvas => Object.ParentOrNull?.Canvas;

    /// <summary>Whether the screen is drawn. Under a blurred picture it isn't, to save the work, but goes on all the same.</summary>
    public bool IsRendering
    {
        get => Object.Get<Canvas>() is not { Enabled: false };
        set => Object.GetOrAdd<Canvas>().Enabled = value;
    }

    /// <summary>Whether nothing in the screen can be touched.</summary>
    public bool Locked => locker is { Object.Active: true };

    /// <summary>What a tap beside the content does.</summary>
    protected Action FullscreenCloseButtonClicked
    {
        set
        {
            fullscreenCloseButton ??= AddCloseButton();
            fullscreenCloseButton.Clicked = value;
        }
    }

    /// <summary>Presses the button by which Escape leaves the screen, unless that is locked.</summary>
    /// <param name="button">null is a tap beside the content</param>
    protected void LeaveBy(Button? button = null)
    {
        if (!Locked)
            (button ?? fullscreenCloseButton)?.Press();
    }

    public void Lock()
    {
        locker ??= CreateFullscreenButton(LockerName, isLock: true);
        locker.Object.Sibling = int.MaxValue;
        locker.Object.Active = true;
    }

    public void Unlock() => locker?.Object.Active = false;

    public virtual void ShowFade()
    {
        if (FadeImage is not { } fade)
            return;
        // The fade may be wanted again while it fades out.
        TweenUtils.KillAndNull(ref fadingOut);
        fade.Object.Active = true;
        if (!MenuManager.Instance.CanBlur)
        {
            BlurFade?.ShowPlain();
            return;
        }
        // The screen itself mustn't be in the picture behind it.
        bool wasRendering = IsRendering;
        if (wasRendering)
            IsRendering = false;
        BlurFade?.RenderBlur();
        if (wasRendering)
            IsRendering = true;
    }

    public virtual void HideFade() => fadingOut = FadeImage?.TweenAlpha(0, ShowTime).On(TweenClock.Unscaled);

    Button AddCloseButton()
    {
        var button = CreateFullscreenButton(CloseButtonName, isLock: false);
        button.Object.Add<OnClickSound>();
        button.Object.Sibling = FadeImage is { } fade ? fade.Object.Sibling + 1 : 0;
        return button;
    }

    Button CreateFullscreenButton(string name, bool isLock)
    {
        var place = CommonUITemplates.Empty.Make(Object);
        place.Name = name;
        place.Rect.Stretch();
        place.Add(new RaycastableGraphic { IsLock = isLock });
        return place.Add<Button>();
    }
}
